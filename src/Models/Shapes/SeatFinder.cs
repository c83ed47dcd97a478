/*
 * Gives each mount of a ship a seat, in metres. Find takes the mounts from the largest room to the
 * smallest and records each seat in _Taken, which IsFree checks for the ones that follow. SeatOf
 * handles the fixed cases and mirrored twins, and leaves the rest to Search, which tries places
 * fore and aft that Settle has put on a floor. As _Taken is not cleared, Find is meant to run once
 * per instance.
 */
namespace Zeph.Models.Shapes;

/// <summary>Finds for each mount the nearest place where its weapon has room: on the deck, on a roof, or on a sponson.</summary>
sealed class SeatFinder(ShipLayout layout)
{
    const float SearchStep = 0.05f;
    const int SearchSteps = 70;

    /// <summary>Every weapon stands on a ring this high, so that it also stands level on a rising deck.</summary>
    const float BaseHeight = 0.04f;

    readonly ShipShape _Shape = layout.Shape;
    readonly List<(ShipMount Mount, Vector3 Seat)> _Taken = [];

    public Vector3[] Find()
    {
        var seats = new Vector3[_Shape.Mounts.Count];
        // Large weapons choose first, while there is space; the seats still come back in the order
        // of the shape's mounts.
        foreach (int index in Enumerable.Range(0, seats.Length).OrderByDescending(i => ShipLayout.RoomFor(_Shape.Mounts[i].Kind)))
        {
            seats[index] = SeatOf(_Shape.Mounts[index]);
            _Taken.Add((_Shape.Mounts[index], seats[index]));
        }

        return seats;
    }

    Vector3 SeatOf(ShipMount mount)
    {
        // X and Z are shares of beam and length, while Y is already in metres.
        var wish = new Vector3(mount.X * _Shape.Beam, mount.Y, mount.Z * _Shape.Length);
        float room = ShipLayout.RoomFor(mount.Kind);
        if (room == 0 || _Shape.Style == ShipStyle.Submarine)
            return wish;
        if (mount.Kind == MountKind.Helicopter)
            return wish with { Y = layout.DeckAt(wish.Z) };
        if (layout.FlightDeck is { } deck && wish.Y < deck.Height && MathF.Abs(mount.X) > 0.4f)
        {
            // A sponson hangs outside the deck's edge by the weapon's room and a gap, a little
            // below the deck.
            int side = MathF.Sign(mount.X);
            return new Vector3(side * (deck.Edge(wish.Z, side) + room + 0.14f), deck.Height - 0.28f, wish.Z);
        }

        foreach (var (twin, seat) in _Taken)
        {
            var mirrored = seat with { X = -seat.X };
            // The comparison is exact, so a pair counts as twins only if its places are equal but
            // for the sign of X.
            if (twin.Kind == mount.Kind && twin.Z == mount.Z && twin.X == -mount.X && IsFree(mirrored, room))
                return mirrored;
        }

        return Search(wish, room);
    }

    Vector3 Search(Vector3 wish, float room)
    {
        // Returned unchanged if no place is free.
        var best = wish;
        float leastCost = float.MaxValue;
        for (int step = 0; step <= 2 * SearchSteps; step++)
        {
            // Alternates around the wish: 0, -0.05, 0.05, -0.1 and so on up to 3.5 m. Shifts only
            // grow, so the search stops once the shift alone costs as much as the best seat.
            float shift = (step + 1) / 2 * SearchStep * (step % 2 == 0 ? 1 : -1);
            if (MathF.Abs(shift) >= leastCost)
                break;
            var seat = Settle(wish with { Z = wish.Z + shift }, room);
            float standHeight = seat.Y - layout.LowestFloor(seat.X, seat.Z, new Vector2(room * 0.75f));
            // A shift of 0.1, a height 0.2 off the wish and a stand of 0.9 cost 0.1 + 0.14 + 0.54
            // + 0.4 = 1.18; stands above 0.7 pay extra.
            float cost = MathF.Abs(shift) + 0.7f * MathF.Abs(seat.Y - wish.Y) + 0.6f * standHeight + 2 * MathF.Max(0, standHeight - 0.7f);
            if (cost < leastCost && MathF.Abs(seat.Z) < _Shape.Length / 2 - room && IsFree(seat, room))
            {
                best = seat;
                leastCost = cost;
            }
        }

        return best;
    }

    /// <summary>Lifts a place onto the roofs that it touches, or lowers it until its stand has a reasonable height.</summary>
    Vector3 Settle(Vector3 place, float room)
    {
        if (layout.FlightDeck is null && !layout.Outline.IsTube)
        {
            float edge = MathF.Max(0, layout.Outline.HalfWidthAtDeck(place.Z) - room * 0.9f);
            place.X = Math.Clamp(place.X, -edge, edge);
        }

        // Measured at the ring's front end, where a deck that rises towards the bow is higher.
        float floor = layout.DeckAt(place.Z + room);
        // Goes from low roofs to high ones, so that a house on another's roof is tested at the
        // floor reached so far.
        foreach (var house in layout.Structures.Where(part => part.IsHouse).OrderBy(part => part.Body.Roof))
        {
            if (house.Body.Roof > floor && house.Body.Overlaps(place.X, place.Z, new Vector2(room), floor))
                floor = house.Body.Roof;
        }

        float highestStand = _Shape.Style switch { ShipStyle.WingShip => 0.14f, ShipStyle.Hovercraft => 0.26f, _ => 0.5f };
        return place with { Y = Math.Clamp(place.Y, floor + BaseHeight, floor + highestStand) };
    }

    bool IsFree(Vector3 seat, float room)
    {
        foreach (var (mount, other) in _Taken)
        {
            // Other mounts may come closer to a helicopter than its own room would allow. Rooms
            // are squares seen from above, and height is not compared.
            float otherRoom = mount.Kind == MountKind.Helicopter ? 0.3f : ShipLayout.RoomFor(mount.Kind);
            if (otherRoom > 0 && MathF.Max(MathF.Abs(seat.X - other.X), MathF.Abs(seat.Z - other.Z)) < room + otherRoom)
                return false;
        }

        return !layout.IsBlocked(seat, new Vector2(room));
    }
}
