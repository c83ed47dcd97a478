using Vantor.Controls;
using Vantor.Drawing;
using Zeph.Physics;

namespace Zeph.Tests.Battle;

public sealed class TeleportTests
{
    [Fact]
    public void A_teleport_turns_the_camera_only_when_it_names_a_direction()
    {
        using var battle = TestBattle.TestDrive();
        battle.Wait(3);
        float elevation = Camera.Main!.Transform.Forward.Y;

        foreach (var direction in (Vector3[])[-Vectors.Right, Vector3.Zero])
        {
            battle.World.Create(new TeleportationData
            {
                TargetEntity = battle.OwnShip,
                TargetRotation = Quaternion.Identity,
                CameraForward = direction,
            });
            battle.Wait(2);

            var look = Camera.Main.Transform.Forward;
            Assert.InRange(Vectors.Angle(look.WithY(0), -Vectors.Right), 0, 2);
            Assert.Equal(elevation, look.Y, 0.03f);
        }
    }

    [Fact]
    public void A_drag_moves_the_players_ship_but_only_beside_the_open_overlay()
    {
        using var battle = TestBattle.TestDrive();
        battle.Wait(3);
        var (app, input) = (battle.App, battle.App.Input);
        var start = battle.PoseOf(battle.OwnShip).Position;

        Drag();
        Assert.True(DistanceFromStart() < 1);

        app.Interface.Overlay.IsOpen = true;
        battle.Wait(3);
        var across = Camera.Main!.Transform.Right;
        Drag();
        Assert.True(DistanceFromStart() > 5);
        Assert.InRange(Vectors.Angle(battle.PoseOf(battle.OwnShip).Rotation.Forward(), across), 0, 3);

        float DistanceFromStart() => Vector3.Distance(start, battle.PoseOf(battle.OwnShip).Position);

        void Drag()
        {
            input.MoveMouse(app.ScreenSize * new Vector2(0.5f, 0.4f));
            input[MouseButton.Middle].Press();
            battle.Wait(0.2);
            input.MoveMouse(app.ScreenSize * new Vector2(0.6f, 0.5f));
            battle.Wait(0.2);
            input.MoveMouse(app.ScreenSize * new Vector2(0.7f, 0.4f));
            input[MouseButton.Middle].Release();
            battle.Wait(0.2);
        }
    }
}
