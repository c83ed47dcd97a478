namespace TamberLib.Fleet.Ships;

/// <summary>A ship as a bot may sail it.</summary>
[MessagePackObject]
public sealed class ShipBuild
{
    [Key(0)] public string ShipItemId = "";

    /// <summary>Each item goes into the next slot of its kind; the remaining slots keep the ship's default equipment.</summary>
    [Key(1)] public List<string> EquippedWeaponItemIds = [];

    /// <summary>The rank of the matches that this build suits.</summary>
    [Key(2)] public int Rank;

    /// <summary>Depends on the content, although two builds are equal only when they are the same object.</summary>
    public override int GetHashCode() =>
        EquippedWeaponItemIds.Aggregate(unchecked(ShipItemId.GetHashCode() + Rank), (sum, id) => unchecked(sum + id.GetHashCode()));
}

/// <summary>The builds that bots sail, besides ships with their default equipment.</summary>
[MessagePackObject, ContentKind]
public sealed class ShipBuildContainer
{
    public const string Path = "Config/ShipBuilds";

    [Key(0)] public List<ShipBuild> ShipBuilds { get; init; } = [];
}

/// <summary>How often bots wear a camouflage in matches of one rank.</summary>
[MessagePackObject]
public sealed class RankCamoBuild
{
    /// <summary>Empty for the ship's own paint.</summary>
    [Key(0)] public string CamoItemId = "";

    [Key(1)] public int Weight;
    [Key(2)] public int Rank;
}

/// <summary>The camouflages of bots at all ranks.</summary>
[MessagePackObject, ContentKind]
public sealed class RankCamoBuildContainer
{
    public const string Path = "Config/RankCamo";

    [Key(0)] public List<RankCamoBuild> RankCamos { get; init; } = [];
}
