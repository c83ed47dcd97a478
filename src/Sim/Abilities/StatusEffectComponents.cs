using Quill.Protocol;

namespace Zeph.Abilities;

/// <summary>An effect in force on the pawn, as the room knows it.</summary>
public struct ActiveStatusEffectData : IBufferElement
{
    public string EffectId;
    public int StartTimestamp;
    public int EndTimestamp;
    public uint SourceId;
    public StatusEffectType StatusEffectType;
    public Entity EffectEntity;
}

/// <summary>An effect whose entity is yet to be made.</summary>
public struct TempActiveStatusEffectData : IBufferElement
{
    public string EffectId;
    public StatusEffectType StatusEffectType;
    public int StartTimestamp;
    public int EndTimestamp;
    public uint SourceId;
    public bool IsLocal;
    public bool IsControlledByPlayer;
    public int EffectSector;
    public Entity Prefab;
}

/// <summary>A pawn's chance to resist one kind of effect, as designed and after stat modifications.</summary>
public struct StatusEffectResistanceData : IBufferElement
{
    public StatusEffectType StatusEffectType;
    public float ResistanceChance;
    public float BuffedResistanceChance;
}

/// <summary>The number of sectors along the hull in which effects can sit.</summary>
public struct PawnSectorCountData : IComponent
{
    public int Count;
}

/// <summary>An effect that a hit of this weapon or projectile may cause.</summary>
public struct StatusEffectSourceData : IBufferElement
{
    public StatusEffectType StatusEffectType;
    public float SuccessChance;
    public float Duration;
}

/// <summary>An effect: a separate entity under its unit.</summary>
public struct BaseStatusEffectData : IComponent
{
    public uint SourceGameId;
    public uint TargetGameId;
    public string EffectId;
    public StatusEffectType StatusEffectType;
}

/// <summary>Server time at which the effect began.</summary>
public struct StartStatusEffectTimestampData : IComponent
{
    public int Value;
}

/// <summary>Server time at which the effect ends.</summary>
public struct EndStatusEffectTimestampData : IComponent
{
    public int Value;
}

/// <summary>The sector of the hull in which the effect sits.</summary>
public struct StatusEffectSectorData : IComponent
{
    public int SectorIndex;
}

/// <summary>The effect has begun.</summary>
public struct ActivateStatusEffectTag : IComponent;

/// <summary>The effect is over.</summary>
public struct RemoveStatusEffectTag : IComponent;

/// <summary>Fire takes a share of full health at each tick.</summary>
public struct FireStatusEffectData : IComponent
{
    public float DamagePerTick;
    public float TickSize;
    public float CurrentTime;
}

/// <summary>Flooding takes a share of full health at each tick and weakens the engine.</summary>
public struct SinkStatusEffectData : IComponent
{
    public float EnginePowerMult;
    public float DamagePerTick;
    public float TickSize;
    public float CurrentTime;
}

/// <summary>The ticks of a mark.</summary>
public struct MarkStatusEffectData : IComponent
{
    public float TickSize;
    public float CurrentTime;
}

/// <summary>Request: report one tick of an effect's damage to the room.</summary>
public struct EffectDamageMessageData : IComponent
{
    public uint VictimId;
    public uint SourceId;
    public float DamageAmount;
}
