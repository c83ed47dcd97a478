namespace Vantor.Controls;

public enum ActionType
{
    /// <summary>Started and performed when it goes down, cancelled when it comes up.</summary>
    Button,

    /// <summary>Started when it leaves zero, performed at each new value, cancelled back at zero.</summary>
    Value,

    /// <summary>Performed at each new value, zero included, and nothing else.</summary>
    PassThrough,
}

/// <summary>An action map as text.</summary>
[ContentKind("ActionMap")]
public sealed class ActionMapRecord : DataAsset
{
    public required IReadOnlyList<ActionRecord> Actions { get; init; }
}

/// <param name="Bindings">Each is the path of a control, or four that make a vector, with spaces between: up, down, left, right.</param>
public sealed record ActionRecord(string Name, ActionType Type, IReadOnlyList<string> Bindings);
