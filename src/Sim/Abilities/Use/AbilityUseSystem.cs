namespace Zeph.Abilities.Use;

/// <summary>Spends a charge on each granted request of this client and begins the use, without waiting for the room.</summary>
public sealed class AbilityUseSystem : EntitySystem
{
    static readonly Query _Abilities = Query.All<AbilityTag, GameEntityId, AbilityPrefabData, AbilityUseStatusData, AmmunitionData>();

    protected override void OnUpdate()
    {
        foreach (var ability in World.Each(_Abilities))
        {
            if (!World.Get<AbilityUseStatusData>(ability).Use || !World.IsRunHere(ability))
                continue;

            ref var charges = ref World.Get<AmmunitionData>(ability);
            if (!charges.Infinity)
                charges.AmmunitionCount--;

            int now = World.Singleton<ServerTime>().ServerTimestamp;
            var record = World.Instantiate(World.Get<AbilityPrefabData>(ability).UsePrefab);
            World.Get<AbilityUseData>(record) = new() { AbilityGameId = World.Get<GameEntityId>(ability).Id, ActivationTimestamp = now };
            World.BeginUse(ability, now);
        }
    }
}
