/*
 * Checks on the test range that a teleport request can turn the camera, and that dragging with the
 * middle button moves the player's own ship while the overlay is open. Each test starts its own
 * game and lets time pass before it reads a pose, since requests and input take effect only as
 * frames run.
 */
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

        // The order matters: the first request turns the camera, and the second, which names no
        // direction, must leave it there, so both rounds expect the same view.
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
        var start = battle.PoseOf(battle.OwnShip).Position;

        // This key frees the pointer, as the open overlay does.
        battle.App.Input[Key.LeftCtrl].Press();
        DragToTheRight(battle);
        battle.App.Input[Key.LeftCtrl].Release();
        Assert.True(DistanceFromStart() < 1);

        battle.App.Interface.Overlay.IsOpen = true;
        battle.Wait(3);
        var across = Camera.Main!.Transform.Right;
        DragToTheRight(battle);
        Assert.True(DistanceFromStart() > 5);
        Assert.InRange(Vectors.Angle(battle.PoseOf(battle.OwnShip).Rotation.Forward(), across), 0, 3);

        float DistanceFromStart() => Vector3.Distance(start, battle.PoseOf(battle.OwnShip).Position);
    }

    static void DragToTheRight(BootedGame game)
    {
        var input = game.App.Input;
        var screen = game.App.ScreenSize;
        input.MoveMouse(screen * new Vector2(0.5f, 0.4f));
        input[MouseButton.Middle].Press();
        game.Wait(0.2);
        // The path leaves the straight line midway but ends at the height where it began, so the
        // drag as a whole points right, which is the heading the ship must take.
        input.MoveMouse(screen * new Vector2(0.6f, 0.5f));
        game.Wait(0.2);
        input.MoveMouse(screen * new Vector2(0.7f, 0.4f));
        input[MouseButton.Middle].Release();
        game.Wait(0.2);
    }
}
