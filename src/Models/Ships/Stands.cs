/*
 * Puts a stand between the floor and the seat of the weapon mounts that need one. Build pairs
 * Mounts[i] with Layout.Seats[i], measures the floor and picks one of four shapes, which each end
 * at the height of the seat. The barbette and the house start 0.03 below the floor so that no gap
 * shows under them.
 */
namespace Zeph.Models.Ships;

/// <summary>The stand that carries each weapon at its height above the floor: a ring, a barbette, a small house or a sponson.</summary>
sealed class Stands(Shipyard yard) : ShipSection(yard)
{
    public override void Build()
    {
        for (int i = 0; i < Shape.Mounts.Count; i++)
        {
            var kind = Shape.Mounts[i].Kind;
            var seat = Layout.Seats[i];
            float room = ShipLayout.RoomFor(kind);
            if (room == 0 || kind == MountKind.Helicopter)
                continue;
            float floor = Outline.IsTube ? Outline.AxisHeight(seat.Z) : Layout.LowestFloor(seat.X, seat.Z, new Vector2(room));
            // The order of the tests matters: a seat below the flight deck gets its sponson before
            // the height above the floor counts, and a tube hull is dealt with before houses and
            // barbettes.
            if (Layout.FlightDeck is { } deck && seat.Y < deck.Height)
                Sponson(seat, room + 0.13f);
            else if (Outline.IsTube)
                Blister(seat, floor, room);
            else if (kind is MountKind.GuidedMissile or MountKind.StrategicMissile || seat.Y - floor > (IsStealthy ? 0.2f : 0.65f))
                House(seat, floor, room);
            else
                Barbette(seat, floor, room, hasPlatform: room < 0.3f && seat.Y - floor > 0.2f);
        }
    }

    void Barbette(Vector3 seat, float floor, float room, bool hasPlatform)
    {
        // Ends 0.01 below the seat, inside the 0.03 thick disc that covers it.
        Mesh.Post(Paint.Wall, seat with { Y = floor - 0.03f }, seat.Y - floor + 0.02f, room * 0.8f, sides: 16);
        float radius = hasPlatform ? room + 0.06f : room * 0.86f;
        Mesh.Post(hasPlatform ? Paint.Light : Paint.Dark, seat - Up * 0.03f, 0.03f, radius, sides: 16);
        if (hasPlatform)
            Mesh.Railing(new Prism(seat, new Vector3(1.9f * radius), Cut: radius * 0.55f).Plan(seat.Y), 0.1f);
    }

    void House(Vector3 seat, float floor, float room)
    {
        // A height of 0.4 gives a lean of 0.048; from 0.5 up it stays at 0.06. The width adds it
        // on both sides to keep the roof twice the room.
        float height = seat.Y - floor + 0.03f, lean = MathF.Min(0.06f, height * 0.12f), width = 2 * (room + lean);
        var body = new Prism(seat with { Y = floor - 0.03f }, new Vector3(width, height, width), lean, lean, lean, 0.07f);
        Mesh.Block(Paint.Wall, body, Paint.Deck.Shade(1.35f));
    }

    void Blister(Vector3 seat, float floor, float room)
    {
        float height = seat.Y - floor, lean = height * 0.1f;
        var body = new Prism(seat with { Y = floor }, new Vector3(1.8f * room + 2 * lean, height, 2 * room + 8 * lean), 4 * lean, 4 * lean,
            lean, room * 0.5f);
        Mesh.Block(Paint.Wall, body, Paint.Deck);
    }

    void Sponson(Vector3 seat, float half)
    {
        // Needs a seat off the centreline, as side is 0 there. With X = -5, half = 0.6 and a hull
        // half-width of 4.6, root is -4.4, just inside the hull, and outer is -5.6.
        float side = MathF.Sign(seat.X), root = side * (Outline.HalfWidth(seat.Z + half, seat.Y - 0.8f) - 0.2f);
        float outer = seat.X + side * half;
        var plate = new Prism(new Vector3((root + outer) / 2, seat.Y - 0.08f, seat.Z),
            new Vector3(MathF.Abs(outer - root), 0.08f, 2.6f * half), Cut: 0.16f);
        Mesh.Block(Paint.Wall, plate, Paint.Deck.Shade(1.35f));
        var foot = new Prism(new Vector3(root, seat.Y - 0.85f, seat.Z), new Vector3(0.2f, 1, 1.6f * half), Cut: 0.04f);
        Mesh.Facets(Paint.Wall.Shade(0.85f), foot.Plan(foot.Foot.Y), plate.Plan(plate.Foot.Y));
        Mesh.Railing(plate.Plan(seat.Y, -0.02f), 0.12f);
    }
}
