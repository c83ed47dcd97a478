using System.Runtime.InteropServices;

namespace Zeph.Markers.Status;

/// <summary>The room in a view for one more caption.</summary>
/// <param name="Margin">The least gap to the panels.</param>
/// <param name="Taken">The places of other captions, which it may touch.</param>
public readonly record struct CaptionRoom(Rect View, List<Rect> Panels, float Margin, List<Rect> Taken)
{
    const float MaxClimb = 220, GapAtSide = 8, MaxStepFromSide = 40;

    /// <summary>
    /// The cost, in units of distance, of sliding along the top edge, of a place below or at the side, and of a place anywhere else.
    /// </summary>
    const float CostOfSliding = 40, CostBelow = 60, CostAtSide = 90, CostWithin = 1000;

    /// <summary>
    /// The cost of each unit of distance from the current place. Without it, a caption would go to and fro between two places that cost the
    /// same.
    /// </summary>
    const float CostOfMoving = 0.05f;

    /// <summary>The corner of the caption's current place; null while it is hidden.</summary>
    public Vector2? CurrentCorner { get; init; }

    /// <summary>The cheapest free place at an edge of what the caption belongs to; null if there is none.</summary>
    /// <param name="above">Its place if nothing is in the way.</param>
    /// <param name="frame">What it belongs to.</param>
    /// <param name="mustBeSeen">Whether it also takes a place elsewhere rather than none.</param>
    public Rect? FindPlace(Rect above, Rect frame, bool mustBeSeen = false)
    {
        // It climbs over other captions, but not over panels: beyond a panel it would seem to belong to nothing.
        var climbed = above;
        while (TryFind(climbed, Taken, 0, out var other))
            climbed.Y = other.Max.Y;
        float climb = climbed.Y - above.Y;
        bool canClimb = climb <= MaxClimb && IsFree(climbed);
        if (canClimb && climb <= CostOfSliding)
            return climbed;

        var (size, reach) = (above.Size, (above.Size + frame.Size) / 2);
        float gap = above.Y - frame.Max.Y;
        var below = above with { Y = frame.Y - gap - size.Y };
        var right = new Rect(new Vector2(frame.Max.X + GapAtSide, frame.Max.Y - size.Y), size);
        var left = right with { X = frame.X - GapAtSide - size.X };

        (Rect? Place, float Cost) best = canClimb ? (climbed, climb + CostOfWayTo(climbed)) : (null, float.MaxValue);
        TryBothWays(ref best, above, Vector2.UnitX, reach.X, CostOfSliding);
        TryBothWays(ref best, below, Vector2.UnitX, reach.X, CostBelow);
        TryAtSide(ref best, right, Vector2.UnitX, reach.Y);
        TryAtSide(ref best, left, -Vector2.UnitX, reach.Y);
        if (mustBeSeen)
        {
            TryBothWays(ref best, above, Vector2.UnitX, float.MaxValue, CostWithin);
            TryBothWays(ref best, above, Vector2.UnitY, float.MaxValue, CostWithin);
        }

        return best.Place;
    }

    bool IsFree(Rect place) => IsInView(place) && !TryFind(place, Panels, Margin, out _) && !TryFind(place, Taken, 0, out _);

    /// <summary>The lines of the sight are beside a small target, and the caption then goes beyond them.</summary>
    void TryAtSide(ref (Rect? Place, float Cost) best, Rect side, Vector2 outwards, float reach)
    {
        TryBothWays(ref best, side, Vector2.UnitY, reach, CostAtSide);
        if (!TryFind(side, Taken, 0, out var other))
            return;
        float step = outwards.X > 0 ? other.Max.X - side.X : side.Max.X - other.X + 1;
        if (step <= MaxStepFromSide)
            TryBothWays(ref best, side with { X = side.X + step * outwards.X }, Vector2.UnitY, reach, CostAtSide + step);
    }

    void TryBothWays(ref (Rect? Place, float Cost) best, Rect start, Vector2 way, float furthest, float cost)
    {
        SearchAlong(ref best, start, way, furthest, cost);
        SearchAlong(ref best, start, -way, furthest, cost);
    }

    /// <summary>Moves a caption on until it touches nothing.</summary>
    void SearchAlong(ref (Rect? Place, float Cost) best, Rect start, Vector2 way, float furthest, float cost)
    {
        var place = start;
        while (TryFind(place, Panels, Margin, out var other) || TryFind(place, Taken, 0, out other))
        {
            place = way switch
            {
                { X: > 0 } => place with { X = other.Max.X },
                { Y: > 0 } => place with { Y = other.Max.Y },
                // One unit further: rounding could leave it touching the other one for ever.
                { X: < 0 } => place with { X = other.X - place.Width - 1 },
                _ => place with { Y = other.Y - place.Height - 1 },
            };
            if (!IsInView(place))
                return;
        }

        float length = Vector2.Distance(place.Min, start.Min);
        cost += length + CostOfWayTo(place);
        if (IsInView(place) && length <= furthest && cost < best.Cost)
            best = (place, cost);
    }

    float CostOfWayTo(Rect place) => CurrentCorner is { } corner ? CostOfMoving * Vector2.Distance(place.Min, corner) : 0;

    bool IsInView(Rect place)
    {
        var room = View.Grown(1);
        return room.Contains(place.Min) && room.Contains(place.Max);
    }

    /// <summary>Written for speed: all captions ask in every frame, and most of the time there is none.</summary>
    static bool TryFind(Rect place, List<Rect> others, float margin, out Rect found)
    {
        var (min, max) = (place.Min - new Vector2(margin), place.Max + new Vector2(margin));
        foreach (ref readonly var other in CollectionsMarshal.AsSpan(others))
        {
            if (other.X >= max.X || other.Y >= max.Y || other.X + other.Width <= min.X || other.Y + other.Height <= min.Y)
                continue;
            found = other.Grown(margin);
            if (found.Overlaps(place))
                return true;
        }

        found = default;
        return false;
    }
}
