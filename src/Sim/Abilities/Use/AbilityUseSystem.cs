/*
 * Turns each Use flag that StartAbilityUseSystem has granted into a running use, with a record
 * instantiated from the ability's use prefab. It has to run after that system and before
 * StopAbilityUseSystem, which clears the flags.
 */
namespace Zeph.Abilities.Use;

/// <summary>Begins a use for each granted request of this client, without waiting for the room.</summary>
public sealed class AbilityUseSystem : EntitySystem
{
    static readonly Query _Abilities = Query.All<AbilityTag, GameEntityId, AbilityPrefabData, AbilityUseStatusData, AmmunitionData>();

    protected override void OnUpdate()
    {
        foreach (var ability in World.Each(_Abilities))
        {
            if (!World.Get<AbilityUseStatusData>(ability).Use || !World.IsRunHere(ability))
                continue;

            // One timestamp serves both the record and the use, so the two agree.
            int now = World.Singleton<ServerTime>().ServerTimestamp;
            var record = World.Instantiate(World.Get<AbilityPrefabData>(ability).UsePrefab);
            World.Get<AbilityUseData>(record) = new() { AbilityGameId = World.Get<GameEntityId>(ability).Id, ActivationTimestamp = now };
            World.BeginUse(ability, now);
        }
    }
}
