/*
 * Supplies scatter points from a closed four-cornered path around its middle, spaced by
 * PointsSpacing only when GenerateEvenlyPoints is set.
 */
namespace ObjectScatter;

[ContentKind]
[UnusedByGame]
public sealed record ObjectScatterQuad : ObjectScatterPath
{
    /// <summary>Half its width and half its depth.</summary>
    public Vector2 Size { get; init; } = new(3, 3);

    public float PointsSpacing { get; init; } = 0.2f;
    public bool GenerateEvenlyPoints { get; init; }

    public override List<Vector2> ComputePoints() => PointsOf(MakeQuad(), GenerateEvenlyPoints ? PointsSpacing : null, resolution: 0);

    public Path MakeQuad()
    {
        // Size 3 gives a side of 6 where Right has length 1.
        Vector2 right = Right * Size.X, up = Up * Size.Y;
        var path = CreatePath();
        path.Rebuild([right + up, up - right, -up - right, right - up]);
        path.IsClosed = true;
        path.ZeroTangents();
        return path;
    }
}
