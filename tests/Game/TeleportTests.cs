using Vantor.Drawing;
using Zeph.Physics;

namespace Zeph.Tests;

public sealed class TeleportTests
{
    [Fact]
    public void A_teleport_turns_the_camera_only_when_it_names_a_direction()
    {
        using var battle = TestBattle.TestDrive();
        battle.Run(3);
        float elevation = Camera.Main!.Transform.Forward.Y;

        foreach (var direction in (Vector3[])[-Vectors.Right, Vector3.Zero])
        {
            battle.World.Create(new TeleportationData
            {
                TargetEntity = battle.OwnShip,
                TargetRotation = Quaternion.Identity,
                CameraForward = direction,
            });
            battle.Run(2);

            var look = Camera.Main.Transform.Forward;
            Assert.InRange(Vectors.Angle(look.WithY(0), -Vectors.Right), 0, 2);
            Assert.Equal(elevation, look.Y, 0.03f);
        }
    }
}
