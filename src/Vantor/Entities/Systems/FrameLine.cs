namespace Vantor.Entities;

/// <summary>The three parts of a world's frame; the fixed one runs zero or more times.</summary>
public enum Phase { Initialisation, Fixed, Simulation }

public enum LineKind { System, Group, Playback }

/// <summary>One line of a frame table.</summary>
/// <param name="Depth">How many groups enclose it.</param>
/// <param name="Worlds">The letters of the worlds that have it; null for all.</param>
/// <param name="AfterSteps">Whether the system is skipped in frames without a fixed step, and counts time in fixed steps.</param>
/// <param name="Playback">The number of the playback that this line stands for, or that the system's recorded changes wait for; 0 for
/// none.</param>
/// <param name="Needs">Names of the components without which the system is skipped.</param>
public sealed record FrameLine(
    int Number,
    LineKind Kind,
    string Name,
    Phase Phase,
    int Depth,
    string? Worlds = null,
    bool AfterSteps = false,
    int Playback = 0,
    params string[] Needs)
{
    public bool IsIn(char world) => Worlds is null || Worlds.Contains(world);
}
