using Quill.Protocol.Messages;
using Quill.Stats;
using Zeph.Abilities.Initialization;
using Zeph.Abilities.Use;
using Zeph.Items.Stats;

namespace Zeph.Abilities.Kinds;

/// <summary>Repairs in a number of steps.</summary>
public struct LongHealAbility : IComponent
{
    public float HealAmount;
    public int HealCount;
    public int AppliedHealCount;
}

[AbilityKind(AbilityType.LongHeal)]
public sealed class LongHealAbilityAuthoring : BaseAbilityAuthoring
{
    public override void Bake(Baker baker)
    {
        base.Bake(baker);
        baker.Add<LongHealAbility>();
        baker.Add<HealAbilityTag>();
        baker.AddBuffer<AbilityApplyTargetData>();
    }
}

public sealed class LongHealAbilityInitializationSystem : KindInitializationSystem<LongHealAbility>
{
    protected override IAbilityData Read(StatsController stats, ref LongHealAbility ability)
    {
        ability.HealAmount = stats.GetStatValue<float>(AbilityStatId.HealAmount);
        float ticks = stats.GetStatValue<float>(AbilityStatId.TickCount);

        // An infinite count is treated as zero, because all ticks that are due are made within one frame.
        ability.HealCount = float.IsFinite(ticks) ? (int)ticks : 0;
        return new LongHealAbilityData { HealAmount = ability.HealAmount, HealCount = ability.HealCount };
    }
}

/// <summary>Puts out all fires and stops all leaks when a long repair begins, and resets its count of ticks.</summary>
public sealed class PreLongHealAbilitySystem : HealingSystem
{
    protected override void OnUpdate()
    {
        foreach (var ability in World.Each<PreparationAbility, LongHealAbility, AbilityApplyTargetData>())
        {
            ClearNegativeEffects(ability);
            World.Get<LongHealAbility>(ability).AppliedHealCount = 0;
        }
    }
}

/// <summary>Repairs the first living target in equal ticks, from the first frame of the use to its last.</summary>
public sealed class LongHealAbilitySystem : HealingSystem
{
    protected override void OnUpdate()
    {
        int now = World.Singleton<ServerTime>().ServerTimestamp;
        foreach (var ability in World.Each<ApplyAbility, LongHealAbility, AbilityApplyTargetData>())
        {
            ref var heal = ref World.Get<LongHealAbility>(ability);
            int reached = (int)(World.Get<ApplyAbility>(ability).Progress * (heal.HealCount - 1)) + 1;
            int due = Math.Min(reached, heal.HealCount) - heal.AppliedHealCount;
            if (due <= 0)
                continue;

            foreach (var target in World.Buffer<AbilityApplyTargetData>(ability))
            {
                if (!CanBeRepaired(target.ApplyTarget))
                    continue;

                heal.AppliedHealCount += due;
                Repair(ability, target.ApplyTarget, heal.HealAmount * due / heal.HealCount, now);
                break;
            }
        }
    }
}
