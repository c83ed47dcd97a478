namespace Zeph.Models.Shapes;

/// <summary>Everything that a ship's model is made from. Model space: +z is the bow, +x starboard, y = 0 the waterline.</summary>
public sealed record ShipShape
{
    public required ShipStyle Style { get; init; }
    public required float Length { get; init; }
    public required float Beam { get; init; }
    public required float Draught { get; init; }

    /// <summary>Height of the main deck above the water, amidships.</summary>
    public required float Freeboard { get; init; }

    public required BowForm Bow { get; init; }
    public required SternForm Stern { get; init; }
    public Livery Livery { get; init; }

    /// <summary>The number painted on the bow, 1 to 99; it also seeds the small clutter.</summary>
    public int Pennant { get; init; } = 1;

    public IReadOnlyList<ShipBlock> Blocks { get; init; } = [];

    /// <summary>Where weapons and parked units should stand; <see cref="ShipLayout"/> finds their actual places.</summary>
    public IReadOnlyList<ShipMount> Mounts { get; init; } = [];

    /// <summary>The actual places of the mounts, if they are already known.</summary>
    public IReadOnlyList<Vector3>? Seats { get; init; }
}

/// <summary>The values that a ship's handling, weapons and looks share; <see cref="ShipShape"/> explains them.</summary>
public sealed record ShipHull(ShipStyle Style, float Length, float Beam, float Draught, float Freeboard);

/// <summary>The looks of a ship above her hull: a file of <c>content/Models</c> that is named like her item.</summary>
[ContentKind("ShipModel")]
public sealed record ShipLook
{
    /// <summary>The folder with the looks of all ships and units.</summary>
    public const string Folder = "Models";

    public required BowForm Bow { get; init; }
    public required SternForm Stern { get; init; }
    public Livery Livery { get; init; }
    public int Pennant { get; init; } = 1;
    public IReadOnlyList<ShipBlock> Blocks { get; init; } = [];

    public ShipShape ToShape(ShipHull hull, IReadOnlyList<ShipMount> mounts) => new()
    {
        Style = hull.Style,
        Length = hull.Length,
        Beam = hull.Beam,
        Draught = hull.Draught,
        Freeboard = hull.Freeboard,
        Bow = Bow,
        Stern = Stern,
        Livery = Livery,
        Pennant = Pennant,
        Blocks = Blocks,
        Mounts = mounts,
    };
}

/// <summary>One block of a silhouette: Z and Length are shares of the ship's length, X and Width of its beam, the rest metres.</summary>
public sealed record ShipBlock(BlockKind Part, float Z, float X, float Length, float Width, float Base, float Height);

/// <summary>The wished place of a weapon: Z is a share of the ship's length, X of its beam, Y metres, Yaw degrees.</summary>
public sealed record ShipMount(MountKind Kind, float Z, float X, float Y, float Yaw);

public enum ShipStyle { Destroyer, Frigate, Cruiser, Carrier, LandingShip, Submarine, WingShip, Hovercraft }

public enum BowForm { Raked, Clipper, Straight, Inverted, Flared, RampDoor, Round, Blunt, Needle }

public enum SternForm { Transom, Round, Square, Dock, Tapered, PumpJet }

/// <summary>The paint scheme of a navy.</summary>
public enum Livery { Meridian, Holm, Skarn, Valmere, Tarenna, Oriel }

/// <summary>What stands on a mount, which decides how much room it needs.</summary>
public enum MountKind
{
    /// <summary>Nothing to see: abilities, escorts, squadrons that start from the deck.</summary>
    None,
    Turret,
    Cannon,
    Mortar,
    AutoCannon,
    AntiAir,
    GuidedMissile,
    StrategicMissile,
    UAM,
    Torpedo,
    UnguidedTorpedo,
    NavalMine,
    Helicopter,
}

public enum BlockKind
{
    Bridge, Wheelhouse, Deckhouse, Hangar, CitadelLow, CitadelHigh, AftCitadel, Tower, AftTower, Pagoda,
    Mast, MastTower, MastPyramid, MastCone, Funnel, Exhaust, Crane,
    FlightDeck, AngledDeck, Ramp, Island, IslandTop,
    Sail, SailFillet, SailPlanes, BowPlanes, Periscope, Hump, MissileDeck, SternFin, SternCross, SternX,
    Skirt, Cabin, SideHouse, Fan,
    Cockpit, MainWing, WingTip, EnginePod, EngineRow, TailFin, TailWing,
}
