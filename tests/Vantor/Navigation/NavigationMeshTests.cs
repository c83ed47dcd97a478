/*
 * Bakes meshes from a square sea and square islands and checks paths, sampling and the closing of
 * narrow water. Outlines are given as Vector2, whose Y is the Z of the world. Islands grow by
 * Clearance when baked, so the expected positions are an island's edge plus 10, with small
 * tolerances. CalculatePath fills the shared _Path anew, so a test must read one result before it
 * asks for the next.
 */
using Vantor.Navigation;

namespace Vantor.Tests.Navigation;

public sealed class NavigationMeshTests
{
    const float Clearance = 10;

    /// <summary>What simplifying the outlines may take off the clearance.</summary>
    const float Slack = 2;

    readonly List<Vector3> _Path = [];

    [Fact]
    public void A_path_goes_straight_over_open_water_and_otherwise_the_shorter_way_round()
    {
        var mesh = NavigationMesh.Bake(Square(default, 200), [Square(new Vector2(20, 0), 40)], Clearance);

        Assert.True(mesh.CalculatePath(new Vector3(-100, 0, -100), new Vector3(-100, 0, 100), _Path));
        Assert.Equal(2, _Path.Count);

        Assert.True(mesh.CalculatePath(new Vector3(0, 0, -100), new Vector3(0, 0, 100), _Path));
        // The island spans X from -20 to 60. Going round it from X = 0, the western corners lie at
        // about -30 and the eastern ones at 70, so the western way is shorter.
        Assert.All(_Path[1..^1], corner => Assert.InRange(corner.X, -20 - Clearance - 0.1f, -20));
    }

    [Fact]
    public void A_point_ashore_or_in_a_lagoon_is_sampled_onto_the_open_sea()
    {
        // Neighbouring squares leave gaps of 10, less than twice the clearance, so the ring shuts
        // the lagoon off.
        Vector2[] ring = [new(0, 30), new(30, 30), new(30, 0), new(30, -30), new(0, -30), new(-30, -30), new(-30, 0), new(-30, 30)];
        var mesh = NavigationMesh.Bake(Square(default, 200), ring.Select(place => Square(place, 10)), Clearance);
        var inLagoon = new Vector3(3, 0, 0);

        Assert.False(mesh.CalculatePath(inLagoon, new Vector3(100, 0, 0), _Path));
        // Open sea starts at X = 50, which is 47 away from X = 3: out of reach for 30, within
        // reach for 60. At X = 0 the four sides would be equally near.
        Assert.False(mesh.Sample(inLagoon, 30, out _));
        Assert.True(mesh.Sample(inLagoon, 60, out var atSea));
        Assert.InRange(atSea.X, 50 - Slack, 50.1f);
    }

    [Fact]
    public void Among_many_islands_any_two_sampled_points_are_joined_clear_of_all_and_as_shortly_there_as_back()
    {
        var dice = new SeededRandom(7);
        var islands = Enumerable.Range(0, 30).Select(_ => (Middle: dice.InsideUnitCircle() * 520, Half: dice.Range(10f, 60f))).ToList();
        var mesh = NavigationMesh.Bake(Square(default, 500), islands.Select(island => Square(island.Middle, island.Half)), Clearance);

        for (int trial = 0; trial < 1000; trial++)
        {
            // Points up to 750 from the middle may lie ashore or outside the sea; the unlimited
            // radius brings them onto the mesh.
            mesh.Sample(dice.InsideUnitCircle().AtHeight(0) * 750, float.PositiveInfinity, out var from);
            mesh.Sample(dice.InsideUnitCircle().AtHeight(0) * 750, float.PositiveInfinity, out var to);
            Assert.True(mesh.CalculatePath(to, from, _Path), $"no way from {to} to {from}");
            float back = Length();
            Assert.True(mesh.CalculatePath(from, to, _Path));
            Assert.Equal(back, Length(), tolerance: 0.1f);

            var points = _Path.Zip(_Path.Skip(1))
                .SelectMany(leg => Enumerable.Range(0, 20).Select(i => Vector3.Lerp(leg.First, leg.Second, i / 20f)));
            Assert.True(points.Min(point => islands.Min(island => Gap(point.XZ(), island.Middle, island.Half))) > Clearance - Slack);
        }

        float Length() => _Path.Zip(_Path.Skip(1), Vector3.Distance).Sum();
        // Distance from a point to a square with sides along the axes; it is zero inside, so a
        // path across land fails too.
        static float Gap(Vector2 point, Vector2 middle, float half) =>
            Vector2.Max(Vector2.Abs(point - middle) - new Vector2(half), default).Length();
    }

    [Fact]
    public void A_nook_or_gap_that_is_too_narrow_is_closed_and_a_wider_one_stays_open()
    {
        foreach (float gap in new[] { 50f, 70f })
        {
            // The inner shores lie half a gap either side of zero. Less the clearance on both
            // sides, 50 leaves 30 and is closed, while 70 leaves 50 and stays open.
            float middle = 60 + gap / 2;
            Vector2[][] islands = [Square(new(-middle, 0), 60), Square(new(middle, 0), 60)];
            var mesh = NavigationMesh.Bake(Square(default, 300), islands, Clearance, minWidth: 40);
            Assert.Equal(gap - 2 * Clearance > 40, mesh.Contains(Vector3.Zero));
            Assert.True(mesh.Contains(new Vector3(0, 0, 100)));
        }
    }

    /// <summary>
    /// Takes half the side, so Square(default, 200) is 400 wide.
    /// </summary>
    static Vector2[] Square(Vector2 middle, float half) =>
        [.. new Vector2[] { new(1, 1), new(-1, 1), new(-1, -1), new(1, -1) }.Select(corner => middle + corner * half)];
}
