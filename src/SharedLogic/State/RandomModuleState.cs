using MessagePack;

namespace TamberLib.State;

/// <summary>All that the dice of a profile remember.</summary>
[MessagePackObject]
public sealed class RandomModuleState
{
    [Key(0)] public int RandomSeed;
}
