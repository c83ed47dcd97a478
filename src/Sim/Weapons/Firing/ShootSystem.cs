namespace Zeph.Weapons.Firing;

/// <summary>A weapon that wants to fire draws the short delay that keeps the guns of a group from firing as one.</summary>
public sealed class ShootSystem : EntitySystem
{
    static readonly Query _Weapons = Query.All<ShootingStatusData, ShootDelayData, GameEntityId, LocalTag>();

    protected override void OnUpdate()
    {
        foreach (var weapon in World.Each(_Weapons))
        {
            ref var status = ref World.Get<ShootingStatusData>(weapon);
            if (!status.Fire)
                continue;

            ref var delay = ref World.Get<ShootDelayData>(weapon);
            if (delay.Delay > 0)
                continue;

            status.ShootPreparation = true;
            delay.Delay = delay.MaxDelay * ShotRoll.Of(World.Singleton<ServerTime>(), World.Get<GameEntityId>(weapon).Id);
        }
    }
}
