using System.Collections;

namespace Vantor;

/// <summary>
/// What a routine can yield, besides null for the next frame, another <see cref="IEnumerator"/> to run within it, and an <see
/// cref="Operation"/> or a task to wait for. Each can be awaited as well.
/// </summary>
public sealed class Wait
{
    Wait(RoutineTurn turn = RoutineTurn.Frame) => Turn = turn;

    public static Wait NextFrame { get; } = new();

    /// <summary>Waits until the frame's picture is drawn.</summary>
    public static Wait EndOfFrame { get; } = new(RoutineTurn.EndOfFrame);

    internal RoutineTurn Turn { get; }
    internal double Duration { get; private init; }
    internal bool InRealTime { get; private init; }
    internal Func<bool>? Condition { get; private init; }

    /// <summary>Waits for game seconds; even 0 lasts until the next frame.</summary>
    public static Wait Seconds(double seconds) => new() { Duration = seconds };

    /// <inheritdoc cref="Seconds"/>
    public static Wait RealSeconds(double seconds) => new() { Duration = seconds, InRealTime = true };

    /// <summary>The condition is checked at once and then once a frame.</summary>
    public static Wait Until(Func<bool> condition) => new() { Condition = condition };

    /// <inheritdoc cref="Until"/>
    public static Wait While(Func<bool> condition) => Until(() => !condition());

    public Operation.Awaiter GetAwaiter() => App.Current.Routines.Start(new[] { this }.GetEnumerator()).GetAwaiter();
}

/// <summary>The places in a frame where routines go on.</summary>
enum RoutineTurn { Frame, EndOfFrame }
