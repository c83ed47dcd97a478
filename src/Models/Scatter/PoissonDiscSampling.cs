/*
 * Fills a rectangle with random points by growing outwards from its middle. Sample draws
 * candidates around points already found, and IsValid checks each against the grid, so only nearby
 * cells are searched. The point list, the grid and the grid points are filled together and must
 * stay in step, because a cell refers to its point by position in the list.
 */
namespace ObjectScatter;

/// <summary>Random points that keep a distance from each other.</summary>
public static class PoissonDiscSampling
{
    /// <summary>
    /// A cell's side is the radius divided by the root of 2, so a point closer than the radius is
    /// at most two cells away.
    /// </summary>
    const int CellsAround = 2;

    /// <summary>The points, and for each cell of the grid the number of its point, counted from 1, or 0.</summary>
    public sealed record PointsSamplingData(int[,] Grid, List<Vector2> Points, List<PointSamplingGridPoint> GridPointsData);

    public readonly record struct PointSamplingGridPoint(Vector2 Point, (int X, int Y) Index);

    public static PointsSamplingData GeneratePoints(float radius, Vector2 region, int tries, ref SeededRandom random) =>
        Sample(radius, region, [], tries, ref random);

    /// <summary>Samples again, and leaves the cells of earlier points empty.</summary>
    [UnusedByGame]
    public static List<Vector2> RegeneratePoints(
        float radius, Vector2 region, IReadOnlyList<PointSamplingGridPoint> avoided, int tries, ref SeededRandom random) =>
        Sample(radius, region, [.. avoided.Select(point => point.Index)], tries, ref random).Points;

    public static bool IsValid(Vector2 candidate, Vector2 region, float cell, float radius, IReadOnlyList<Vector2> points, int[,] grid)
    {
        // The negated form also refuses NaN coordinates. The far edges are excluded, so that a
        // cell's index stays inside the grid.
        if (!(candidate.X >= 0 && candidate.X < region.X && candidate.Y >= 0 && candidate.Y < region.Y))
            return false;
        var (column, row) = CellOf(candidate, cell);
        for (int x = Math.Max(0, column - CellsAround); x <= Math.Min(column + CellsAround, grid.GetLength(0) - 1); x++)
        {
            for (int y = Math.Max(0, row - CellsAround); y <= Math.Min(row + CellsAround, grid.GetLength(1) - 1); y++)
            {
                if (grid[x, y] > 0 && Vector2.DistanceSquared(candidate, points[grid[x, y] - 1]) < radius * radius)
                    return false;
            }
        }

        return true;
    }

    /// <summary>
    /// Avoided cells are indices, so they match the earlier places only if the radius is the same
    /// as in the run they came from.
    /// </summary>
    static PointsSamplingData Sample(float radius, Vector2 region, HashSet<(int, int)> avoided, int tries, ref SeededRandom random)
    {
        // The cell's diagonal equals the radius, so two valid points cannot share a cell and one
        // number per cell is enough.
        float cell = radius / MathF.Sqrt(2);
        var data = new PointsSamplingData(new int[Maths.CeilToInt(region.X / cell), Maths.CeilToInt(region.Y / cell)], [], []);
        // The middle only starts the search and is not itself a point of the result.
        List<Vector2> spawns = [region / 2];
        while (spawns.Count > 0)
        {
            int spawn = random.Range(0, spawns.Count);
            if (Neighbour(spawns[spawn], ref random) is { } found)
                spawns.Add(found);
            else
                spawns.RemoveAt(spawn);
        }

        return data;

        Vector2? Neighbour(Vector2 spawn, ref SeededRandom random)
        {
            for (int i = 0; i < tries; i++)
            {
                var candidate = spawn + random.OnUnitCircle() * random.Range(radius, 2 * radius);
                if (!IsValid(candidate, region, cell, radius, data.Points, data.Grid) || avoided.Contains(CellOf(candidate, cell)))
                    continue;
                var index = CellOf(candidate, cell);
                data.Points.Add(candidate);
                data.GridPointsData.Add(new PointSamplingGridPoint(candidate, index));
                data.Grid[index.X, index.Y] = data.Points.Count;
                return candidate;
            }

            return null;
        }
    }

    static (int X, int Y) CellOf(Vector2 point, float cell) => ((int)(point.X / cell), (int)(point.Y / cell));
}
