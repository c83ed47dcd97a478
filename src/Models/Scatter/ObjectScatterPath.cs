using Zeph.Models.Land;

namespace ObjectScatter;

/// <summary>Where things are scattered, relative to a shape's points.</summary>
public enum DistributionMode { Alongside, Inside, AroundPoints }

/// <summary>A shape on the ground, from a map's file. Its place is x and z; its points are relative to the place.</summary>
public abstract record ObjectScatterPath
{
    public required Vector2 Place { get; init; }
    public float Heading { get; init; }
    public DistributionMode Distribution { get; init; } = DistributionMode.Inside;

    /// <summary>In metres: the width of the band along the line, or of the area around each point.</summary>
    public float Width { get; init; } = 1;

    public virtual bool Loop => true;

    public abstract List<Vector2> ComputePoints();

    protected Vector2 Right => new MapPlace(Vector2.Zero, Heading).Moved(Vector2.UnitX).Place;
    protected Vector2 Up => new MapPlace(Vector2.Zero, Heading).Moved(Vector2.UnitY).Place;

    protected Path CreatePath() => new(Right, Up);

    /// <summary>The anchors, or points at even steps without the last, which repeats the first.</summary>
    protected static List<Vector2> PointsOf(Path path, float? spacing, float resolution)
    {
        if (spacing is null)
            return [.. path.Anchors];
        var points = path.CalculateEvenlySpacedPoints(spacing.Value, resolution);
        if (path.IsClosed)
            points.RemoveAt(points.Count - 1);
        return points;
    }
}

/// <summary>A smooth line through any anchors.</summary>
[ContentKind]
public sealed record ObjectScatterBezierPath : ObjectScatterPath
{
    const float MaxResolution = 1000;

    /// <summary>In metres to the right and ahead of the place.</summary>
    public IReadOnlyList<Vector2> Anchors { get; init; } = [new(-2, 2), new(2, 2), new(2, -2), new(-2, -2)];

    public bool IsClosed { get; init; } = true;
    public float PointsSpacing { get; init; } = 0.6f;
    public float PointsResolution { get; init; } = 1;
    public bool GenerateEvenlyPoints { get; init; } = true;

    public override bool Loop => IsClosed;

    public override List<Vector2> ComputePoints() =>
        PointsOf(MakeBeziers(), GenerateEvenlyPoints ? PointsSpacing : null, Maths.Clamp(PointsResolution, 0, MaxResolution));

    public Path MakeBeziers()
    {
        var path = CreatePath();
        path.Rebuild([.. Anchors.Select(anchor => Right * anchor.X + Up * anchor.Y)]);
        path.IsClosed = IsClosed;
        path.AutoSetControlPoints = true;
        return path;
    }
}

[ContentKind]
public sealed record ObjectScatterCircle : ObjectScatterPath
{
    const int AnchorCount = 13;

    public float Radius { get; init; } = 1;
    public float PointsSpacing { get; init; } = 0.2f;
    public bool GenerateEvenlyPoints { get; init; } = true;

    public override List<Vector2> ComputePoints()
    {
        var path = MakeCircle();
        return GenerateEvenlyPoints ? path.CalculateEvenlySpacedPoints(PointsSpacing, resolution: 1) : [.. path.Anchors];
    }

    public Path MakeCircle()
    {
        var path = CreatePath();
        path.Rebuild([.. Enumerable.Range(0, AnchorCount).Select(index =>
        {
            var (sin, cos) = MathF.SinCos(index * MathF.Tau / AnchorCount);
            return new Vector2(cos, sin) * Radius;
        })]);
        path.AutoSetControlPoints = true;
        path.IsClosed = true;
        return path;
    }
}
