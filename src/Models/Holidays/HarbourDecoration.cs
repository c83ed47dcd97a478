namespace Zeph.Models.Holidays;

/// <summary>How a holiday dresses the home port. Colours are linear.</summary>
public sealed record HarbourDecoration
{
    /// <summary>The holiday's colours, which the decorations use in turn.</summary>
    public required IReadOnlyList<Vector3> Colors { get; init; }

    /// <summary>What hangs from the lines along breakwaters and quay.</summary>
    public Garland Garlands { get; init; }

    /// <summary>What floats along the ships' route.</summary>
    public Float Floats { get; init; }

    /// <summary>What hovers over the bay.</summary>
    public Flier Fliers { get; init; }

    /// <summary>What stands on the heads of the breakwaters.</summary>
    public HolidayLandmark Landmark { get; init; }

    /// <summary>Seconds from one salvo to the next; 0 for none.</summary>
    public float FireworksEvery { get; init; }
}

public enum Garland { None, Lamps, Pennants }

public enum Float { None, Lanterns, Pumpkins, Eggs, Baubles }

public enum Flier { None, Kites, Balloons }

public enum HolidayLandmark { None, Fir, Egg, Pumpkin, Star }
