using Quill.Protocol.Messages;
using Quill.Stats;

namespace Zeph.Abilities.Initialization;

/// <summary>Gives each new ability of one kind its numbers, and stores the record that is sent to the room with each use.</summary>
public abstract class KindInitializationSystem<TKind>() : AbilityInitializingSystem(Fresh<TKind>()) where TKind : struct, IComponent
{
    protected sealed override void Initialize(Entity ability, uint id, StatsController stats)
    {
        var kind = World.Get<TKind>(ability);
        _AbilityService.RegisterAbilityData(id, Read(stats, ref kind));
        World.Add(ability, kind);
        World.Disable<NeedInitialize>(ability);
    }

    /// <summary>Null for a kind whose uses carry no data for the room.</summary>
    protected abstract IAbilityData? Read(StatsController stats, ref TKind ability);
}
