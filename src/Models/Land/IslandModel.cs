using Vantor.Drawing;

namespace Zeph.Models.Land;

/// <summary>All that is drawn of one island, around its middle. Any thread may make one.</summary>
public sealed class IslandModel
{
    const float FinestCell = 0.7f, CellsInRadius = 85;

    /// <param name="density">1 for the finest ground and all plants; at 0.5 about a third of the triangles are left.</param>
    public IslandModel(Terrain terrain, Island island, float density = 1)
    {
        float cell = MathF.Max(FinestCell, island.Radius / CellsInRadius) / MathF.Pow(density, 0.7f);
        Heights = new HeightGrid(terrain, island, cell, IslandGround.Group);
        var corners = IslandGround.Corners(terrain, island, Heights);
        Ground = Model.MeshOf(corners, IslandGround.Triangles(Heights, 1, -terrain.Map.Depth), []);
        FarGround = Model.MeshOf(corners, IslandGround.Triangles(Heights, 2, -terrain.Map.Depth), []);
        Plants = new Model(new Vegetation(terrain, island, Heights).Build(MathF.Pow(density, 1.5f)));
    }

    public HeightGrid Heights { get; }
    public Mesh Ground { get; }
    public Mesh FarGround { get; }
    public Model Plants { get; }
}
