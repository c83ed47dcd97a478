/*
 * Turns the stats of new abilities into the numbers in their kind components, with one small
 * system per kind on a shared base. For each new ability the base lets the kind's Read fill a copy
 * of the component and return the room's record, registers that record under the ability's id,
 * writes the copy back and ends the initialization. An exception from Read passes up to
 * AbilityInitializingSystem, which blocks that ability and goes on with the next.
 */
using Quill.Protocol.Messages;
using Quill.Stats;
using Zeph.Items.Stats;

namespace Zeph.Abilities.Initialization;

/// <summary>Gives each new ability of one kind its numbers, and notes the record that will go to the room with its uses.</summary>
public abstract class KindInitializationSystem<TKind>() : AbilityInitializingSystem(Fresh<TKind>()) where TKind : struct, IComponent
{
    protected sealed override void Initialize(Entity ability, uint id, StatsController stats)
    {
        // This is a copy of the baked component, so fields that Read leaves alone, such as effect
        // names, keep their values.
        var kind = World.Get<TKind>(ability);
        _AbilityService.RegisterAbilityData(id, Read(stats, ref kind));
        // What Read wrote reaches the entity only here, because it worked on the copy.
        World.Add(ability, kind);
        // Takes the ability out of the query, so that its stats are read once. The targets must be
        // set by now, since their system looks for the same flag.
        World.Disable<NeedInitialize>(ability);
    }

    /// <summary>
    /// Writes the stats into the component passed by reference and returns the record to register.
    /// If it throws, nothing is registered or written back.
    /// </summary>
    protected abstract IAbilityData Read(StatsController stats, ref TKind ability);
}

public sealed class BranderAbilityInitializationSystem : KindInitializationSystem<BranderAbility>
{
    protected override IAbilityData Read(StatsController stats, ref BranderAbility ability)
    {
        ability.SplashMinRadius = stats.GetStatValue<float>(AbilityStatId.SplashMinRadius);
        ability.SplashMaxRadius = stats.GetStatValue<float>(AbilityStatId.SplashMaxRadius);
        ability.Damage = stats.GetStatValue<float>(AbilityStatId.Damage);
        // Repeats the numbers just stored, so that the record and the blast work with the same
        // values.
        return new BranderAbilityData
        {
            SplashMinRadius = ability.SplashMinRadius,
            SplashMaxRadius = ability.SplashMaxRadius,
            Damage = ability.Damage,
        };
    }
}

public sealed class GhostTriggerAbilityInitializationSystem : KindInitializationSystem<GhostTriggerAbility>
{
    protected override IAbilityData Read(StatsController stats, ref GhostTriggerAbility ability)
    {
        // The duration stays in the component; the record carries no numbers.
        ability.Duration = stats.GetStatValue<float>(AbilityStatId.EffectDuration);
        return new GhostTriggerAbilityData();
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

public sealed class LongHealAbilityInitializationSystem : KindInitializationSystem<LongHealAbility>
{
    protected override IAbilityData Read(StatsController stats, ref LongHealAbility ability)
    {
        ability.HealAmount = stats.GetStatValue<float>(AbilityStatId.HealAmount);
        // Read as a float because the count can be infinite, which no int can hold. The cast below
        // drops a fraction, so 4.9 gives 4 steps.
        float ticks = stats.GetStatValue<float>(AbilityStatId.TickCount);

        // An endless count means none: all ticks that are due are made within one frame.
        ability.HealCount = float.IsFinite(ticks) ? (int)ticks : 0;
        // The record gets the converted count, so an endless one is 0 there too.
        return new LongHealAbilityData { HealAmount = ability.HealAmount, HealCount = ability.HealCount };
    }
}

public sealed class MarkTargetAbilityInitializationSystem : KindInitializationSystem<MarkTargetAbility>
{
    protected override IAbilityData Read(StatsController stats, ref MarkTargetAbility ability)
    {
        ability.Duration = stats.GetStatValue<float>(AbilityStatId.EffectDuration);
        ability.DamageMultiplier = stats.GetStatValue<float>(AbilityStatId.DamageMult);
        ability.Radius = stats.GetStatValue<float>(AbilityStatId.Radius);
        return new MarkTargetAbilityData();
    }
}

/// <summary>
/// This kind and those below read no stats: their component is written back as it was baked, and an
/// empty record is registered.
/// </summary>
public sealed class FireRaiserAbilityInitializationSystem : KindInitializationSystem<FireRaiserAbility>
{
    protected override IAbilityData Read(StatsController stats, ref FireRaiserAbility ability) => new FireRaiserAbilityData();
}

public sealed class FlareAbilityInitializationSystem : KindInitializationSystem<FlareAbility>
{
    protected override IAbilityData Read(StatsController stats, ref FlareAbility ability) => new FlareAbilityData();
}

public sealed class MineSpawnerAbilityInitializationSystem : KindInitializationSystem<MineSpawnerAbility>
{
    protected override IAbilityData Read(StatsController stats, ref MineSpawnerAbility ability) => new MineSpawnerAbilityData();
}

public sealed class SmokeAbilityInitializationSystem : KindInitializationSystem<SmokeAbility>
{
    protected override IAbilityData Read(StatsController stats, ref SmokeAbility ability) => new SmokeAbilityData();
}
