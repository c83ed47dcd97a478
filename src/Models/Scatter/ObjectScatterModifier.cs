/*
 * Holds the steps that a scattering runs in order over one shared list of points. The spreading
 * steps clear that list and fill it through the scatter's CreatePoint, so they belong first.
 * Projection then drops points or puts them on the ground, and randomization changes scale,
 * rotation and position. Steps that need chance draw from the scatter's single random sequence, so
 * their order and number of draws decide the result for a seed.
 */
using Zeph.Models.Land;

namespace ObjectScatter;

/// <summary>A step of a scattering. Spreading steps create the points; others drop, move, turn or scale them.</summary>
public abstract record ObjectScatterModifier
{
    public bool Enable { get; init; } = true;

    /// <summary>
    /// The list is the scatter's own, to which CreatePoint also adds, so an implementation must not
    /// create points while it loops over the instances.
    /// </summary>
    public abstract void ApplyModifier(ObjectScatter scatter, List<ObjectScatter.PointScatter> instances);
}

/// <summary>Rows and columns, such as an orchard has.</summary>
[ContentKind]
public sealed record EvenSpreading : ObjectScatterModifier
{
    const float Border = 0.5f;

    public float XMargin { get; init; } = 0.5f;
    public float YMargin { get; init; } = 0.5f;

    public override void ApplyModifier(ObjectScatter scatter, List<ObjectScatter.PointScatter> instances)
    {
        instances.Clear();
        var path = scatter.Path;
        if (path.Distribution == DistributionMode.Inside)
        {
            var start = scatter.Boundaries.MinCorner + new Vector2(Border);
            foreach (var offset in Grid(scatter.Boundaries.Dimensions))
            {
                if (ObjectScatterHelper.ContainsPoint(scatter.Points, start + offset))
                    scatter.CreatePoint(start + offset);
            }

            return;
        }

        // A narrow strip gets one thing on each point of the path. Otherwise each point gets a
        // square grid as wide as the path, centred on it.
        bool isThin = path.Distribution == DistributionMode.Alongside && path.Width <= 1;
        foreach (var point in scatter.Points)
        {
            if (isThin)
                scatter.CreatePoint(point);
            else
                foreach (var offset in Grid(new Vector2(path.Width)))
                    scatter.CreatePoint(point - new Vector2(path.Width / 2) + offset);
        }
    }

    IEnumerable<Vector2> Grid(Vector2 region)
    {
        // The lower limit keeps a margin of zero from dividing by zero below.
        var margin = Vector2.Max(new Vector2(XMargin, YMargin), new Vector2(0.01f));
        int columns = Maths.CeilToInt(region.X / margin.X), rows = Maths.CeilToInt(region.Y / margin.Y);
        // Counts along the rows: a region of 2 by 1 with margins of 0.5 has 4 columns and 2 rows,
        // so index 5 is column 1, row 1, at (0.5, 0.5).
        return Enumerable.Range(0, columns * rows).Select(index => margin * new Vector2(index % columns, index / columns));
    }
}

/// <summary>Random places that keep a distance from each other.</summary>
[ContentKind]
public sealed record PoissonDiscSamplingSpreading : ObjectScatterModifier
{
    const int Tries = 30;
    const float MinRadius = 0.1f;

    public float Radius { get; init; } = 1;

    public override void ApplyModifier(ObjectScatter scatter, List<ObjectScatter.PointScatter> instances)
    {
        instances.Clear();
        if (scatter.Path.Distribution == DistributionMode.Inside)
        {
            foreach (var sample in Sample(scatter, scatter.Boundaries.Dimensions))
            {
                if (ObjectScatterHelper.ContainsPoint(scatter.Points, scatter.Boundaries.MinCorner + sample))
                    scatter.CreatePoint(scatter.Boundaries.MinCorner + sample);
            }

            return;
        }

        var square = new Vector2(scatter.Path.Width);
        foreach (var point in scatter.Points)
        {
            // Each point's square is sampled separately, so the distance is not kept between the
            // samples of neighbouring points.
            foreach (var sample in Sample(scatter, square))
                scatter.CreatePoint(point + sample - square / 2);
        }
    }

    /// <summary>
    /// The generator is passed by reference so that its draws advance the scatter's sequence. A
    /// copy would give every square the same pattern.
    /// </summary>
    List<Vector2> Sample(ObjectScatter scatter, Vector2 region) =>
        PoissonDiscSampling.GeneratePoints(Maths.AtLeast(Radius, MinRadius), region, Tries, ref scatter.Random).Points;
}

/// <summary>Moves points down onto the ground, and drops those that would stand in the wrong place.</summary>
[ContentKind]
public sealed record ProjectOnColliders : ObjectScatterModifier
{
    const float Depth = 200;

    /// <summary>
    /// Ignored layers are looked through, whereas a hit on an avoided layer drops the point. To
    /// keep things out of the sea, the ocean must therefore be avoided, not ignored.
    /// </summary>
    public GroundLayers IgnoreMask { get; init; }
    public GroundLayers AvoidMask { get; init; } = GroundLayers.Ocean | GroundLayers.Cleared;
    public bool FollowCollisionNormals { get; init; }
    public bool UseSlope { get; init; }

    /// <summary>The slope, in degrees, from which the ground is too steep.</summary>
    public float Slope { get; init; }

    public override void ApplyModifier(ObjectScatter scatter, List<ObjectScatter.PointScatter> instances) => instances.RemoveAll(point =>
    {
        // The cast ends at height -200 wherever it starts: from 150 it goes down by 200 + 150 =
        // 350.
        var below = point.WorldPosition - Vectors.Up * (Depth + point.WorldPosition.Y);
        if (scatter.Ground(point.WorldPosition, below, ~IgnoreMask) is not { } hit || (hit.Layer & AvoidMask) != 0)
            return true;
        // The limit itself is too steep, so with a Slope of 0 even level ground is refused.
        if (UseSlope && Vectors.Angle(hit.Normal, Vectors.Up) >= Slope)
            return true;

        // This replaces the whole position, so a random height survives only if it is added after
        // this step.
        point.WorldPosition = hit.Point;
        var upright = FollowCollisionNormals ? Rotations.FromTo(Vectors.Up, hit.Normal) : Quaternion.Identity;
        // The turn about the up axis applies first and the tilt to the ground last, so a thing
        // keeps its heading relative to the slope it leans with. The result goes back to degrees,
        // to which later steps can add.
        point.RotationAngle = (upright * Rotations.AngleAxis(point.RotationAngle.X, Vectors.Right)
            * Rotations.AngleAxis(point.RotationAngle.Z, Vectors.Forward)
            * Rotations.AngleAxis(point.RotationAngle.Y, Vectors.Up)).ToEuler();
        return false;
    });
}

public readonly record struct MinMaxVector3(Vector3 Min, Vector3 Max)
{
    /// <summary>
    /// A range left unset counts as empty, and its value then stays as it was.
    /// </summary>
    public bool IsEmpty => Min == Vector3.Zero && Max == Vector3.Zero;

    /// <param name="single">Uses one random number for all three axes.</param>
    public Vector3 Draw(ref SeededRandom random, bool single)
    {
        // With a single number only the X range matters: from 0.8 to 1.2, a draw of 1.1 gives
        // (1.1, 1.1, 1.1).
        float x = random.Range(Min.X, Max.X);
        return single ? new Vector3(x) : new Vector3(x, random.Range(Min.Y, Max.Y), random.Range(Min.Z, Max.Z));
    }
}

[ContentKind]
public sealed record TransformRandomization : ObjectScatterModifier
{
    public MinMaxVector3 RandomPosition { get; init; }
    public MinMaxVector3 RandomRotation { get; init; }

    /// <summary>Takes the place of the scale; the others are added.</summary>
    public MinMaxVector3 RandomScale { get; init; }

    public bool RandomPositionSingle { get; init; }
    public bool RandomRotationSingle { get; init; }
    public bool RandomScaleSingle { get; init; } = true;

    public override void ApplyModifier(ObjectScatter scatter, List<ObjectScatter.PointScatter> instances)
    {
        foreach (var point in instances)
        {
            // An empty range draws no number, so filling one in also changes what the following
            // draws give for the same seed.
            if (!RandomScale.IsEmpty)
                point.Scale = RandomScale.Draw(ref scatter.Random, RandomScaleSingle);
            if (!RandomRotation.IsEmpty)
                point.RotationAngle += RandomRotation.Draw(ref scatter.Random, RandomRotationSingle);
            if (!RandomPosition.IsEmpty)
                point.WorldPosition += RandomPosition.Draw(ref scatter.Random, RandomPositionSingle);
        }
    }
}
