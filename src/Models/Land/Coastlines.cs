namespace Zeph.Models.Land;

/// <summary>The outlines of a map's islands, as exact as a chart needs.</summary>
public static class Coastlines
{
    const int Bearings = 48, Halvings = 6;

    /// <summary>In the order in which an outline passes them.</summary>
    static readonly Vector2[] _Rectangle = [new(1, 1), new(1, -1), new(-1, -1), new(-1, 1)];

    /// <summary>For each island, the points where the land ends, seen from its middle.</summary>
    /// <param name="height">Below zero, the depth contour to follow instead of the beach.</param>
    public static List<Vector2[]> Of(MapLayout map, float height = 0) =>
        [.. map.Islands.Select(island => Of(map.Terrain, island, height))];

    public static Vector2[] Of(Terrain terrain, Island island, float height) =>
        [.. Enumerable.Range(0, Bearings).Select(index => Shore(terrain, island, index, height))];

    /// <summary>For each harbour, the corners of a rectangle round its bay and breakwaters.</summary>
    public static IEnumerable<Vector2[]> OfHarbours(MapLayout map)
    {
        var reach = Walls().SelectMany(corners => corners).Aggregate(Vector2.Max);
        Vector2[] rectangle = [reach, reach with { X = -reach.X }, new(-reach.X, 0), new(reach.X, 0)];
        return map.Harbours.Select(harbour => Array.ConvertAll(rectangle, corner => harbour.Quay.Moved(corner).Place));
    }

    /// <summary>For each harbour, the corners of the quay and of each part of the breakwaters.</summary>
    public static IEnumerable<Vector2[]> OfWalls(MapLayout map) => map.Harbours.SelectMany(
        harbour => Walls().Select(corners => Array.ConvertAll(corners, corner => harbour.Quay.Moved(corner).Place)));

    /// <summary>The corners of the quay and of each part of the breakwaters, in the harbour's own space.</summary>
    static IEnumerable<Vector2[]> Walls() => HarbourWorks.Walls()
        .Select(wall => Array.ConvertAll(_Rectangle, corner => wall.Middle.Moved(corner * wall.Size / 2).Place));

    static Vector2 Shore(Terrain terrain, Island island, int bearing, float height)
    {
        var (sin, cos) = MathF.SinCos(MathF.Tau * bearing / Bearings);
        var land = island.Place;
        var sea = island.Place + new Vector2(sin, cos) * Terrain.Reach(island);
        for (int i = 0; i < Halvings; i++)
        {
            var between = (land + sea) / 2;
            (land, sea) = terrain.HeightOf(island, between) > height ? (between, sea) : (land, between);
        }

        return (land + sea) / 2;
    }
}
