namespace Zeph.Weapons.Reloading;

/// <summary>Runs down the reloads and pauses of own weapons, and the cooldowns of own abilities.</summary>
public sealed class RechargingSystem : EntitySystem
{
    protected override void OnUpdate()
    {
        foreach (var item in World.Each<RechargingData, LocalTag>())
        {
            ref var timers = ref World.Get<RechargingData>(item);
            RunDown(ref timers.RechargeTime);
            RunDown(ref timers.ShootWaitTime);
        }

        foreach (var weapon in World.Each<FakeShotRechargingData, LocalTag>())
            RunDown(ref World.Get<FakeShotRechargingData>(weapon).FakeCooldownTime);
    }

    void RunDown(ref float seconds) => seconds = Maths.AtLeast(seconds - DeltaTime, 0);
}
