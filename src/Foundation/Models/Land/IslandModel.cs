using Vantor.Drawing;

namespace Zeph.Models.Land;

/// <summary>All that is drawn of one island, around its middle. Any thread may make one.</summary>
public sealed class IslandModel
{
    const float FinestCell = 0.7f, CellsInRadius = 85;

    public IslandModel(Terrain terrain, Island island)
    {
        Heights = new HeightGrid(terrain, island, MathF.Max(FinestCell, island.Radius / CellsInRadius), IslandGround.Group);
        var corners = IslandGround.Corners(terrain, island, Heights);
        Ground = Model.MeshOf(corners, IslandGround.Triangles(Heights, 1, -terrain.Map.Depth), []);
        FarGround = Model.MeshOf(corners, IslandGround.Triangles(Heights, 2, -terrain.Map.Depth), []);
        Plants = new Model(new Vegetation(terrain, island, Heights).Build());
    }

    public HeightGrid Heights { get; }
    public Mesh Ground { get; }
    public Mesh FarGround { get; }
    public Model Plants { get; }
}
