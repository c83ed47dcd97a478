using Vantor.Drawing;

namespace Zeph.Models.Land;

/// <summary>Everything that is drawn of one island, around its middle. It can be created on any thread.</summary>
public sealed class IslandModel
{
    const float MinCell = 0.7f, CellsInRadius = 85;

    /// <param name="density">1 for the finest ground and all plants; at 0.5 about a third of the triangles are left.</param>
    public IslandModel(Terrain terrain, Island island, float density = 1)
    {
        float cell = MathF.Max(MinCell, island.Radius / CellsInRadius) / MathF.Pow(density, 0.7f);
        Heights = new HeightGrid(terrain, island, cell, IslandGround.Group);
        Heights.WearDownTeeth();
        var corners = IslandGround.Corners(terrain, island, Heights);
        int[] near = IslandGround.Triangles(Heights, 1, -terrain.Map.Depth), far = IslandGround.Triangles(Heights, 2, -terrain.Map.Depth);
        foreach (var arch in terrain.Map.Arches.Where(arch => terrain.IslandAt(arch.Place) == island))
        {
            var rock = arch.Build(island.Place);
            int[] triangles = [.. rock.Main.Select(index => index + corners.Length)];
            corners = [.. corners, .. rock.Corners];
            near = [.. near, .. triangles];
            far = [.. far, .. triangles];
        }

        Ground = Model.MeshOf(corners, near, []);
        FarGround = Model.MeshOf(corners, far, []);
        GroundPatches = MeshPatch.Divide(Ground);
        float share = MathF.Pow(density, 1.5f) * PlantShare(terrain.Map, island);
        Plants = new Model(new EnvironmentGenerator(terrain, island, Heights).Generate(share));
        PlantPatches = MeshPatch.Divide(Plants.Near);
        Ice = terrain.Map.IceEdge?.Bake(terrain, island);
    }

    public HeightGrid Heights { get; }
    public Mesh Ground { get; }
    public IReadOnlyList<MeshPatch> GroundPatches { get; }
    public Mesh FarGround { get; }
    public Model Plants { get; }
    public IReadOnlyList<MeshPatch> PlantPatches { get; }

    /// <summary>The ice along its shores, near and far; null in open water.</summary>
    public (Mesh Near, Mesh Far)? Ice { get; }

    /// <summary>
    /// The share of its plants that an island needs. No ship comes near an island beyond the border, and on a distant coast woods are just
    /// a colour.
    /// </summary>
    static float PlantShare(MapLayout map, Island island)
    {
        const float FarCoast = 200;
        float beyondBorder = MathF.Max(MathF.Abs(island.Place.X), MathF.Abs(island.Place.Y)) - map.Size / 2;
        if (beyondBorder <= 0)
            return 1;
        return beyondBorder < FarCoast ? 0.45f : 0;
    }
}
