using NetTopologySuite.Geometries;
using NetTopologySuite.Operation.Union;
using NetTopologySuite.Simplify;

namespace Vantor.Navigation;

/// <summary>
/// The part of the plane y = 0 on which units may move: one connected sheet with holes. Its paths are the shortest there are, so a unit
/// that plans again on its way gets the rest of the same path. Only one thread at a time may query it; queries allocate nothing.
/// </summary>
public sealed class NavigationMesh
{
    /// <summary>Metres by which a widened outline may be simplified.</summary>
    const double Tolerance = 1.5;

    const int CornersOfAQuarterCircle = 3;

    readonly Boundary[] _Boundaries;
    readonly VisibilityGraph _Corners;

    NavigationMesh(Boundary[] boundaries)
    {
        _Boundaries = boundaries;
        _Corners = new VisibilityGraph([.. boundaries.SelectMany(boundary => boundary.JuttingCorners())], IsClear);
    }

    /// <summary>The outer boundary first, then those of the holes, as x and z.</summary>
    public IEnumerable<IReadOnlyList<Vector2>> Boundaries => _Boundaries.Select(boundary => boundary.Points);

    /// <summary>Removes the widened obstacles from an area and keeps the largest connected part. Can run on any thread.</summary>
    /// <param name="clearance">Metres that paths keep from the obstacles, which may overlap.</param>
    /// <param name="minWidth">Metres below which a gap or a nook between obstacles counts as closed.</param>
    public static NavigationMesh Bake(Vector2[] area, IEnumerable<Vector2[]> obstacles, float clearance, float minWidth = 0)
    {
        List<Geometry> widened =
            [.. obstacles.Select(obstacle => PolygonOf(obstacle).Buffer(clearance + minWidth / 2, CornersOfAQuarterCircle))];
        var free = widened.Count == 0
            ? PolygonOf(area)
            : PolygonOf(area).Difference(UnaryUnionOp.Union(widened).Buffer(-minWidth / 2, CornersOfAQuarterCircle));
        var sheets = TopologyPreservingSimplifier.Simplify(free, Tolerance);
        if (sheets.IsEmpty)
            throw new PlainException("The obstacles leave no room for a navigation mesh.");

        var largest = (Polygon)Enumerable.Range(0, sheets.NumGeometries).Select(sheets.GetGeometryN).MaxBy(sheet => sheet.Area)!;
        return new NavigationMesh(
        [
            BoundaryOf(largest.Shell, anticlockwise: true),
            .. largest.Holes.Select(hole => BoundaryOf(hole, anticlockwise: false)),
        ]);
    }

    public bool Contains(Vector3 point) => Excluding(point.XZ()) is null;

    /// <summary>The nearest point of the mesh, if there is one within this distance on the plane.</summary>
    public bool Sample(Vector3 point, float maxDistance, out Vector3 nearest)
    {
        var place = Excluding(point.XZ())?.NearestBeside(point.XZ()) ?? point.XZ();
        nearest = place.AtHeight(0);
        return Vector2.Distance(place, point.XZ()) <= maxDistance;
    }

    /// <summary>Fills the list with the corners of the path between two points of the mesh, those two included.</summary>
    /// <returns>False, with the list empty, when either is off the mesh.</returns>
    public bool CalculatePath(Vector3 from, Vector3 to, List<Vector3> corners)
    {
        corners.Clear();
        if (!Contains(from) || !Contains(to))
            return false;
        if (!IsClear(from.XZ(), to.XZ()) && !_Corners.FindWay(from.XZ(), to.XZ(), corners))
            return false;
        corners.Insert(0, from.WithY(0));
        corners.Add(to.WithY(0));
        return true;
    }

    /// <summary>The boundary on whose wrong side a place lies.</summary>
    Boundary? Excluding(Vector2 place)
    {
        for (int i = 0; i < _Boundaries.Length; i++)
        {
            if (_Boundaries[i].Encloses(place) != (i == 0))
                return _Boundaries[i];
        }

        return null;
    }

    bool IsClear(Vector2 from, Vector2 to)
    {
        foreach (var boundary in _Boundaries)
        {
            if (boundary.IsCrossed(from, to))
                return false;
        }

        return true;
    }

    static Polygon PolygonOf(Vector2[] points) =>
        new(new LinearRing([.. points.Append(points[0]).Select(point => new Coordinate(point.X, point.Y))]));

    static Boundary BoundaryOf(LinearRing ring, bool anticlockwise)
    {
        var points = ring.Coordinates.SkipLast(1).Select(point => new Vector2((float)point.X, (float)point.Y));
        return new Boundary([.. ring.IsCCW == anticlockwise ? points : points.Reverse()]);
    }
}
