/*
 * Turns a ship's shape into geometry. The static Build is the way in: it creates a yard, picks the
 * sections for the ship's style and runs them in turn, all of them writing to the one Mesh. The
 * sections also share the list of taken places and one random sequence, so their order matters:
 * whoever comes first gets the floor, and a moved section changes the rolls of others. Places for
 * the mounts are reserved in the constructor, before any section can claim them.
 */
namespace Zeph.Models.Ships;

/// <summary>Builds one ship, section by section, and keeps track of which places on its decks are taken.</summary>
public sealed class Shipyard
{
    /// <summary>
    /// Centre and half size of each taken rectangle, with the half size's Y running along z. The
    /// centre's height tells decks and roofs apart.
    /// </summary>
    readonly List<(Vector3 Place, Vector2 Half)> _Taken = [];
    SeededRandom _Random;

    Shipyard(ShipShape shape)
    {
        Layout = new ShipLayout(shape);
        Paint = PaintScheme.Of(shape.Livery);
        // Seeded with the pennant, so the same ship gets the same rolls each time.
        _Random = new SeededRandom(shape.Pennant);
        // For other ships this stays null, and the hull uses the paint's deck colour instead.
        if (shape.Style == ShipStyle.Cruiser && !StructurePlanner.IsStealthy(shape))
            Planking = new Finish(new Vector3(0.155f, 0.112f, 0.07f), Surface.Planks);
        for (int i = 0; i < shape.Mounts.Count; i++)
        {
            // Seats runs parallel to Mounts, index for index. Mounts that need no room reserve
            // nothing.
            if (ShipLayout.RoomFor(shape.Mounts[i].Kind) is > 0 and var room)
                Reserve(Layout.Seats[i], new Vector2(room + 0.04f));
        }
    }

    internal MeshBuilder Mesh { get; } = new();
    internal ShipLayout Layout { get; }
    internal PaintScheme Paint { get; }

    /// <summary>The wooden main deck of the older cruisers.</summary>
    internal Finish? Planking { get; }

    public static Geometry Build(ShipShape shape)
    {
        var yard = new Shipyard(shape);
        ShipSection[] sections = shape.Style switch
        {
            ShipStyle.Submarine => [new SubmarineBody(yard)],
            ShipStyle.WingShip => [new WingShipBody(yard), new Stands(yard)],
            ShipStyle.Hovercraft => [new HovercraftBody(yard), new Houses(yard), new Masts(yard), new Stands(yard), new Clutter(yard)],
            _ =>
            [
                new Hull(yard), new HullFittings(yard), new FlightDeck(yard), new HangarSides(yard),
                new DeckGear(yard), new Houses(yard), new Masts(yard),
                new Funnels(yard), new Stands(yard), new Clutter(yard),
            ],
        };
        foreach (var section in sections)
            section.Build();
        return yard.Mesh.Build();
    }

    /// <summary>Whether one of the sections above draws such a part. An island brings a funnel.</summary>
    public static bool Draws(ShipStyle style, BlockKind part) => part switch
    {
        BlockKind.AngledDeck or BlockKind.Ramp => style is ShipStyle.Carrier or ShipStyle.LandingShip,
        BlockKind.Funnel or BlockKind.Exhaust or BlockKind.Crane or BlockKind.FlightDeck or BlockKind.Island =>
            style is not (ShipStyle.Submarine or ShipStyle.WingShip or ShipStyle.Hovercraft),
        >= BlockKind.Sail and <= BlockKind.SternX => style == ShipStyle.Submarine,
        BlockKind.Skirt or BlockKind.Fan => style == ShipStyle.Hovercraft,
        >= BlockKind.Cockpit => style == ShipStyle.WingShip,
        _ => style is not (ShipStyle.Submarine or ShipStyle.WingShip),
    };

    internal float Roll(float from = 0, float to = 1) => _Random.Range(from, to);

    /// <summary>
    /// Adds the place without any check, for parts whose position is fixed; overlaps are accepted.
    /// Use Claim where a part can be left out.
    /// </summary>
    internal void Reserve(Vector3 place, Vector2 half) => _Taken.Add((place, half));

    /// <summary>Reserves a rectangle of level, free floor; null when there is none at this place.</summary>
    internal Vector3? Claim(float x, float z, Vector2 half)
    {
        var place = new Vector3(x, Layout.FloorAt(x, z), z);
        // The hull tapers, so the narrower of the rectangle's two ends decides.
        float hull = MathF.Min(Layout.Outline.HalfWidthAtDeck(z - half.Y), Layout.Outline.HalfWidthAtDeck(z + half.Y));
        // A place on a roof skips the test against the hull's width; on deck the rectangle must
        // stay 0.05 inside the edge.
        bool isOnRoof = place.Y > Layout.DeckAt(z), isAboard = isOnRoof || MathF.Abs(x) + half.X < hull - 0.05f;
        // A floor that drops more than 0.06 anywhere under the rectangle counts as a step or an
        // edge, not as level ground.
        if (!isAboard || Layout.LowestFloor(x, z, half) < place.Y - 0.06f || Layout.IsBlocked(place, half))
            return null;
        foreach (var (other, otherHalf) in _Taken)
        {
            var gap = Vector3.Abs(other - place);
            // Rectangles that merely touch don't clash. Only places from 0.3 below to 0.7 above
            // count: for a floor at 1.0, one at 0.8 or 1.6 blocks, one at 0.6 or 1.8 does not.
            if (gap.X < half.X + otherHalf.X && gap.Z < half.Y + otherHalf.Y && other.Y > place.Y - 0.3f && gap.Y < 0.7f)
                return null;
        }

        // Reached only when all tests have passed, so a refused claim leaves the list as it was.
        Reserve(place, half);
        return place;
    }
}
