using ObjectScatter;
using Vantor.Drawing;

namespace Zeph.Models.Land;

/// <summary>
/// Places broken ice along the shores of a map. Near the land it is dense; further out the floes are pushed away, turned and smaller.
/// </summary>
public sealed record IceEdgeGenerator
{
    /// <summary>How many corners a floe has at each level of detail.</summary>
    static readonly int[] _Corners = [9, 5];

    /// <summary>In metres from the shore: where the ice ends, and between where it breaks apart.</summary>
    public float ValidDistance { get; init; } = 3;
    public float MinSeparationDistance { get; init; } = 1.5f;
    public float MaxSeparationDistance { get; init; } = 5;

    /// <summary>How many metres and degrees the outermost floes are moved and turned.</summary>
    public float SeparationPositionOffset { get; init; } = 2;
    public float SeparationAngleOffset { get; init; } = 180;
    public float UVScale { get; init; } = 2;
    public int Seed { get; init; } = 2727;

    /// <summary>Metres from floe to floe.</summary>
    public float Spacing { get; init; } = 2.3f;

    /// <summary>The ice of an island around its middle, for the near and the far level of detail.</summary>
    internal (Mesh Near, Mesh Far) Bake(Terrain terrain, Island island)
    {
        var floes = Floes(terrain, island);
        return (Bake(floes, terrain.Cast, island.Place, level: 0), Bake(floes, terrain.Cast, island.Place, level: 1));
    }

    /// <summary>
    /// Places floes at these points where the shore allows it. All levels of detail use the same random numbers, so they match.
    /// </summary>
    public Mesh Bake(IEnumerable<Vector2> floes, GroundCast ground, Vector2 island, int level)
    {
        const float RaycastOffset = 1, AboveWater = 0.05f;
        var random = new SeededRandom(Seed);
        var mesh = new IceMesh(_Corners[level], UVScale);
        foreach (var floe in floes)
        {
            float turn = random.Range(-1f, 1f);
            var inland = (island - floe).Normalized();
            Vector2 from = floe - inland * RaycastOffset, to = from + inland * Vector2.Distance(floe, island);
            if (ground(from.AtHeight(AboveWater), to.AtHeight(AboveWater), GroundLayers.Ground) is not { } shore)
                continue;
            float offshore = Vector2.Distance(from, shore.Point.XZ()) - RaycastOffset;
            if (offshore > ValidDistance || offshore < 0)
                continue;

            float apart = Maths.InverseLerp(MinSeparationDistance, MaxSeparationDistance, offshore);
            var place = floe - inland * (apart * SeparationPositionOffset) - island;
            mesh.Add(place, Spacing * 0.62f * (1 - apart), apart * turn * SeparationAngleOffset, apart,
                SeededRandom.Mix((ulong)(floe.X * 64)));
        }

        return mesh.Build();
    }

    /// <summary>Rows of places along the coast.</summary>
    IEnumerable<Vector2> Floes(Terrain terrain, Island island)
    {
        var coast = Coastlines.Of(terrain, island, height: 0);
        for (float seaward = Spacing / 3; seaward < ValidDistance; seaward += Spacing * 0.85f)
        {
            var row = new ScatterSetup(
                new ObjectScatterBezierPath
                {
                    Place = island.Place,
                    Anchors = [.. coast.Select(point => point - island.Place).Select(offset => offset + offset.Normalized() * seaward)],
                    PointsSpacing = Spacing,
                    Distribution = DistributionMode.Alongside,
                },
                [new EvenSpreading(), new TransformRandomization { RandomPosition = new(new(-0.8f, 0, -0.8f), new(0.8f, 0, 0.8f)) }], [])
            {
                Seed = island.Seed,
            };
            var scatter = new ObjectScatter.ObjectScatter(row, terrain.Cast);
            scatter.Refresh();
            foreach (var point in scatter.Instances)
                yield return point.WorldPosition.XZ();
        }
    }

    /// <summary>
    /// Many floes in one mesh. Each corner stores the middle of its floe, by which the waves lift it, and how loose the floe is.
    /// </summary>
    sealed class IceMesh(int corners, float uvScale)
    {
        const float Top = 0.17f, Bottom = -0.25f, Bevel = 0.9f;

        readonly List<Vector3> _Positions = [], _Normals = [];
        readonly List<Color> _Colors = [];
        readonly List<Vector2> _Uv0 = [];
        readonly List<Vector4> _Uv1 = [];
        readonly List<int> _Indices = [];

        public void Add(Vector2 place, float radius, float degrees, float looseness, ulong shape)
        {
            if (radius <= 0.05f)
                return;
            var random = new SeededRandom((long)shape);

            // Ice breaks into few large floes and many small ones; of equal size they would look like paving.
            radius *= float.Lerp(0.35f, 1.45f, MathF.Pow(random.NextFloat(), 1.6f));
            var along = random.OnUnitCircle();
            float length = random.Range(0.1f, 0.7f);
            int first = _Positions.Count;
            Corner(Vector2.Zero, Top, Vectors.Up);
            for (int i = 0; i < corners; i++)
            {
                var (sin, cos) = MathF.SinCos((i + random.Range(-0.42f, 0.42f)) * MathF.Tau / corners + degrees * Maths.ToRadians);
                var way = new Vector2(cos, sin);
                var edge = way * radius * random.Range(0.75f, 1.05f);
                edge += along * (Vector2.Dot(edge, along) * length);
                Corner(edge * Bevel, Top, Vectors.Up);
                Corner(edge * Bevel, Top, way.AtHeight(0.5f).Normalized());
                Corner(edge, Bottom, way.AtHeight(0));
            }

            for (int i = 0; i < corners; i++)
            {
                int here = first + 1 + i * 3, next = first + 1 + (i + 1) % corners * 3;
                _Indices.AddRange([first, next, here, here + 1, next + 1, next + 2, here + 1, next + 2, here + 2]);
            }

            void Corner(Vector2 offset, float height, Vector3 normal)
            {
                _Positions.Add((place + offset).AtHeight(height));
                _Normals.Add(normal);
                _Colors.Add(new Color(looseness, looseness, looseness, looseness));
                _Uv0.Add(offset * uvScale);
                _Uv1.Add(new Vector4(place.AtHeight(0), 0));
            }
        }

        public Mesh Build() => new Mesh { Name = "Ice edge" }
            .SetPositions([.. _Positions]).SetNormals([.. _Normals]).SetColors([.. _Colors])
            .SetUv0([.. _Uv0]).SetUv1([.. _Uv1]).SetIndices([.. _Indices]);
    }
}
