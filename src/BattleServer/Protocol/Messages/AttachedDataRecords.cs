using MessagePack;

namespace Quill.Protocol.Messages;

/// <summary>The additional data of a rocket's shot.</summary>
[MessagePackObject]
public struct RocketShootAttachedData
{
    [Key(0)] public float OffsetFraction;
    [Key(1)] public uint TargetId;
}

/// <summary>The additional data of a heavy rocket's shot.</summary>
[MessagePackObject]
public struct HeavyRocketShootAttachedData
{
    [Key(0)] public SharedVector3 TargetPosition;
}

/// <summary>The additional data of a guided torpedo's shot.</summary>
[MessagePackObject]
public struct TorpedoShootAttachedData
{
    [Key(0)] public float OffsetFraction;
    [Key(1)] public uint TargetId;
}

/// <summary>The additional data of an unguided torpedo's shot.</summary>
[MessagePackObject]
public struct UnguidedTorpedoShootAttachedData
{
    [Key(0)] public SharedVector3 Direction;
    [Key(1)] public SharedVector3 RootPosition;
    [Key(2)] public float RootOffset;
    [Key(3)] public float Height;
}

/// <summary>The additional data of a bomb's shot.</summary>
[MessagePackObject]
public struct AirbombShootAttachedData
{
    [Key(0)] public float Speed;
}

/// <summary>When a mine woke up and what set it off.</summary>
[MessagePackObject]
public struct NavalMineAttachedData
{
    [Key(0)] public int ActivatedTimestamp;
    [Key(1)] public uint TargetGameId;
}
