namespace Zeph.Weapons.Firing;

/// <summary>
/// Runs down the delay of a prepared shot and marks the frame in which it is fired. During the pause after a real shot it lapses, or
/// becomes a fake one.
/// </summary>
public sealed class ShootDelaySystem : EntitySystem
{
    static readonly Query _Weapons = Query.All<ShootingStatusData, ShootDelayData, RechargingData, WeaponMagasinData, LocalTag>();

    protected override void OnUpdate()
    {
        foreach (var weapon in World.Each(_Weapons))
        {
            ref var status = ref World.Get<ShootingStatusData>(weapon);
            if (!status.ShootPreparation)
                continue;

            ref var delay = ref World.Get<ShootDelayData>(weapon);
            delay.Delay = Maths.AtLeast(delay.Delay - DeltaTime, 0);
            if (delay.Delay > 0)
                continue;

            status.ShootPreparation = false;

            // An early reload may have emptied the magazine meanwhile.
            if (World.Get<WeaponMagasinData>(weapon).CurrentMagasin <= 0)
                continue;

            bool isPausing = World.Get<RechargingData>(weapon).IsWaitShoot;
            status.IsFakeShot = isPausing && World.TryGet(weapon, out FakeShotRechargingData fake) && !fake.IsFakeShotRecharging;
            status.IsShooting = !isPausing || status.IsFakeShot;
        }
    }
}
