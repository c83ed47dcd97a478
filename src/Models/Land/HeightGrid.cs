namespace Zeph.Models.Land;

/// <summary>The heights of one island on a square grid around its middle.</summary>
public sealed class HeightGrid
{
    readonly float[] _Heights;

    /// <param name="cellsInGroup">The number of cells along a side becomes a multiple of this.</param>
    public HeightGrid(Terrain terrain, Island island, float cell, int cellsInGroup = 1)
    {
        Cell = cell;
        Cells = Maths.CeilToInt(2 * Terrain.Reach(island) / cell / cellsInGroup) * cellsInGroup;
        _Heights = new float[(Cells + 1) * (Cells + 1)];
        for (int i = 0; i < _Heights.Length; i++)
            _Heights[i] = terrain.HeightOf(island, island.Place + Offset(i % (Cells + 1), i / (Cells + 1)));
    }

    public float Cell { get; }
    public int Cells { get; }

    /// <summary>Outside the grid, the height of its edge.</summary>
    public float this[int x, int z] => _Heights[Math.Clamp(z, 0, Cells) * (Cells + 1) + Math.Clamp(x, 0, Cells)];

    /// <summary>The place of a grid point, from the island's middle.</summary>
    public Vector2 Offset(int x, int z) => new Vector2(x - Cells / 2f, z - Cells / 2f) * Cell;

    /// <summary>
    /// Lowers each point that is higher than all its neighbours. Otherwise a sharp ridge that runs askew to the grid would be a row of
    /// teeth.
    /// </summary>
    public void WearDownTeeth()
    {
        const float MaxTipSlope = 0.3f;
        var worn = new float[_Heights.Length];
        for (int i = 0; i < worn.Length; i++)
            worn[i] = MathF.Min(_Heights[i], HighestAround(i % (Cells + 1), i / (Cells + 1)) + MaxTipSlope * Cell);
        worn.CopyTo(_Heights, 0);
    }

    public float HeightAt(Vector2 offset)
    {
        var at = offset / Cell + new Vector2(Cells / 2f);
        int x = Maths.FloorToInt(at.X), z = Maths.FloorToInt(at.Y);
        return float.Lerp(float.Lerp(this[x, z], this[x + 1, z], at.X - x), float.Lerp(this[x, z + 1], this[x + 1, z + 1], at.X - x),
            at.Y - z);
    }

    /// <summary>Metres of rise for each metre.</summary>
    public float SlopeAt(Vector2 offset) => Uphill(offset).Length();

    public Vector3 NormalAt(Vector2 offset) => Vector3.Normalize((-Uphill(offset)).AtHeight(1));

    public (float Low, float High) Range(int x, int z, int cells)
    {
        float low = float.MaxValue, high = float.MinValue;
        for (int row = z; row <= z + cells; row++)
        {
            for (int column = x; column <= x + cells; column++)
            {
                low = MathF.Min(low, this[column, row]);
                high = MathF.Max(high, this[column, row]);
            }
        }

        return (low, high);
    }

    Vector2 Uphill(Vector2 offset) => new Vector2(
        HeightAt(offset + Vector2.UnitX * Cell / 2) - HeightAt(offset - Vector2.UnitX * Cell / 2),
        HeightAt(offset + Vector2.UnitY * Cell / 2) - HeightAt(offset - Vector2.UnitY * Cell / 2)) / Cell;

    float HighestAround(int x, int z)
    {
        float highest = MathF.Max(this[x - 1, z], this[x + 1, z]);
        for (int column = x - 1; column <= x + 1; column++)
            highest = MathF.Max(highest, MathF.Max(this[column, z - 1], this[column, z + 1]));
        return highest;
    }
}
