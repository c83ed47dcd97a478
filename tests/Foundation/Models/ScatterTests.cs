/*
 * Checks how scattered things find their places: the points of a shape, the spreading inside it,
 * and the modifiers that drop places onto the ground and turn or scale them. Some tests use
 * shapes, paths and sampling alone; the others hand a ScatterSetup to Scattered, which refreshes a
 * new ObjectScatter and returns its instances. The ground is a delegate made up by the tests, so
 * no world is needed.
 */
using ObjectScatter;
using Zeph.Models.Land;

namespace Zeph.Tests.Models;

public class ScatterTests
{
    static readonly GroundCast _Level = (from, to, _) => new GroundHit(from.WithY(2), Vectors.Up, GroundLayers.Ground);

    [Fact]
    public void Shapes_give_the_points_along_their_lines()
    {
        var circle = new ObjectScatterCircle { Place = default, Radius = 5 };
        Assert.Equal(13, circle.MakeCircle().NumSegments);
        Assert.All(circle.ComputePoints(), point => Assert.Equal(5, point.Length(), 0.15f));

        var quad = new ObjectScatterQuad { Place = default };
        Assert.Equal([new(3, 3), new(-3, 3), new(-3, -3), new(3, -3)], quad.ComputePoints());
        // The outline is 4 * 6 = 24 m long, so a spacing of 1 gives about 24 points, and none may
        // be set twice where sides meet.
        var spaced = (quad with { GenerateEvenlyPoints = true, PointsSpacing = 1 }).ComputePoints();
        Assert.InRange(spaced.Count, 23, 25);
        Assert.Equal(spaced.Count, spaced.Distinct().Count());

        // Turning the corner (3, 3) by 45 degrees puts it on the X axis, at its unchanged distance
        // of 4.24.
        var turned = (quad with { Heading = 45 }).ComputePoints()[0];
        Assert.Equal(3 * MathF.Sqrt(2), turned.X, 0.001f);
        Assert.Equal(0, turned.Y, 0.001f);
    }

    [Fact]
    public void A_path_keeps_its_curves_smooth_while_its_points_are_moved()
    {
        var path = new ObjectScatterBezierPath { Place = default }.MakeBeziers();
        path.AutoSetControlPoints = false;
        var (before, control) = (path[0], path[1]);
        path.MovePoint(0, before + Vector2.One);
        Assert.Equal(control + Vector2.One, path[1]);

        // The path is closed, so its last point is the other control of anchor 0. It has to swing
        // to the opposite side for the curve to stay smooth there.
        path.MovePoint(1, path[0] + Vector2.UnitX * 3);
        var opposite = path[path.NumPoints - 1] - path[0];
        Assert.True(opposite.X < 0 && MathF.Abs(opposite.Y) < 1e-4f, $"The partner lies at {opposite}.");

        int segments = path.NumSegments;
        // Each segment takes three points, so splitting segment 1, which starts at index 3, puts
        // the new anchor at index 6.
        path.SplitSegment(new Vector2(9, 9), 1);
        Assert.Equal((segments + 1, new Vector2(9, 9)), (path.NumSegments, path[6]));
        for (int i = 0; i < 9; i++)
            path.DeleteSegment(0);
        Assert.Equal(2, path.NumSegments);
    }

    [Fact]
    public void Places_lie_in_the_shape_apart_from_each_other_and_outside_of_what_is_kept_free()
    {
        var setup = new ScatterSetup(
            new ObjectScatterCircle { Place = new(100, 50), Radius = 20 },
            [new PoissonDiscSamplingSpreading { Radius = 2 }, new ProjectOnColliders()], [Prop.Palm, Prop.Hut])
        {
            ModifierPaths = [new ObjectScatterQuad { Place = new(100, 50), Size = new(5, 5) }],
        };
        var places = Scattered(setup);
        Assert.InRange(places.Count, 100, 300);
        Assert.All(places, place =>
        {
            var offset = place.WorldPosition.XZ() - new Vector2(100, 50);
            // A Size of 5 reaches 5 m to each side, so the quad keeps a square of 10 m free. The
            // circle's curves may bulge a little over 20.
            Assert.True(offset.Length() < 20.2f && MathF.Max(MathF.Abs(offset.X), MathF.Abs(offset.Y)) >= 5, $"{offset}");
            Assert.Equal(2, place.WorldPosition.Y);
            Assert.All(places, other => Assert.True(
                other == place || Vector2.Distance(other.PathPoint, place.PathPoint) >= 1.999f, "Two things stand in each other."));
        });
        Assert.Equal(places.Select(place => place.WorldPosition), Scattered(setup).Select(place => place.WorldPosition));
    }

    /// <summary>
    /// Counting one edge but not the other gives a point on the border between two adjoining shapes
    /// to just one of them.
    /// </summary>
    [Theory, InlineData(0, true), InlineData(2, true), InlineData(4, false)]
    public void The_left_edge_of_a_shape_is_inside_and_the_right_one_outside(float x, bool isInside) =>
        Assert.Equal(isInside, ObjectScatterHelper.ContainsPoint([new(0, 0), new(4, 0), new(4, 4), new(0, 4)], new(x, 2)));

    [Fact]
    public void A_second_sampling_leaves_the_places_of_the_first_alone()
    {
        var random = new SeededRandom(1);
        var first = PoissonDiscSampling.GeneratePoints(1, new Vector2(10), tries: 30, ref random);
        var second = PoissonDiscSampling.RegeneratePoints(1, new Vector2(10), first.GridPointsData, tries: 30, ref random);
        Assert.True(first.Points.Count > 50 && second.Count > 0);
        // Grid cells are radius / sqrt(2) wide, so a coordinate of 3 lies in cell 4 (3 * 1.41 =
        // 4.24). A 0 there says that the first sampling had no point in it.
        Assert.All(second, point => Assert.Equal(0, first.Grid[(int)(point.X * MathF.Sqrt(2)), (int)(point.Y * MathF.Sqrt(2))]));
    }

    [Fact]
    public void Steep_and_forbidden_ground_stays_empty_and_things_lean_with_the_rest()
    {
        var slope = Vector3.Normalize(new Vector3(0, 1, 1));
        GroundCast cast = (from, _, _) => new GroundHit(from.WithY(0), slope, from.X > 0 ? GroundLayers.Cleared : GroundLayers.Ground);
        var setup = new ScatterSetup(
            new ObjectScatterQuad { Place = default, Size = new(10, 10) },
            [new EvenSpreading { XMargin = 2, YMargin = 2 }, new ProjectOnColliders { FollowCollisionNormals = true }], []);
        var places = Scattered(setup, cast);
        // The quad is 20 m wide, so steps of 2 make 10 * 10 places, and the half with X above 0 is
        // lost to the cleared layer.
        Assert.Equal(50, places.Count);
        Assert.All(places, place => Assert.True(Vectors.Angle(place.Rotation.Up(), slope) < 0.1f));

        // The ground's normal leans 45 degrees from upright, and a limit of 45 already turns it
        // down.
        var gentle = setup with { Modifiers = [setup.Modifiers[0], new ProjectOnColliders { UseSlope = true, Slope = 45 }] };
        Assert.Empty(Scattered(gentle, cast));
    }

    [Fact]
    public void Things_in_a_row_face_each_other_and_take_their_offsets_and_sizes()
    {
        var places = Scattered(new ScatterSetup(
            new ObjectScatterBezierPath
            {
                Place = default, Anchors = [new(0, 0), new(0, 10), new(0, 20)], IsClosed = false, GenerateEvenlyPoints = false,
                Distribution = DistributionMode.Alongside,
            },
            [
                new EvenSpreading(), new RotateTowardsNextPoint(), new TransformOffset { OffsetRotation = new(0, 5, 0) },
                new TransformRandomization { RandomScale = new(new Vector3(2), new Vector3(3)) },
            ], []));
        // The row accounts for 180 degrees and the offset for 5. The last point has no next one
        // and still keeps the row's heading.
        Assert.Equal([185, 185, 185], places.Select(place => MathF.Round(place.RotationAngle.Y)));
        Assert.All(places, place => Assert.True(place.Scale.X is >= 2 and <= 3 && place.Scale == new Vector3(place.Scale.X)));
    }

    static List<ObjectScatter.ObjectScatter.PointScatter> Scattered(ScatterSetup setup, GroundCast? ground = null)
    {
        var scatter = new ObjectScatter.ObjectScatter(setup, ground ?? _Level);
        scatter.Refresh();
        return scatter.Instances;
    }
}
