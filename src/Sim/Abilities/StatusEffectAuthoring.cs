/*
 * Bakes the components for the three sides of a status effect: the effect's own entity, the pawn
 * that suffers it and the weapon that causes it. Each concrete effect calls the base Bake for the
 * shared components and then adds its own numbers. The systems for fire and flooding later count
 * these down and turn them into damage.
 */
using Quill.Protocol;

namespace Zeph.Abilities;

/// <summary>What every status effect carries.</summary>
public abstract class BaseStatusEffectAuthoring : Authoring
{
    protected const float TickSeconds = 1;

    public override void Bake(Baker baker)
    {
        // CreateStatusEffectSystem fills in the base data, owner and timestamps through World.Get,
        // so the prefab has to carry them already, even though they are blank here.
        baker.Add<BaseStatusEffectData>();
        baker.Add<OwnerData>();
        baker.Add<StartStatusEffectTimestampData>();
        baker.Add<EndStatusEffectTimestampData>();
        baker.Add<TransformViewData>();
    }
}

public sealed class FireStatusEffectAuthoring : BaseStatusEffectAuthoring
{
    /// <summary>A share of full health.</summary>
    public float DamagePercentPerTick = 0.01f;

    public override void Bake(Baker baker)
    {
        base.Bake(baker);
        // CurrentTime counts down to the next tick, so the first damage comes about a second after
        // the start, not at once. The share is a plain fraction: 0.01 of 40000 health is 400 per
        // tick.
        baker.Add(new FireStatusEffectData { DamagePerTick = DamagePercentPerTick, TickSize = TickSeconds, CurrentTime = TickSeconds });
    }
}

/// <summary>Flooding.</summary>
public sealed class SinkStatusEffectAuthoring : BaseStatusEffectAuthoring
{
    /// <summary>A share of full health.</summary>
    public float DamagePercentPerTick = 0.01f;

    /// <summary>
    /// Multiplied into the engine's power once for each active leak, so two leaks at 0.5 leave a
    /// quarter.
    /// </summary>
    public float EnginePowerMult = 0.5f;

    public override void Bake(Baker baker)
    {
        base.Bake(baker);
        baker.Add(new SinkStatusEffectData
        {
            EnginePowerMult = EnginePowerMult,
            DamagePerTick = DamagePercentPerTick,
            TickSize = TickSeconds,
            CurrentTime = TickSeconds,
        });
    }
}

public sealed class MarkStatusEffectAuthoring : BaseStatusEffectAuthoring
{
    public override void Bake(Baker baker)
    {
        base.Bake(baker);
        baker.Add(new MarkStatusEffectData { TickSize = TickSeconds, CurrentTime = TickSeconds });
    }
}

/// <summary>Lets a pawn suffer status effects.</summary>
public sealed class StatusEffectPawnAuthoring : Authoring
{
    public List<StatusEffectResistanceSettings> StatusEffectResistances = [];
    public int StatusEffectSectorCount = 1;

    public override void Bake(Baker baker)
    {
        // StatusEffectSystem and CreateStatusEffectSystem pass over a unit that lacks either of
        // these buffers.
        baker.AddBuffer<ActiveStatusEffectData>();
        baker.AddBuffer<TempActiveStatusEffectData>();
        baker.Add(new PawnSectorCountData { Count = StatusEffectSectorCount });
        baker.AddBuffer(StatusEffectResistances.Select(resistance => new StatusEffectResistanceData
        {
            StatusEffectType = resistance.StatusEffectType,
            ResistanceChance = resistance.ResistanceChance,
            BuffedResistanceChance = resistance.ResistanceChance,
        }));
    }

    /// <summary>The chance to resist one kind of effect.</summary>
    public sealed record StatusEffectResistanceSettings(StatusEffectType StatusEffectType, float ResistanceChance);
}

/// <summary>Lets a weapon's hits cause the status effects that its stats name.</summary>
public sealed class StatusEffectSourceDataAuthoring : Authoring
{
    public override void Bake(Baker baker) => baker.AddBuffer<StatusEffectSourceData>();
}
