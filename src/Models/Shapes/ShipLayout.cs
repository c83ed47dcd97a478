namespace Zeph.Models.Shapes;

/// <summary>A block of the silhouette as it is really built, in metres.</summary>
public sealed record Structure(BlockKind Kind, Prism Body)
{
    /// <summary>Whether things can stand on its roof.</summary>
    public bool IsHouse => Kind is BlockKind.Bridge or BlockKind.Wheelhouse or BlockKind.Deckhouse or BlockKind.Hangar
        or BlockKind.CitadelLow or BlockKind.CitadelHigh or BlockKind.AftCitadel or BlockKind.AftTower or BlockKind.Island
        or BlockKind.IslandTop or BlockKind.Cabin or BlockKind.SideHouse;

    /// <summary>Whether it is part of the ground that others stand on, and so never in their way.</summary>
    public bool IsFlat => Kind is BlockKind.FlightDeck or BlockKind.AngledDeck or BlockKind.Skirt or BlockKind.MainWing;
}

/// <summary>Decides where a ship's houses and weapons stand, so that none floats or sinks into another. Needs no mesh.</summary>
public sealed class ShipLayout
{
    public ShipLayout(ShipShape shape)
    {
        Shape = shape;
        Outline = new HullOutline(shape);
        FlightDeck = FlightDeckPlan.Of(shape);
        Structures = new StructurePlanner(shape, Outline).Plan();
        Seats = shape.Seats ?? new SeatFinder(this).Find();
        Funnels = [.. Structures.Where(part => part.Kind is BlockKind.Funnel or BlockKind.Exhaust).Select(MouthOf)];
    }

    public ShipShape Shape { get; }
    public HullOutline Outline { get; }
    public FlightDeckPlan? FlightDeck { get; }
    public IReadOnlyList<Structure> Structures { get; }

    /// <summary>The foot of each weapon in model space, in the order of the shape's mounts.</summary>
    public IReadOnlyList<Vector3> Seats { get; }

    /// <summary>Where smoke leaves the ship; submarines, wing ships and hovercraft have no such place.</summary>
    public IReadOnlyList<Vector3> Funnels { get; }

    /// <summary>Where the bow cuts the water.</summary>
    public Vector3 Bow => new(0, 0, Outline.StemAt(0));

    public Vector3 Stern => new(0, 0, -Shape.Length / 2);

    /// <summary>The height of the highest masthead.</summary>
    public float Height => Structures.Select(part => part.Body.Roof).Append(Shape.Freeboard).Max();

    /// <summary>Half the width of the square that must stay free for a weapon.</summary>
    public static float RoomFor(MountKind kind) => kind switch
    {
        MountKind.None or MountKind.NavalMine => 0,
        MountKind.Helicopter => 1,
        MountKind.Cannon => 0.84f,
        MountKind.Turret => 0.42f,
        MountKind.GuidedMissile or MountKind.StrategicMissile => 0.39f,
        MountKind.Mortar => 0.34f,
        MountKind.Torpedo or MountKind.UnguidedTorpedo => 0.3f,
        _ => 0.24f,
    };

    public float DeckAt(float z) => FlightDeck?.Height ?? Outline.DeckHeight(z);

    /// <summary>The height of the deck or of the highest roof at a place.</summary>
    public float FloorAt(float x, float z) => MathF.Max(DeckAt(z), RoofAt(x, z));

    /// <summary>The height of the highest roof at a place; minus infinity where there is none.</summary>
    public float RoofAt(float x, float z)
    {
        float roof = float.NegativeInfinity;
        foreach (var part in Structures)
        {
            if (part.IsHouse && part.Body.Roof > roof && part.Body.RoofCovers(x, z))
                roof = part.Body.Roof;
        }

        return roof;
    }

    /// <summary>The lowest floor under the corners of a rectangle.</summary>
    public float LowestFloor(float x, float z, Vector2 half) => MathF.Min(
        MathF.Min(FloorAt(x - half.X, z - half.Y), FloorAt(x + half.X, z - half.Y)),
        MathF.Min(FloorAt(x - half.X, z + half.Y), FloorAt(x + half.X, z + half.Y)));

    /// <summary>Whether anything built rises above a place within a rectangle around it.</summary>
    public bool IsBlocked(Vector3 place, Vector2 half)
    {
        foreach (var part in Structures)
        {
            if (!part.IsFlat && part.Body.Roof > place.Y + 0.02f && part.Body.Overlaps(place.X, place.Z, half, place.Y))
                return true;
        }

        return false;
    }

    static Vector3 MouthOf(Structure funnel) => funnel.Body.Top + new Vector3(0, 0.12f, 0);
}
