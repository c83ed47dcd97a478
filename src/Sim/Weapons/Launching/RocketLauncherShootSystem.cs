using Zeph.Toolbox;
using Zeph.Weapons.Firing;

namespace Zeph.Weapons.Launching;

/// <summary>Launches rockets: a light one at some point along its target, a heavy one at a place.</summary>
public sealed class RocketLauncherShootSystem : EntitySystem
{
    /// <summary>Metres below the aim point, so that a heavy rocket is still coming down when it bursts.</summary>
    const float HeavyRocketDrop = 2;

    static readonly Query _Launchers = Muzzles.Shooting.And<RocketLauncherTag, TargetData, GameEntityId>();

    protected override void OnUpdate()
    {
        foreach (var launcher in World.Each(_Launchers))
        {
            if (!World.CanLaunchAtTarget(launcher) || World.SpendRound(launcher) is not { } shot)
                continue;

            var record = new RocketShootData
            {
                Position = shot.Position,
                Rotation = shot.Rotation.ToEulerRad(),
                ShootTimestamp = shot.Timestamp,
                ProjectileId = shot.ProjectileId,
                IsHeavyRocket = World.Has<HeavyRocketData>(launcher),
                OffsetFraction = ShotRoll.Of(World.Singleton<ServerTime>(), World.Get<GameEntityId>(launcher).Id),
            };
            if (record.IsHeavyRocket)
            {
                record.TargetPosition = World.Get<TargetData>(launcher).TargetPosition - Vectors.Up * HeavyRocketDrop;
                record.LocalPlayerShoot = World.Has<LocalPlayerControlTag>(World.CarrierOf(launcher));
            }
            else
            {
                record.TargetId = World.TargetIdOf(launcher);
            }

            World.RecordShot(launcher, record);
        }
    }
}
