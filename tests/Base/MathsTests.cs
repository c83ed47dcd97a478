namespace Vantor.Tests;

public class MathsTests
{
    [Theory]
    [InlineData(float.NaN, 0, 1, 1)]
    [InlineData(5, 3, 1, 3)]
    [InlineData(float.NegativeInfinity, -1, 1, -1)]
    public void Clamp_tests_the_upper_bound_first(float value, float low, float high, float expected) =>
        Assert.Equal(expected, Maths.Clamp(value, low, high));

    [Theory]
    [InlineData(0, 180, 180)]
    [InlineData(180, 0, 180)]
    [InlineData(350, 10, 20)]
    [InlineData(10, -730, -20)]
    [InlineData(1e-6f, 0, 0)]
    public void Delta_angle_takes_the_short_way(float from, float to, float expected) =>
        Assert.Equal(expected, Maths.DeltaAngle(from, to), 1e-3f);

    [Fact]
    public void Timestamps_are_compared_across_the_wrap() => Assert.Equal(11, Maths.TicksBetween(int.MaxValue - 5, int.MinValue + 5));

    [Fact]
    public void Euler_angles_apply_z_then_x_then_y()
    {
        var stepByStep = Rotations.AngleAxis(50, Vectors.Up) * Rotations.AngleAxis(20, Vectors.Right)
            * Rotations.AngleAxis(70, Vectors.Forward);
        Assert.Equal(0, Rotations.Angle(stepByStep, Rotations.Euler(20, 50, 70)), 1e-3f);
        Assert.True(Vectors.Approximately(Vectors.Right, Rotations.Euler(0, 90, 0).Forward()));
    }

    [Theory]
    [InlineData(20, 50, 70)]
    [InlineData(-80, 200, -10)]
    [InlineData(90, 30, 40)]
    [InlineData(-90, 30, 40)]
    public void Euler_angles_lead_back_to_their_rotation(float x, float y, float z) =>
        Assert.Equal(0, Rotations.Angle(Rotations.Euler(x, y, z), Rotations.Euler(Rotations.Euler(x, y, z).ToEuler())), 0.02f);

    [Theory]
    [InlineData(1, 2, 3)]
    [InlineData(0, 0, -1)]
    [InlineData(0, -4, 0)]
    public void Look_turns_forward_to_the_direction(float x, float y, float z) =>
        Assert.True(Vectors.Approximately(new Vector3(x, y, z).Normalized(), Rotations.Look(new Vector3(x, y, z)).Forward()));

    [Fact]
    public void Vectors_without_direction_are_tolerated()
    {
        Assert.Equal(Vector3.Zero, new Vector3(1e-6f).Normalized());
        Assert.Equal(Quaternion.Identity, Rotations.Look(Vector3.Zero));
        Assert.Equal(1, Vectors.Slerp(Vectors.Forward, -Vectors.Forward, 0.5f).Length(), 1e-5f);
    }

    [Theory]
    [InlineData(-1, 0)]
    [InlineData(0.5f, 1)]
    [InlineData(2, 1.5f)]
    [InlineData(9, 1)]
    [InlineData(float.NaN, 0)]
    public void A_curve_is_flat_outside_its_keys(float time, float expected) =>
        Assert.Equal(expected, Curve.Through((0, 0), (1, 2), (3, 1)).Evaluate(time), 1e-5f);

    /// <summary>
    /// Clients of one battle must agree on these, so they may never change: both are the published values of their algorithms.
    /// </summary>
    [Fact]
    public void Generator_and_hash_are_fixed()
    {
        Assert.Equal(0xE220A839, new SeededRandom(0).NextUInt());
        Assert.Equal(unchecked((int)0xBF9CF968), TextHash.Of("foobar"));
    }

    [Fact]
    public void Whole_numbers_cover_their_range_and_stay_in_it()
    {
        var random = new SeededRandom(7);
        Assert.Equal([-2, -1, 0, 1], Enumerable.Range(0, 200).Select(_ => random.Range(-2, 2)).Distinct().Order());
    }
}
