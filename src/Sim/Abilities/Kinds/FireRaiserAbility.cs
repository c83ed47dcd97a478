using Quill.Protocol.Messages;
using Quill.Stats;
using Zeph.Abilities.Initialization;
using Zeph.Abilities.Use;

namespace Zeph.Abilities.Kinds;

/// <summary>Fires the pawn's hidden flamethrower.</summary>
public struct FireRaiserAbility : IComponent;

/// <summary>The trigger of a hidden flamethrower.</summary>
[AbilityKind(AbilityType.FireRaiser)]
public sealed class FireRaiserAbilityAuthoring : PassiveAbilityAuthoring<FireRaiserAbility>;

public sealed class FireRaiserAbilityInitializationSystem : KindInitializationSystem<FireRaiserAbility>
{
    protected override IAbilityData Read(StatsController stats, ref FireRaiserAbility ability) => new FireRaiserAbilityData();
}

/// <summary>Triggers the flamethrower whenever it is ready.</summary>
public sealed class TryUsePassiveFireRaiserAbilitySystem : PassiveAbilitySystem<FireRaiserAbility>;

/// <summary>Throws flames at the pawn's target while that is in reach.</summary>
public sealed class FireRaiserAbilitySystem : AbilityWeaponSystem<FireRaiserAbility, FlamethrowerTag>
{
    protected override bool ShouldFire(Entity pawn, Entity group, Entity weapon)
    {
        if (World.Get<TargetData>(pawn).Target.IsNull || World.Get<WeaponGroupData>(group).TargetIsOutOfRange)
            return false;

        float distance = Vector3.Distance(World.PositionOf(weapon), World.Get<TargetData>(weapon).TargetPosition);
        return distance < World.Get<WeaponRangeData>(weapon).MaxRange;
    }
}
