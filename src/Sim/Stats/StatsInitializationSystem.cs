namespace Zeph.Stats;

/// <summary>Makes the singleton that hands out the ids of local modifications.</summary>
public sealed class StatsInitializationSystem : EntitySystem
{
    protected override void OnCreate() => World.Create(new StatModifierIdAllocatorData());
}
