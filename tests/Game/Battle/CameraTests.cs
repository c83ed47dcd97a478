/*
 * Watches the camera frame by frame while the ship dives, while the view turns beside rock, and in
 * each camera mode of the port. The two tests at sea step the app one frame at a time and keep the
 * last position of the eye, because a jump can only be seen between neighbouring frames. The test
 * in port looks at the picture after the camera has had time to settle.
 */
using Quill.Protocol;
using Vantor.Bodies;
using Vantor.Drawing.Outdoors;
using Zeph.CameraControl;
using Zeph.Core;
using Zeph.Physics;
using Zeph.Rendering.Cameras;

namespace Zeph.Tests.Battle;

public sealed class CameraTests
{
    [Fact]
    public void In_a_storm_the_camera_passes_the_surface_once_down_and_once_up_with_its_submarine()
    {
        using var battle = TestBattle.Range(new PlacedShip("undrelle", 0, -260), new PlacedShip("tarrick", 0, 260, Team: 1));
        var game = battle;
        Sea.Current!.Waves = Mood.Load("storm").Waves;
        game.Wait(3);

        var eye = game.Get<MainCamera>().Transform;
        int crossings = 0;
        bool wasUnder = false;
        var last = eye.Position;
        // The first round starts and ends above water and must add no crossing. The dive then adds
        // one and the ascent another, which makes the two asserted below. Waves that wash over the
        // camera at the surface would add more.
        foreach (bool dive in new[] { false, true, false })
        {
            game.World.Get<ShipDiveData>(battle.OwnShip).Dive = dive;
            for (int frame = 0; frame < 600; frame++)
            {
                game.App.Step();
                // The sound's share of underwater serves as the sign of which side of the surface
                // the camera is on, with the line drawn at one half.
                bool under = game.App.Sound.UnderWater > 0.5f;
                crossings += under == wasUnder ? 0 : 1;
                wasUnder = under;
                Assert.InRange(Vector3.Distance(last, eye.Position), 0, 0.5f);
                last = eye.Position;
            }

            // Six hundred frames have to be enough for the camera to arrive on the side that was
            // ordered.
            Assert.Equal(dive, wasUnder);
        }

        Assert.Equal(2, crossings);
        Assert.Equal(0, Vector3.Distance(eye.Position, game.App.Sound.Listener!.Position), 0.25f);
        Assert.Empty(game.Log.Errors);
    }

    /// <summary>Beside a foot of the archipelago's arch, where turning the view takes the camera behind rock three times.</summary>
    [Fact]
    public void No_rock_comes_between_the_camera_and_its_ship_and_the_camera_does_not_jump_for_it()
    {
        // At 1.5 degrees a frame the full circle takes 240 frames. MaxStep is how far the eye may
        // move in one of them, including when rock pushes it in or lets it out.
        const float DegreesAFrame = 1.5f, MaxStep = 2.5f;
        using var battle = TestBattle.Range(new PlacedShip("orsundar", -14, -5, 209), new PlacedShip("tarrick", 0, 260, Team: 1));
        var eye = battle.Get<MainCamera>().Transform;
        var arm = battle.Get<CameraSwitchService>().CurrentActiveArm!;
        float nearest = float.PositiveInfinity, furthest = 0;
        Vector3? last = null;
        battle.Wait(2);
        for (float heading = 0; heading < 360; heading += DegreesAFrame)
        {
            arm.ApplyCameraData(Rotations.Euler(0, heading, 0).Forward(), 0);
            battle.App.Step();

            // The sight line ends four units above the ship's position, at her decks.
            var decks = battle.PoseOf(battle.OwnShip).Position + 4 * Vectors.Up;
            Assert.False(battle.World.Bodies.CastRay(eye.Position, decks, CollisionFilter.Against(PhysicsCategoryConfig.Ground), out _));
            // The first frame has no predecessor and is compared with itself, which gives 0.
            Assert.InRange(Vector3.Distance(last ?? eye.Position, eye.Position), 0, MaxStep);
            last = eye.Position;
            float distance = Vector3.Distance(eye.Position, decks);
            nearest = Math.Min(nearest, distance);
            furthest = Math.Max(furthest, distance);
        }

        // Makes sure that the rock was met at all: unless the camera had been drawn in to less
        // than half its greatest distance, the checks above would have proved little.
        Assert.True(nearest < furthest / 2);
        Assert.Empty(battle.Log.Errors);
    }

    [Fact]
    public void In_the_port_every_screens_mode_has_an_arm_that_faces_its_target()
    {
        using var game = new BootedGame();
        var root = new SceneObject("Shown");
        root.Transform.Position = game.Get<MainCamera>().Transform.Position.WithY(0);
        var ship = CameraTargets.AddUnit(root, PawnType.Ship, length: 20);
        ship.InitializeView(game.World, game.World.Create(new CameraTargetTag()));
        foreach (var arm in CameraConfig.Shipped.Menu.Arms)
        {
            game.Get<IDefaultCameraModeProvider>().SetDefaultCameraMode(arm.Mode);
            // The reset is asked for again in each mode, before the view is updated, so that the
            // camera takes up its target anew under the arm just chosen.
            game.World.Add<CameraTargetResetTag>(ship.Entity);
            ship.UpdateView(game.World, ship.Entity);
            game.Wait(1.1);

            Assert.Equal(arm.Mode, game.Get<CameraSwitchService>().CurrentActiveArm!.ExtractKey().Mode);
            var seen = game.Get<MainCamera>().Camera.WorldToViewport(ship.Position);
            // The middle of the view is (0.5, 0.5), so the target may be off by a quarter of the
            // view's size at most.
            Assert.InRange(Vector2.Distance(new Vector2(seen.X, seen.Y), new Vector2(0.5f)), 0, 0.25f);
        }

        Assert.Empty(game.Log.Errors);
    }
}
