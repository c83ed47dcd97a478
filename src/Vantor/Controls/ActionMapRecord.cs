namespace Vantor.Controls;

public enum ActionType
{
    /// <summary>Started and performed when the control goes down, cancelled when it comes up.</summary>
    Button,

    /// <summary>Started when the control leaves zero, performed at each new value, cancelled back at zero.</summary>
    Value,

    /// <summary>Performed at each new value, zero included, and nothing else.</summary>
    PassThrough,
}

/// <summary>An action map as text.</summary>
[ContentKind("ActionMap")]
public sealed class ActionMapRecord : DataAsset
{
    public required IReadOnlyList<ActionRecord> Actions { get; init; }
    public IReadOnlyList<ControlScheme> Schemes { get; init; } = [];
}

/// <summary>A way to play, with all the devices that it needs.</summary>
public sealed record ControlScheme(string Name, IReadOnlyList<string> Devices);

/// <param name="Bindings">Each is the path of a control, or four that make a vector, with spaces between: up, down, left, right.</param>
/// <param name="Schemes">For each binding the one scheme that it belongs to. Without one, or with "", it belongs to all.</param>
public sealed record ActionRecord(string Name, ActionType Type, IReadOnlyList<string> Bindings, IReadOnlyList<string>? Schemes = null);
