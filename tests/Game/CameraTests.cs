using Quill.Protocol;
using Vantor.Drawing.Outdoors;
using Zeph.CameraControl;
using Zeph.Core;
using Zeph.Items;
using Zeph.Items.Records;
using Zeph.Lifecycle.Solo;
using Zeph.Models.Land;
using Zeph.Physics;
using Zeph.Rendering.Cameras;

namespace Zeph.Tests;

public sealed class CameraTests
{
    [Fact]
    public void In_a_storm_the_camera_passes_the_surface_once_down_and_once_up_with_its_submarine()
    {
        using var game = BootedGame.InTestDrive();
        var battle = game.Get<SoloBattle>();
        Sea.Current!.Waves = Mood.Load("storm").Waves;
        var item = ItemCatalogue.Shipped.Get<ShipItem>("pawn_ship_submarine_undrelle");
        battle.SpawnPlayer(item, MapLayout.Load(game.Scenes).Spawn(team: 0, index: 0).Position, Quaternion.Identity);
        game.App.RunFor(3);

        var eye = game.Get<MainCamera>().Transform;
        var (crossings, wasUnder, last) = (0, false, eye.Position);
        foreach (bool dive in new[] { false, true, false })
        {
            game.World.Get<ShipDiveData>(battle.PlayerShip).Dive = dive;
            for (int frame = 0; frame < 1200; frame++)
            {
                game.App.Step();
                bool under = game.App.Sound.UnderWater > 0.5f;
                (crossings, wasUnder) = (crossings + (under == wasUnder ? 0 : 1), under);
                Assert.InRange(Vector3.Distance(last, eye.Position), 0, 0.25f);
                last = eye.Position;
            }

            Assert.Equal(dive, wasUnder);
        }

        Assert.Equal(2, crossings);
        Assert.Equal(0, Vector3.Distance(eye.Position, game.App.Sound.Listener!.Position), 0.25f);
        Assert.Empty(game.Log.Errors);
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
            game.World.Add<CameraTargetResetTag>(ship.Entity);
            ship.UpdateView(game.World, ship.Entity);
            game.App.RunFor(1.1);

            Assert.Equal(arm.Mode, game.Get<CameraSwitchService>().CurrentActiveArm!.ExtractKey().Mode);
            var seen = game.Get<MainCamera>().Camera.WorldToViewport(ship.Position);
            Assert.InRange(Vector2.Distance(new Vector2(seen.X, seen.Y), new Vector2(0.5f)), 0, 0.25f);
        }

        Assert.Empty(game.Log.Errors);
    }
}
