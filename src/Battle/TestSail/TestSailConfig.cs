using Zeph.Models.Land;

namespace Zeph.TestSail;

/// <summary>What the player meets on a test sail.</summary>
[ContentKind]
public sealed class TestSailConfig : DataAsset
{
    /// <summary>Degrees to starboard of the bow at which the view of a new ship begins; from dead astern a hull is only a box.</summary>
    public required float Look { get; init; }

    /// <summary>The share of a ship's full health that a test hit takes.</summary>
    public required float HitShare { get; init; }

    /// <summary>A wreck is taken away when it lies so many metres deep, or after so many seconds where the water is too shallow.</summary>
    public required float WreckDepth { get; init; }
    public required float WreckSeconds { get; init; }

    /// <summary>Seconds from then until the ship is back.</summary>
    public required float ReturnSeconds { get; init; }

    public required IReadOnlyList<TargetPlan> Targets { get; init; }
}

/// <summary>One of the other ships. Places are metres to the right and ahead of the berth, the heading is from the berth's.</summary>
public sealed record TargetPlan
{
    public required string Ship { get; init; }
    public required MapPlace Start { get; init; }

    /// <summary>It sails round these places for ever; without any it lies still.</summary>
    public IReadOnlyList<Vector2> Route { get; init; } = [];

    public float Throttle { get; init; } = 0.5f;
}
