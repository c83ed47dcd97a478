using Zeph.Weapons.Reloading;

namespace Zeph.Weapons.Firing;

/// <summary>Ends this frame's shots, and starts the pause before the next one or, after the last round, the reload.</summary>
public sealed class StopShootingSystem : EntitySystem
{
    static readonly Query _Items = Query.All<ShootingStatusData, WeaponMagasinData, AmmunitionData, RechargingData, LocalTag>();
    static readonly Query _Shooting = _Items.And<IsShootingTag>();
    static readonly Query _Launchers =
        Query.All<ShootingStatusData, AmmunitionData, RechargingData, PawnLauncher>().Any<LocalTag, RemoteTag>();

    protected override void OnUpdate()
    {
        foreach (var weapon in World.Each(_Shooting))
            Stop(weapon);

        foreach (var launcher in World.Each(_Launchers))
        {
            ref var status = ref World.Get<ShootingStatusData>(launcher);
            if (World.Has<HelicopterLandingTag>(launcher))
                status.Fire = false;

            // The next squadron is made ready only when the last one is gone.
            ref var timers = ref World.Get<RechargingData>(launcher);
            if (status.IsActivated)
                timers.RechargeTime = World.Get<AmmunitionData>(launcher).HasAmmunition ? timers.RechargeCooldownTime : 0;
        }
    }

    void Stop(Entity weapon)
    {
        ref var status = ref World.Get<ShootingStatusData>(weapon);
        World.EndShot(weapon, status.IsFakeShot);
        status.IsShooting = false;
        status.IsFakeShot = false;
    }
}
