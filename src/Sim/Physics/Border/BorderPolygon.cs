using System.Runtime.InteropServices;

namespace Zeph.Physics.Border;

/// <summary>The polygon that bounds the map, in x and z; its corners may run either way round.</summary>
readonly ref struct BorderPolygon(World world)
{
    readonly ReadOnlySpan<Vector2> _Corners =
        MemoryMarshal.Cast<MapBoundsElement, Vector2>(world.Buffer<MapBoundsElement>(world.First<MapBoundsData>()).Span);

    public int EdgeCount => _Corners.Length;

    /// <summary>Fewer than three corners enclose nothing, and hold no ship.</summary>
    public bool IsClosed => _Corners.Length >= 3;

    public bool Contains(Vector2 point) => Vectors.IsInPolygon(point, _Corners);

    /// <summary>The shortest vector from a point to the border.</summary>
    public Vector2 WayFrom(Vector2 point)
    {
        var shortest = WayFrom(point, 0);
        for (int edge = 1; edge < EdgeCount; edge++)
        {
            var way = WayFrom(point, edge);
            if (way.LengthSquared() < shortest.LengthSquared())
                shortest = way;
        }

        return shortest;
    }

    /// <summary>The shortest vector from a point to one edge.</summary>
    public Vector2 WayFrom(Vector2 point, int edge)
    {
        var (from, to) = Edge(edge);
        float along = Maths.Clamp01(Vector2.Dot(point - from, to - from) / Vector2.DistanceSquared(from, to));
        return from + (to - from) * along - point;
    }

    (Vector2 From, Vector2 To) Edge(int index) => (_Corners[index], _Corners[(index + 1) % EdgeCount]);
}
