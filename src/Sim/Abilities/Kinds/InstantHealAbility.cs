/*
 * Repairs the targets of an ability once, at the end of its use. Baking gives the ability its
 * component and target buffer, and initialization fills in the share to repair from the stats.
 * While the ability is in preparation, one system asks the room to clear fires and leaks; while it
 * is applied, the other waits for full progress and then repairs.
 */
using Quill.Protocol.Messages;
using Quill.Stats;
using Zeph.Abilities.Initialization;
using Zeph.Abilities.Use;
using Zeph.Items.Stats;

namespace Zeph.Abilities.Kinds;

public struct InstantHealAbility : IComponent
{
    /// <summary>
    /// A share of the target's full health, not points: 0.25 gives 500 to a ship whose maximum is
    /// 2000.
    /// </summary>
    public float HealAmount;
}

[AbilityKind(AbilityType.InstantHeal)]
public sealed class InstantHealAbilityAuthoring : BaseAbilityAuthoring
{
    public override void Bake(Baker baker)
    {
        base.Bake(baker);
        baker.Add<InstantHealAbility>();
        baker.Add<HealAbilityTag>();
        // Both systems below select on this buffer, so without it the ability would be skipped.
        baker.AddBuffer<AbilityApplyTargetData>();
    }
}

public sealed class InstantHealAbilityInitializationSystem : KindInitializationSystem<InstantHealAbility>
{
    protected override IAbilityData Read(StatsController stats, ref InstantHealAbility ability)
    {
        ability.HealAmount = stats.GetStatValue<float>(AbilityStatId.HealAmount);
        return new InstantHealAbilityData { HealAmount = ability.HealAmount };
    }
}

/// <summary>Puts out all fires and stops all leaks when an instant repair begins.</summary>
public sealed class PreInstantHealAbilitySystem : HealingSystem
{
    protected override void OnUpdate()
    {
        foreach (var ability in World.Each<PreparationAbility, InstantHealAbility, AbilityApplyTargetData>())
            ClearNegativeEffects(ability);
    }
}

/// <summary>Repairs all targets in the last frame of the use.</summary>
public sealed class InstantHealAbilitySystem : HealingSystem
{
    protected override void OnUpdate()
    {
        foreach (var ability in World.Each<ApplyAbility, InstantHealAbility, AbilityApplyTargetData>())
        {
            if (World.Get<ApplyAbility>(ability).Progress < 1)
                continue;

            float share = World.Get<InstantHealAbility>(ability).HealAmount;
            foreach (var target in World.Buffer<AbilityApplyTargetData>(ability))
            {
                // An unfit target is passed over without ending the loop, and those repaired share
                // the activation's timestamp.
                if (CanBeRepaired(target.ApplyTarget))
                    Repair(ability, target.ApplyTarget, share, World.Get<ActivationAbilityTimestamp>(ability).Value);
            }
        }
    }
}
