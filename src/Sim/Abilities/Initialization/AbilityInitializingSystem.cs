using Quill.Stats;
using Zeph.Net.Pawns;

namespace Zeph.Abilities.Initialization;

/// <summary>Reads the stats of each new ability. One with unusable stats is blocked and does not hold up the others.</summary>
/// <param name="fresh">The new abilities that concern the system.</param>
public abstract class AbilityInitializingSystem(Query fresh) : EntitySystem
{
    [Dependency] protected readonly AbilityService _AbilityService = null!;

    protected static Query Fresh<T>() where T : IEntityData => Query.All<NeedInitialize, AbilityTag, GameEntityId, T>();

    protected sealed override void OnUpdate()
    {
        foreach (var ability in World.Each(fresh))
        {
            uint id = World.Get<GameEntityId>(ability).Id;
            try
            {
                Initialize(ability, id, _AbilityService.GetStats(id));
            }
            catch (Exception exception)
            {
                Log.Error($"The ability '{World.Get<ItemIdData>(ability).ItemId}' cannot be used", exception);
                World.Disable<NeedInitialize>(ability);
                World.Remove<AbilityUseStatusData>(ability);
            }
        }
    }

    protected abstract void Initialize(Entity ability, uint id, StatsController stats);
}
