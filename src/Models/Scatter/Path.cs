/*
 * Edits a chain of cubic curves and samples it at even steps. The points sit in one list where
 * every third is an anchor: n segments take 3n + 1 points when open and 3n when closed, where
 * indices wrap round. Adding, splitting and moving change the list first and then, while
 * AutoSetControlPoints is on, recompute the control points around the change. The shapes call
 * Rebuild on a fresh, open path, and only then set IsClosed and AutoSetControlPoints.
 */
namespace ObjectScatter;

/// <summary>A chain of cubic curves on the ground: an anchor, two control points, the next anchor and so on.</summary>
/// <remarks>A closed path holds two more control points at its end, for the curve back to its first anchor.</remarks>
public sealed class Path
{
    const int SegmentPoints = 3;

    /// <summary>How far the control points of smooth anchors reach towards the neighbours.</summary>
    const float Smoothness = 0.3f;

    /// <summary>
    /// In metres. It also ends the inner loop of CalculateEvenlySpacedPoints: at a spacing of 0 the
    /// distance travelled could never fall below it.
    /// </summary>
    const float MinSpacing = 0.05f;

    readonly Vector2 _Right, _Up;
    List<Vector2> _Points;

    /// <param name="right">The unit directions of the shape's own axes.</param>
    public Path(Vector2 right, Vector2 up)
    {
        _Right = right;
        _Up = up;
        _Points = [-right, (up - right) / 2, (right - up) / 2, right];
    }

    public int NumPoints => _Points.Count;
    /// <summary>
    /// Whole division ignores the end anchor of an open path: 7 points give 2 segments, and closing
    /// that path makes 9 points and 3 segments.
    /// </summary>
    public int NumSegments => _Points.Count / SegmentPoints;
    public Vector2 this[int index] => _Points[index];
    public IEnumerable<Vector2> Anchors => _Points.Where((_, index) => IsAnchor(index));

    public bool IsClosed
    {
        get;
        set
        {
            if (field == value)
                return;
            // Set before any control point is recomputed, because Exists and
            // AutoSetStartAndEndControls read it to choose between wrapping and stopping at the
            // ends.
            field = value;
            if (value)
            {
                // The new control points mirror the last and the first one through their anchors,
                // so the closing curve leaves and arrives without a kink.
                _Points.AddRange([2 * _Points[^1] - _Points[^2], 2 * _Points[0] - _Points[1]]);
                if (AutoSetControlPoints)
                {
                    AutoSetAnchorControlPoints(0);
                    AutoSetAnchorControlPoints(_Points.Count - SegmentPoints);
                }
            }
            else
            {
                _Points.RemoveRange(_Points.Count - 2, 2);
                if (AutoSetControlPoints)
                    AutoSetStartAndEndControls();
            }
        }
    }

    /// <summary>Whether the control points follow the anchors after every change.</summary>
    public bool AutoSetControlPoints
    {
        get;
        set
        {
            if (field == value)
                return;
            // Switching on overwrites control points that were placed by hand; switching off
            // leaves them where they are.
            field = value;
            if (value)
                AutoSetAllControlPoints();
        }
    }

    public static bool IsAnchor(int index) => index % SegmentPoints == 0;

    /// <summary>Reduces the path to one straight segment along the top of a square.</summary>
    public void ResetSegments(float size)
    {
        // The size is half the square's side: at 1 the line runs from -1 to 1 along the right
        // axis, 1 along the up axis.
        Vector2 start = (_Up - _Right) * size, end = (_Up + _Right) * size;
        _Points = [start, start, end, end];
    }

    /// <param name="zeroTangent">Puts both control points on the new anchor.</param>
    public void AddSegment(Vector2 anchor, bool zeroTangent = false)
    {
        // Takes the last point for the end anchor, which holds only while the path is open.
        var mirrored = 2 * _Points[^1] - _Points[^2];
        _Points.AddRange(zeroTangent ? [anchor, anchor, anchor] : [mirrored, (mirrored + anchor) * 0.25f, anchor]);
        if (AutoSetControlPoints)
            AutoSetAllAffectedControlPoints(_Points.Count - 1);
    }

    [UnusedByGame]
    public void SplitSegment(Vector2 anchor, int segment)
    {
        // The new anchor lands on this index. Splitting segment 0 inserts three points at 2, so
        // the anchor becomes point 3, and the zeros on either side are overwritten below.
        int index = segment * SegmentPoints + SegmentPoints;
        _Points.InsertRange(index - 1, [Vector2.Zero, anchor, Vector2.Zero]);
        if (AutoSetControlPoints)
            AutoSetAllAffectedControlPoints(index);
        else
            AutoSetAnchorControlPoints(index);
    }

    public void DeleteSegment(int anchor)
    {
        // Keeps at least one segment in an open path and two in a closed one; a call beyond that
        // does nothing.
        if (NumSegments <= (IsClosed ? 2 : 1))
            return;
        if (anchor == 0)
        {
            // The next anchor becomes the first, so the control point that led into it moves to
            // the end of the list, where a closed path keeps it.
            if (IsClosed)
                _Points[^1] = _Points[2];
            _Points.RemoveRange(0, SegmentPoints);
        }
        else
            _Points.RemoveRange(anchor == _Points.Count - 1 && !IsClosed ? anchor - 2 : anchor - 1, SegmentPoints);
    }

    public Vector2[] GetPointsInSegment(int segment)
    {
        int first = segment * SegmentPoints;
        // The last segment of a closed path ends at index Count, which wraps to anchor 0.
        return [_Points[first], _Points[first + 1], _Points[first + 2], _Points[LoopIndex(first + SegmentPoints)]];
    }

    [UnusedByGame]
    public void MoveSegment(int segment, Vector2 position) => MovePoint(segment * SegmentPoints, position);

    /// <summary>
    /// Moving an anchor moves its control points too; moving a control point turns the one on the other side of the anchor.
    /// </summary>
    [UnusedByGame]
    public void MovePoint(int index, Vector2 position)
    {
        var way = position - _Points[index];
        // Control points that follow the anchors cannot be moved by hand, so the call is ignored.
        if (AutoSetControlPoints && !IsAnchor(index))
            return;

        _Points[index] = position;
        if (AutoSetControlPoints)
            AutoSetAllAffectedControlPoints(index);
        else if (IsAnchor(index))
        {
            foreach (int control in (ReadOnlySpan<int>)[index + 1, index - 1])
            {
                if (Exists(control))
                    _Points[LoopIndex(control)] += way;
            }
        }
        else
        {
            // Finds the anchor beside the control point and the control point beyond it: index 2
            // has anchor 3 and partner 4, index 4 has anchor 3 and partner 2. The partner turns to
            // the opposite side but keeps its distance from the anchor.
            int side = IsAnchor(index + 1) ? 1 : -1, partner = index + 2 * side;
            if (!Exists(partner))
                return;
            var anchor = _Points[LoopIndex(index + side)];
            float reach = Vector2.Distance(anchor, _Points[LoopIndex(partner)]);
            _Points[LoopIndex(partner)] = anchor + (anchor - position).Normalized() * reach;
        }
    }

    /// <summary>Makes every segment straight.</summary>
    [UnusedByGame]
    public void ZeroTangents()
    {
        for (int i = 0; i < _Points.Count; i++)
            _Points[i] = _Points[i - i % SegmentPoints];
    }

    /// <param name="resolution">How finely the curves are followed; at 0 only the end of each counts.</param>
    public List<Vector2> CalculateEvenlySpacedPoints(float spacing, float resolution)
    {
        spacing = Maths.AtLeast(spacing, MinSpacing);
        var previous = _Points[0];
        float travelled = 0;
        List<Vector2> spaced = [previous];
        for (int segment = 0; segment < NumSegments; segment++)
        {
            if (GetPointsInSegment(segment) is not [var a, var b, var c, var d])
                continue;
            float net = Vector2.Distance(a, b) + Vector2.Distance(b, c) + Vector2.Distance(c, d);
            // The chord plus half the control polygon stands in for the curve's length, with ten
            // steps for each metre at resolution 1. A straight segment of 1 m with its control
            // points on its ends gets (1 + 0.5) * 10 = 15 steps.
            float divisions = MathF.Ceiling((Vector2.Distance(a, d) + net / 2) * resolution * 10);
            float t = 0;
            while (t <= 1)
            {
                t += divisions > 0 ? 1 / divisions : float.PositiveInfinity;
                var point = Bezier.EvaluateCubic(a, b, c, d, t);
                travelled += Vector2.Distance(previous, point);
                while (travelled >= spacing)
                {
                    travelled -= spacing;
                    // Steps back from the sample by the overshoot: at spacing 0.6 and 0.7
                    // travelled, the new point lies 0.1 before the sample. The rest carries over
                    // into the next step and segment, and a remainder at the path's end adds no
                    // point.
                    previous = point + (previous - point).Normalized() * travelled;
                    spaced.Add(previous);
                }

                previous = point;
            }
        }

        return spaced;
    }

    public void AutoSetAllControlPoints()
    {
        for (int anchor = 0; anchor < _Points.Count; anchor += SegmentPoints)
            AutoSetAnchorControlPoints(anchor);
        AutoSetStartAndEndControls();
    }

    public void AutoSetAllAffectedControlPoints(int changed)
    {
        // The changed index must be an anchor's. Its neighbours are included because their control
        // points depend on where it lies.
        for (int anchor = changed - SegmentPoints; anchor <= changed + SegmentPoints; anchor += SegmentPoints)
        {
            if (Exists(anchor))
                AutoSetAnchorControlPoints(LoopIndex(anchor));
        }

        AutoSetStartAndEndControls();
    }

    public void AutoSetAnchorControlPoints(int anchor)
    {
        var place = _Points[anchor];
        // Points towards the previous anchor, along the line that evens out the directions to both
        // neighbours. The reach to the next anchor is negative, so one direction serves both
        // sides: with neighbours 2 m behind and 4 m ahead in a line, the control points lie 0.6
        // behind and 1.2 ahead.
        var direction = Vector2.Zero;
        Span<float> reaches = [0, 0];
        for (int side = 0; side < 2; side++)
        {
            int neighbour = anchor + (side == 0 ? -SegmentPoints : SegmentPoints), sign = side == 0 ? 1 : -1;
            if (!Exists(neighbour))
                continue;
            var offset = _Points[LoopIndex(neighbour)] - place;
            direction += sign * offset.Normalized();
            reaches[side] = sign * offset.Length();
        }

        direction = direction.Normalized();
        for (int side = 0; side < 2; side++)
        {
            int control = anchor - 1 + 2 * side;
            if (Exists(control))
                _Points[LoopIndex(control)] = place + direction * reaches[side] * Smoothness;
        }
    }

    public void AutoSetStartAndEndControls()
    {
        if (IsClosed)
            return;
        // The end anchors of an open path have one neighbour, so their control points go halfway
        // to the segment's other control point. That one must be up to date, which is why this
        // runs last.
        _Points[1] = (_Points[0] + _Points[2]) / 2;
        _Points[^2] = (_Points[^1] + _Points[^3]) / 2;
    }

    /// <summary>Replaces the path by these anchors, joined by straight lines.</summary>
    internal void Rebuild(IReadOnlyList<Vector2> anchors)
    {
        // Expects an open path and at least two anchors. The placeholder's two anchors are deleted
        // once the real ones follow: 13 anchors make 4 + 39 points, less 6, which leaves 37 for 12
        // segments.
        ResetSegments(1);
        foreach (var anchor in anchors)
            AddSegment(anchor, zeroTangent: true);
        DeleteSegment(0);
        DeleteSegment(0);
    }

    bool Exists(int index) => IsClosed || (index >= 0 && index < _Points.Count);

    /// <summary>
    /// C#'s remainder keeps the sign, so the count is added first; this covers indices down to one
    /// round below zero.
    /// </summary>
    int LoopIndex(int index) => (index + _Points.Count) % _Points.Count;
}
