using ObjectScatter;

namespace Zeph.Models.Land;

/// <summary>The kinds of places to which a layer of plants or stones can be restricted.</summary>
public enum GroundMask { Woods, Meadow, Beach, RockyShore, Scree, Ledges, Shallows, SeaBed }

/// <summary>What grows or lies all over a map, in one kind of place.</summary>
public sealed record EnvironmentGeneratorLayer(GroundMask LayerMask, float Density, IReadOnlyList<EnvironmentGeneratorItem> Items)
{
    public string Name { get; init; } = "";
    public bool Enabled { get; init; } = true;

    /// <summary>The limit for one island; if more would fit, all are spaced further apart.</summary>
    public int MaxObjects { get; init; } = 2000;

    /// <summary>How far things stray from their rows, as a share of the spacing.</summary>
    public float PositionDistortion { get; init; } = 1;

    /// <summary>The share by which things may be larger or smaller.</summary>
    public float ScaleDistortion { get; init; }
}

public sealed record EnvironmentGeneratorItem(Prop SceneObject, float Probability = 1, float Scale = 1, bool AllignWithNormal = false);

/// <summary>Covers an island with the layers of its map and with the map's scatterings.</summary>
sealed class EnvironmentGenerator(Terrain terrain, Island island, HeightGrid grid)
{
    /// <summary>The steepest slope on which a stone stays in place, in metres of rise for each metre.</summary>
    const float MaxRestSlope = 0.9f;

    /// <summary>The height below which no submarine is near enough to see plants.</summary>
    const float DeepestDive = -16;

    readonly MeshBuilder _Mesh = new();
    SeededRandom _Random = new(island.Seed);

    /// <summary>A large island has larger trees instead of more.</summary>
    float TreeSize => Math.Clamp(island.Radius / 85, 1, 1.6f);

    /// <param name="share">1 for everything.</param>
    public Geometry Generate(float share)
    {
        foreach (var layer in terrain.Map.Layers.Where(layer => layer.Enabled))
            Grow(layer, share);
        foreach (var scatter in terrain.Map.Scatters.Where(scatter => scatter.Prefabs.Any(prop => !prop.IsManMade())))
        {
            if (terrain.IslandAt(scatter.Path.Place) == island)
                Scatter(scatter);
        }

        return _Mesh.Build();
    }

    void Grow(EnvironmentGeneratorLayer layer, float share)
    {
        float reach = Terrain.Reach(island), spacing = 1 / MathF.Sqrt(layer.Density * share);
        int side = Maths.CeilToInt(2 * reach / spacing);
        List<Vector3> places = [];
        for (int i = 0; i < side * side; i++)
        {
            var astray = new Vector2(_Random.NextFloat(), _Random.NextFloat()) * layer.PositionDistortion;
            var offset = (new Vector2(i % side, i / side) + astray) * spacing - new Vector2(reach);
            float height = grid.HeightAt(offset);
            if (height > -terrain.Map.Depth && _Random.Chance(ChanceAt(layer.LayerMask, offset, height)))
                places.Add(offset.AtHeight(height));
        }

        float kept = layer.MaxObjects * share / Math.Max(1, places.Count), chances = layer.Items.Sum(item => item.Probability);
        foreach (var place in places)
        {
            if (!_Random.Chance(kept))
                continue;
            var item = ItemAt(_Random.Range(0, chances), layer.Items);
            float size = item.Scale * (1 + layer.ScaleDistortion * _Random.Range(-1f, 1f))
                * (layer.LayerMask == GroundMask.Woods ? TreeSize * Growth(place) : 1) * SizeAt(island.Place + place.XZ());
            var upright = item.AllignWithNormal ? Rotations.FromTo(Vectors.Up, grid.NormalAt(place.XZ())) : Quaternion.Identity;
            Put(item.SceneObject, Rotations.Matrix(IslandGround.Eroded(island, grid, place), upright, new Vector3(size)));
        }
    }

    /// <summary>Picks an item by its probability.</summary>
    /// <param name="drawn">A random number between 0 and the sum of all probabilities.</param>
    static EnvironmentGeneratorItem ItemAt(float drawn, IReadOnlyList<EnvironmentGeneratorItem> items)
    {
        foreach (var item in items)
        {
            drawn -= item.Probability;
            if (drawn <= 0)
                return item;
        }

        return items[^1];
    }

    void Scatter(ScatterSetup setup)
    {
        var scatter = new ObjectScatter.ObjectScatter(setup, terrain.Cast);
        scatter.Refresh();
        foreach (var point in scatter.Instances.Where(point => point.Prefab?.IsManMade() == false))
            Put(point.Prefab!.Value, Rotations.Matrix(point.WorldPosition - island.Place.AtHeight(0), point.Rotation, point.Scale));
    }

    void Put(Prop prop, Matrix4x4 frame)
    {
        using var standing = _Mesh.In(frame);
        Plants.Build(prop, _Mesh, ref _Random, terrain.Map.Ground.Rock);
    }

    /// <summary>Trees are small at a wood's edge, in the wind of the beach and on steep ground, and tall in its middle.</summary>
    float Growth(Vector3 place)
    {
        float sheltered = terrain.ForestAt(island, island.Place + place.XZ(), place.Y) * Maths.Clamp01(0.4f + place.Y * 0.2f);
        return Maths.Lerp(0.6f, 1.3f, sheltered * Maths.Clamp01(1.3f - grid.SlopeAt(place.XZ())));
    }

    /// <summary>Around a landing zone everything large has been cleared for its camp.</summary>
    float SizeAt(Vector2 place)
    {
        const float MinSize = 0.6f, Cleared = 14;
        float away = Cleared;
        foreach (var zone in terrain.Map.LandingZones)
            away = MathF.Min(away, zone.DistanceTo(place));
        return Maths.Lerp(MinSize, 1, away / Cleared);
    }

    /// <summary>The chance that a place of the island belongs to a mask.</summary>
    float ChanceAt(GroundMask mask, Vector2 offset, float height)
    {
        bool isPossible = mask switch
        {
            GroundMask.Woods or GroundMask.Meadow => height > 0.65f,
            GroundMask.Beach => height is > 0.3f and < 0.7f,
            GroundMask.RockyShore => height is > -0.2f and < 0.55f && Noise.Perlin(offset.X * 0.16f, offset.Y * 0.16f, island.Seed) > 0.6f,
            GroundMask.Scree => height is > -0.3f and < 4,
            GroundMask.Ledges => height > 1.5f,
            GroundMask.Shallows => height is > -2.4f and < -1.2f,
            _ => height is < -3 and > DeepestDive,
        };
        var place = island.Place + offset;
        if (!isPossible || (height > -0.2f && terrain.IsCleared(place)))
            return 0;
        if (mask is GroundMask.Beach or GroundMask.Shallows or GroundMask.SeaBed)
            return 1;

        float slope = grid.SlopeAt(offset);
        return mask switch
        {
            GroundMask.Woods => slope < 1 ? terrain.ForestAt(island, place, height) : 0,
            GroundMask.Meadow => slope < 0.6f ? (1 - terrain.ForestAt(island, place, height)) * Thicket(place) : 0,
            GroundMask.RockyShore => slope < MaxRestSlope ? 1 : 0,
            GroundMask.Scree => slope < MaxRestSlope && IsBelowWall(offset, height) ? 1 : 0,
            _ => slope is > 0.9f and < 3.5f ? 1 : 0,
        };
    }

    /// <summary>On open ground, too, bushes and lone trees grow in groups with wide glades between them.</summary>
    static float Thicket(Vector2 place) => Maths.SmoothStep(0.05f, 0.3f, Relief.SignedNoise(place * 0.11f, 2, 78));

    bool IsBelowWall(Vector2 offset, float height)
    {
        const float Fall = 2, MinWallHeight = 2.5f;
        return grid.HeightAt(offset - grid.NormalAt(offset).XZ().Normalized() * Fall) > height + MinWallHeight;
    }
}
