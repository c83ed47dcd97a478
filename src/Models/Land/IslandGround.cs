namespace Zeph.Models.Land;

/// <summary>The triangles of an island's ground, for drawing and for collisions.</summary>
static class IslandGround
{
    /// <summary>The grid is meshed in squares of this many cells, each as finely as necessary.</summary>
    public const int Group = 4;

    const float HiddenDepth = -2.5f, CollisionCell = 3.5f, MaxCut = 1.6f, Roughness = 0.4f;

    /// <summary>In metres. Islands with a smaller radius get shallower gullies, which would otherwise meet and leave splinters.</summary>
    const float SturdyRadius = 16;

    public static Corner[] Corners(Terrain terrain, Island island, HeightGrid grid)
    {
        int side = grid.Cells + 1;
        var corners = new Corner[side * side];
        var cuts = new float[side * side];
        for (int i = 0; i < corners.Length; i++)
        {
            int x = i % side, z = i / side;
            float height = grid[x, z], around = (grid[x - 2, z] + grid[x + 2, z] + grid[x, z - 2] + grid[x, z + 2]) / 4;
            var normal = Vector3.Normalize(new Vector3(grid[x - 1, z] - grid[x + 1, z], 2 * grid.Cell, grid[x, z - 1] - grid[x, z + 1]));
            cuts[i] = Cut(island, grid, grid.Offset(x, z).AtHeight(height), normal);
            float openness = Math.Clamp(0.92f - (around - height) / grid.Cell * 0.55f - 0.4f * cuts[i], 0.3f, 1);
            var shading = new Vector3(openness, terrain.ForestAt(island, island.Place + grid.Offset(x, z), height), 0);
            var place = grid.Offset(x, z).AtHeight(height) - normal * MaxCut * cuts[i];
            corners[i] = new Corner(place, normal, new Finish(shading));
        }

        Stitch(corners, grid);
        for (int i = side; i < corners.Length - side; i++)
        {
            if (cuts[i - 1] + cuts[i + 1] + cuts[i - side] + cuts[i + side] == 0)
                continue;
            var east = corners[i + 1].Position - corners[i - 1].Position;
            var north = corners[i + side].Position - corners[i - side].Position;
            corners[i] = corners[i] with { Normal = Vector3.Cross(north, east).Normalized() };
        }

        return corners;
    }

    /// <summary>Where a point of the grid's ground is drawn, after erosion.</summary>
    public static Vector3 Eroded(Island island, HeightGrid grid, Vector3 offset) =>
        offset - grid.NormalAt(offset.XZ()) * MaxCut * Cut(island, grid, offset, grid.NormalAt(offset.XZ()));

    /// <summary>
    /// From 0 to 1, how deep rain and frost have cut into a wall, and the swell into a reef: gullies between buttresses, and ledges. Ships
    /// and shots hit the uncut ground, slightly in front of the visible one.
    /// </summary>
    static float Cut(Island island, HeightGrid grid, Vector3 offset, Vector3 normal)
    {
        float wall = Maths.SmoothStep(0.72f, 0.5f, normal.Y) * Maths.SmoothStep(0.5f, 2, offset.Y);
        float reef = Maths.SmoothStep(-0.6f, -1.4f, offset.Y);
        if (wall + reef <= 0)
            return 0;

        // Thin ridges would be cut through.
        float behind = grid.HeightAt(offset.XZ() - normal.XZ().Normalized() * 2 * MaxCut) - offset.Y;
        var place = island.Place + offset.XZ();
        float gully = 1 - MathF.Abs(Relief.SignedNoise(place * 0.13f, 2, 91)) * 5;
        float block = Relief.SignedNoise(place * 0.34f + new Vector2(offset.Y * 0.22f, offset.Y * -0.17f), 2, 92);
        float sturdy = Maths.SmoothStep(0, 3, behind) * MathF.Min(1, island.Radius / SturdyRadius);
        float cut = (wall * sturdy + reef) * Maths.Clamp01(0.3f + 0.6f * Maths.AtLeast(gully, 0) + 1.1f * block);

        // In a narrow gorge the point could come out of the opposite wall.
        var seen = offset - normal * MaxCut * cut;
        return seen.Y > grid.HeightAt(seen.XZ()) + Roughness ? 0 : cut;
    }

    /// <param name="step">Cells per square of the mesh on land; under water it is always a whole group.</param>
    public static int[] Triangles(HeightGrid grid, int step, float seaBed)
    {
        List<int> indices = [];
        for (int z = 0; z < grid.Cells; z += Group)
        {
            for (int x = 0; x < grid.Cells; x += Group)
            {
                float high = grid.Range(x, z, Group).High;
                int size = high < HiddenDepth ? Group : step, squares = high > seaBed ? Group / size : 0;
                for (int i = 0; i < squares * squares; i++)
                    AddSquare(indices, grid, x + i % squares * size, z + i / squares * size, size);
            }
        }

        return [.. indices];
    }

    /// <summary>
    /// A coarse mesh of two steep banks, so that a hull is stopped and does not slide up the beach: one in the shallows, and one further
    /// out, below every keel and every torpedo that falls into the water, where a dived submarine meets the slope.
    /// </summary>
    public static (Vector3[] Positions, int[] Indices) Collision(Terrain terrain, Island island)
    {
        const float ShoreEdge = -0.7f, ShoreTop = 0.5f, DeepEdge = -13, DeepTop = -3.2f;
        var grid = new HeightGrid(terrain, island, MathF.Max(CollisionCell, island.Radius / 30));
        var shore = Bank(grid, ShoreEdge, foot: -12, height => MathF.Max(height, ShoreTop));
        var deep = Bank(grid, DeepEdge, foot: -terrain.Map.Depth, _ => DeepTop);

        List<int> indices = [], deepIndices = [];
        for (int i = 0; i < grid.Cells * grid.Cells; i++)
        {
            int x = i % grid.Cells, z = i / grid.Cells;
            var (low, high) = grid.Range(x, z, 1);
            if (high > ShoreEdge)
                AddSquare(indices, grid, x, z, 1);
            if (high > DeepEdge && low <= ShoreEdge)
                AddSquare(deepIndices, grid, x, z, 1);
        }

        return ([.. shore, .. deep], [.. indices, .. deepIndices.Select(index => index + shore.Length)]);
    }

    /// <summary>
    /// The grid's points, with those above <paramref name="edge"/> raised and the others lowered to <paramref name="foot"/>.
    /// </summary>
    static Vector3[] Bank(HeightGrid grid, float edge, float foot, Func<float, float> raised)
    {
        int side = grid.Cells + 1;
        var positions = new Vector3[side * side];
        for (int i = 0; i < positions.Length; i++)
        {
            int x = i % side, z = i / side;
            float height = grid[x, z];
            var downhill = new Vector2(grid[x - 1, z] - grid[x + 1, z], grid[x, z - 1] - grid[x, z + 1]) / (2 * grid.Cell);

            // Points near the bank's edge move towards it, or the bank would be as jagged as the grid.
            float toEdge = (height - edge) / MathF.Max(downhill.Length(), 0.01f);
            var shift = MathF.Abs(toEdge) < grid.Cell ? downhill.Normalized() * toEdge * 0.45f : Vector2.Zero;
            positions[i] = (grid.Offset(x, z) + shift).AtHeight(height > edge ? raised(height) : MathF.Min(height, foot));
        }

        return positions;
    }

    /// <summary>
    /// Moves points next to a square that is meshed as a whole onto its straight edge; otherwise submarines would see a crack.
    /// </summary>
    static void Stitch(Corner[] corners, HeightGrid grid)
    {
        int side = grid.Cells + 1;
        for (int i = 0; i < corners.Length; i++)
        {
            int x = i % side, z = i / side, intoX = x % Group, intoZ = z % Group, left = x - intoX, near = z - intoZ;
            if (intoX > 0 && intoZ == 0 && (IsWhole(left, z) || IsWhole(left, z - Group)))
                LayBetween(i, i - intoX, i - intoX + Group, (float)intoX / Group);
            if (intoZ > 0 && intoX == 0 && (IsWhole(x, near) || IsWhole(x - Group, near)))
                LayBetween(i, i - intoZ * side, i + (Group - intoZ) * side, (float)intoZ / Group);
        }

        bool IsWhole(int squareX, int squareZ) => grid.Range(squareX, squareZ, Group).High < HiddenDepth;

        void LayBetween(int point, int from, int to, float share) =>
            corners[point] = corners[point] with { Position = Vector3.Lerp(corners[from].Position, corners[to].Position, share) };
    }

    /// <summary>Splits a square along the more level diagonal, so that ridges and gullies stay continuous.</summary>
    static void AddSquare(List<int> indices, HeightGrid grid, int x, int z, int size)
    {
        int a = z * (grid.Cells + 1) + x, b = a + size, d = a + size * (grid.Cells + 1), c = d + size;
        if (MathF.Abs(grid[x, z] - grid[x + size, z + size]) < MathF.Abs(grid[x + size, z] - grid[x, z + size]))
            indices.AddRange([a, d, c, a, c, b]);
        else
            indices.AddRange([a, d, b, b, d, c]);
    }
}
