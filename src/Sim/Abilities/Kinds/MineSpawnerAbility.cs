using Quill.Protocol.Messages;
using Quill.Stats;
using Zeph.Abilities.Initialization;
using Zeph.Abilities.Use;

namespace Zeph.Abilities.Kinds;

/// <summary>Fires the pawn's hidden mine layer.</summary>
public struct MineSpawnerAbility : IComponent;

/// <summary>The trigger of a hidden mine layer.</summary>
[AbilityKind(AbilityType.MineSpawner)]
public sealed class MineSpawnerAbilityAuthoring : PassiveAbilityAuthoring<MineSpawnerAbility>;

public sealed class MineSpawnerAbilityInitializationSystem : KindInitializationSystem<MineSpawnerAbility>
{
    protected override IAbilityData Read(StatsController stats, ref MineSpawnerAbility ability) => new MineSpawnerAbilityData();
}

/// <summary>Whenever it is ready.</summary>
public sealed class TryUsePassiveMineSpawnerAbilitySystem : PassiveAbilitySystem<MineSpawnerAbility>;

/// <summary>Lays mines, whether or not an enemy is near.</summary>
public sealed class MineSpawnerAbilitySystem : AbilityWeaponSystem<MineSpawnerAbility, NavalMineTag>
{
    protected override bool ShouldFire(Entity pawn, Entity group, Entity weapon) => true;
}
