namespace TamberLib.State;

/// <summary>The state of a profile's random numbers.</summary>
[MessagePackObject]
public sealed class RandomModuleState
{
    [Key(0)] public int RandomSeed;
}
