using Zeph.Models.Land;

namespace ObjectScatter;

/// <summary>One scattering from a map's file. The modifiers apply in order; the shapes left free stay empty.</summary>
public sealed record ScatterSetup(ObjectScatterPath Path, IReadOnlyList<ObjectScatterModifier> Modifiers, IReadOnlyList<Prop> Prefabs)
{
    public IReadOnlyList<ObjectScatterPath> ModifierPaths { get; init; } = [];
    public int Seed { get; init; }
}

/// <summary>Scatters copies of chosen things over a shape on the ground. The same set-up gives the same places on every machine.</summary>
public sealed class ObjectScatter(ScatterSetup setup, GroundCast ground)
{
    /// <summary>Points start at this height until a modifier puts them on the ground.</summary>
    const float StartHeight = 150;

    SeededRandom _Random = new(setup.Seed);

    public ObjectScatterPath Path => setup.Path;

    /// <summary>The shape's points, from its place.</summary>
    public IReadOnlyList<Vector2> Points { get; private set; } = [];

    public ObjectScatterBoundary Boundaries { get; private set; } = new([]);
    public List<PointScatter> Instances { get; } = [];
    public ref SeededRandom Random => ref _Random;
    internal GroundCast Ground => ground;

    /// <summary>Computes the places again.</summary>
    public void Refresh()
    {
        Instances.Clear();
        Points = Path.ComputePoints();
        if (Points.Count == 0)
            return;

        Boundaries = new ObjectScatterBoundary(Points);
        foreach (var modifier in setup.Modifiers.Where(modifier => modifier.Enable))
            modifier.ApplyModifier(this, Instances);
        foreach (var excluded in setup.ModifierPaths)
        {
            var points = excluded.ComputePoints();
            Instances.RemoveAll(instance => Excludes(excluded, points, instance.WorldPosition.XZ() - excluded.Place));
        }

        foreach (var instance in Instances)
            instance.Prefab = setup.Prefabs.Count > 0 ? _Random.Pick(setup.Prefabs) : null;
    }

    public PointScatter CreatePoint(Vector2 pathPoint)
    {
        var point = new PointScatter { PathPoint = pathPoint, WorldPosition = (Path.Place + pathPoint).AtHeight(StartHeight) };
        Instances.Add(point);
        return point;
    }

    static bool Excludes(ObjectScatterPath shape, IReadOnlyList<Vector2> points, Vector2 place) => shape.Distribution switch
    {
        DistributionMode.Alongside => ObjectScatterHelper.IsCloseToASegment(points, place, shape.Width, shape.Loop),
        DistributionMode.AroundPoints => ObjectScatterHelper.IsCloseToPoint(points, place, shape.Width),
        _ => ObjectScatterHelper.ContainsPoint(points, place),
    };

    /// <summary>One thing's place on the map.</summary>
    public sealed class PointScatter
    {
        public Vector2 PathPoint { get; init; }
        public Vector3 WorldPosition { get; set; }

        /// <summary>Degrees about the world's axes.</summary>
        public Vector3 RotationAngle { get; set; }

        public Vector3 Scale { get; set; } = Vector3.One;
        public Prop? Prefab { get; set; }

        public Quaternion Rotation => Rotations.AngleAxis(RotationAngle.Z, Vectors.Forward)
            * Rotations.AngleAxis(RotationAngle.X, Vectors.Right) * Rotations.AngleAxis(RotationAngle.Y, Vectors.Up);
    }
}

/// <summary>The box around a shape's points.</summary>
public sealed class ObjectScatterBoundary(IReadOnlyList<Vector2> points)
{
    public Vector2 MinCorner { get; } = points.Count > 0 ? points.Aggregate(Vector2.Min) : default;
    public Vector2 MaxCorner { get; } = points.Count > 0 ? points.Aggregate(Vector2.Max) : default;
    public Vector2 CornersMidPoint => (MinCorner + MaxCorner) / 2;
    public Vector2 Dimensions => MaxCorner - MinCorner;
}
