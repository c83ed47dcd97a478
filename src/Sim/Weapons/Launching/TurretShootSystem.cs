using Zeph.Toolbox;

namespace Zeph.Weapons.Launching;

/// <summary>Guns, mortars, machine guns and flamethrowers fire along their barrels, scattered by their heat.</summary>
public sealed class TurretShootSystem : EntitySystem
{
    static readonly Query _Turrets = Muzzles.Shooting.And<TurretTag, BallisticTag, TurretDispersionData, ShootDispersionData>();

    protected override void OnUpdate()
    {
        foreach (var turret in World.Each(_Turrets))
        {
            if (World.SpendRound(turret) is not { } shot)
                continue;

            // Each shot has its own dice, so that no other draw can change it.
            var dice = new SeededRandom((long)shot.Timestamp << 32 | shot.ProjectileId);
            var rotation = TurretDispersion.GetRandomizedRotation(shot.Rotation, World.Get<TurretDispersionData>(turret), ref dice);
            World.RecordShot(turret, new TurretShootData
            {
                Position = shot.Position,
                Rotation = rotation.ToEulerRad(),
                ShootTimestamp = shot.Timestamp,
                ProjectileId = shot.ProjectileId,
                IsFakeShot = World.Get<ShootingStatusData>(turret).IsFakeShot,
            });
            World.Get<ShootDispersionData>(turret).HasShoot = true;
        }
    }
}
