namespace Zeph.Models.Land;

/// <summary>The outlines of a map's islands, as exact as a chart needs them.</summary>
public static class Coastlines
{
    const int Bearings = 48, Halvings = 6;

    /// <summary>For each island, the points at which the land ends as seen from its middle.</summary>
    public static List<Vector2[]> Of(MapLayout map) =>
        [.. map.Islands.Select(island => Enumerable.Range(0, Bearings).Select(index => Shore(map.Terrain, island, index)).ToArray())];

    static Vector2 Shore(Terrain terrain, Island island, int bearing)
    {
        var (sin, cos) = MathF.SinCos(MathF.Tau * bearing / Bearings);
        var (land, sea) = (island.Place, island.Place + new Vector2(sin, cos) * Terrain.Reach(island));
        for (int i = 0; i < Halvings; i++)
        {
            var between = (land + sea) / 2;
            (land, sea) = terrain.HeightOf(island, between) > 0 ? (between, sea) : (land, between);
        }

        return (land + sea) / 2;
    }
}
