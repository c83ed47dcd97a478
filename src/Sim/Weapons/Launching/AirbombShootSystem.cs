/*
 * Spends a round for each bay that shoots and records the bomb with the time and id which that
 * round yields. Without a round nothing is recorded.
 */
using Zeph.Toolbox;

namespace Zeph.Weapons.Launching;

/// <summary>Releases bombs along their aircraft's course, with a multiple of its speed.</summary>
public sealed class AirbombShootSystem : EntitySystem
{
    static readonly Query _Bays = Muzzles.Shooting.And<AirbombTag, SpeedData, OwnerData>();

    protected override void OnUpdate()
    {
        foreach (var bay in World.Each(_Bays))
        {
            if (World.SpendRound(bay) is not { } shot)
                continue;

            // Gives both heading and pace: a carrier at 50 with a bay Speed of 1.2 releases its
            // bomb at 60.
            var flight = World.VelocityOf(World.CarrierOf(bay));
            World.RecordShot(bay, new AirbombShootData
            {
                Position = shot.Position,
                Rotation = Rotations.Look(flight).ToEulerRad(),
                ShootTimestamp = shot.Timestamp,
                ProjectileId = shot.ProjectileId,
                Speed = World.Get<SpeedData>(bay).Speed * flight.Length(),
            });
        }
    }
}
