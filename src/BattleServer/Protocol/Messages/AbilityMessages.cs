using MessagePack;

namespace Quill.Protocol.Messages;

/// <summary>One use of an ability.</summary>
[MessagePackObject]
public sealed class AbilityActivationData
{
    [Key(0)] public uint AbilityGameId;
    [Key(1)] public int ActivationTimestamp;
    [Key(2)] public IAbilityData? AdditionalData;
}

/// <summary>A client has used an ability.</summary>
[MessagePackObject, GameMessage]
public sealed class AbilityActivateMessage : IPersistentMessage
{
    [Key(0)] public int Id { get; set; }
    [Key(1)] public AbilityActivationData Data = null!;
}

/// <summary>A use that the room accepted, passed on to the other clients.</summary>
[MessagePackObject, GameMessage]
public sealed class AbilityActivateMessageResponse : IPersistentMessage
{
    [Key(0)] public int Id { get; set; }
    [Key(1)] public AbilityActivationData Data = null!;
}

/// <summary>The values of one kind of ability. Only the three kinds listed here are sent; the others arrive as null.</summary>
[Union(0, typeof(InstantHealAbilityData))]
[Union(1, typeof(LongHealAbilityData))]
[Union(2, typeof(FlareAbilityData))]
public interface IAbilityData;

[MessagePackObject]
public sealed class InstantHealAbilityData : IAbilityData
{
    [Key(0)] public float HealAmount;
}

[MessagePackObject]
public sealed class LongHealAbilityData : IAbilityData
{
    [Key(0)] public float HealAmount;
    [Key(1)] public int HealCount;
    [Key(2)] public float HealDuration;
}

[MessagePackObject]
public sealed class FlareAbilityData : IAbilityData;

[MessagePackObject]
public sealed class SmokeAbilityData : IAbilityData;

[MessagePackObject]
public sealed class MineSpawnerAbilityData : IAbilityData;

[MessagePackObject]
public sealed class MarkTargetAbilityData : IAbilityData;

[MessagePackObject]
public sealed class GhostTriggerAbilityData : IAbilityData;

[MessagePackObject]
public sealed class FireRaiserAbilityData : IAbilityData;

[MessagePackObject]
public sealed class BranderAbilityData : IAbilityData
{
    [Key(0)] public float SplashMinRadius;
    [Key(1)] public float SplashMaxRadius;
    [Key(2)] public float Damage;
}
