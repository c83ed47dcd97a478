namespace Zeph.Weapons.Reloading;

/// <summary>
/// Runs down the reloads and pauses of weapons, and the cooldowns of abilities: also those of other clients, whose bots this client may
/// have to take over. Those of a wreck stand still.
/// </summary>
public sealed class RechargingSystem : EntitySystem
{
    static readonly Query _Items = Query.All<RechargingData>().Any<LocalTag, RemoteTag>();

    protected override void OnUpdate()
    {
        foreach (var item in World.Each(_Items))
        {
            ref var timers = ref World.Get<RechargingData>(item);
            RunDown(ref timers.RechargeTime);
            RunDown(ref timers.ShootWaitTime);
        }

        foreach (var weapon in World.Each<FakeShotRechargingData>())
            RunDown(ref World.Get<FakeShotRechargingData>(weapon).FakeCooldownTime);
    }

    void RunDown(ref float seconds) => seconds = Maths.AtLeast(seconds - DeltaTime, 0);
}
