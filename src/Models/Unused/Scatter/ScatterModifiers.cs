/*
 * Changes the points of a scatter after they were placed. RandomSpreading empties the list and
 * asks the scatter for new points, while the other two alter the listed points in place, so
 * whatever was done to points before RandomSpreading runs is lost.
 */
namespace ObjectScatter;

[ContentKind]
[UnusedByGame]
public sealed record RandomSpreading : ObjectScatterModifier
{
    /// <summary>How often a place is tried.</summary>
    public int Intensity { get; init; } = 10;

    public override void ApplyModifier(ObjectScatter scatter, List<ObjectScatter.PointScatter> instances)
    {
        instances.Clear();
        var path = scatter.Path;
        var box = scatter.Boundaries;
        // Intensity counts tries, not results: a miss is not repeated, so a shape that fills half
        // its box keeps about 5 of 10.
        for (int i = 0; i < Intensity; i++)
        {
            // On so narrow a path random places would mostly miss, so one of its own points is
            // picked, possibly the same one twice.
            if (path.Distribution == DistributionMode.Alongside && path.Width <= 1)
            {
                scatter.CreatePoint(scatter.Random.Pick(scatter.Points));
                continue;
            }

            var place = new Vector2(
                scatter.Random.Range(box.MinCorner.X, box.MaxCorner.X), scatter.Random.Range(box.MinCorner.Y, box.MaxCorner.Y));
            if (path.Distribution == DistributionMode.Inside
                ? ObjectScatterHelper.ContainsPoint(scatter.Points, place)
                : ObjectScatterHelper.IsCloseToPoint(scatter.Points, place, path.Width))
                scatter.CreatePoint(place);
        }
    }
}

/// <summary>Turns each thing towards the one before it, as houses in a street or the posts of a fence.</summary>
[ContentKind]
[UnusedByGame]
public sealed record RotateTowardsNextPoint : ObjectScatterModifier
{
    public override void ApplyModifier(ObjectScatter scatter, List<ObjectScatter.PointScatter> instances)
    {
        for (int i = 0; i < instances.Count && instances.Count > 1; i++)
        {
            // On an open path the first thing has none before it, so it looks at the second and is
            // turned by 180 degrees to match the row. On a loop of 4, thing 0 looks at thing 3.
            bool isOpenEnd = i == 0 && !scatter.Path.Loop;
            var neighbour = instances[isOpenEnd ? 1 : (i + instances.Count - 1) % instances.Count];
            float yaw = Rotations.Look(neighbour.WorldPosition - instances[i].WorldPosition).ToEuler().Y;
            instances[i].RotationAngle += Vectors.Up * (yaw + (isOpenEnd ? 180 : 0));
        }
    }
}

[ContentKind]
[UnusedByGame]
public sealed record TransformOffset : ObjectScatterModifier
{
    public Vector3 OffsetPosition { get; init; }
    public Vector3 OffsetRotation { get; init; }
    /// <summary>
    /// Added, not multiplied: 0 changes nothing, and 0.5 turns a scale of 1 into 1.5.
    /// </summary>
    public Vector3 OffsetScale { get; init; }

    public override void ApplyModifier(ObjectScatter scatter, List<ObjectScatter.PointScatter> instances)
    {
        foreach (var point in instances)
        {
            point.RotationAngle += OffsetRotation;
            point.Scale += OffsetScale;
            point.WorldPosition += OffsetPosition;
        }
    }
}
