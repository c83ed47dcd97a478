namespace TamberLib.State.Modules;

/// <summary>The state of a module that keeps nothing.</summary>
[MessagePackObject]
[UnusedByGame]
public sealed class EmptyState;

/// <summary>The state of a module that hosts others: their states, by name.</summary>
[MessagePackObject]
[UnusedByGame]
public sealed class CompositeModuleState
{
    [Key(0)] public Dictionary<string, byte[]> ModulesDict { get; init; } = [];
}
