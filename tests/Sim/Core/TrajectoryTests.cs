/*
 * Checks trajectory maths by its outcome instead of by stored velocities. The ballistic tests put
 * each solver's answer into a closed flight equation and measure by how much it misses. The two
 * steering tests are small simulations: the direction returned in one step moves the body, turns
 * it, and is the input of the next. The rest pins quartic roots and the conversion of seconds to
 * ticks.
 */
using static Zeph.Projectiles.BallisticTrajectory;

namespace Zeph.Tests.Core;

public sealed class TrajectoryTests
{
    const float Gravity = 9.81f;

    static readonly ProjectileTrajectoryCurveData _Arch = new()
    {
        HeightCurveData = new CubicCurveData(new Vector2(0.2f, 1), new Vector2(0.7f, 1)),
        OffsetCurveData = new CubicCurveData(new Vector2(0.2f, 1), new Vector2(0.7f, 1)),
        HeightScale = 12,
        HeightCorridor = new Vector2(0, 15),
        MinRotationSpeedDamping = 3,
        MaxRotationSpeedDamping = 6,
        AggressiveAngleDamping = 25,
        AggressiveDampingDistance = 25,
        PeekTime = 0.5f,
    };

    [Theory]
    [InlineData(new[] { 1.0, -11, 41, -61, 30 }, new[] { 1.0, 2, 3, 5 })]
    [InlineData(new[] { 2.0, -2, -2, -2, -4 }, new[] { -1.0, 2 })]
    [InlineData(new[] { 1.0, 0, 5, 0, 4 }, new double[0])]
    [InlineData(new[] { 1.0, 0, -7, 6, 0 }, new[] { -3.0, 1, 2 })]
    [InlineData(new[] { 1.0, 0, -3, 2, 0 }, new[] { -2.0, 1 })]
    public void Quartics_give_their_real_roots(double[] c, double[] expected)
    {
        // Where the last coefficient is 0, x = 0 solves the equation too, but the expected count
        // and list leave it out: x(x-1)(x-2)(x+3) gives -3, 1 and 2. A double root is listed once,
        // as 1 is in the last row.
        var roots = new double[4];
        Assert.Equal(expected.Length, SolveQuartic(c[0], c[1], c[2], c[3], c[4], out roots[0], out roots[1], out roots[2], out roots[3]));
        // Slots without a root must hold NaN or infinity, because a finite leftover would survive
        // the filter and spoil the comparison. Sorting makes the order of the outputs irrelevant.
        Assert.Equal(expected, roots.Where(double.IsFinite).Order().Select(root => Math.Round(root, 6)));
    }

    [Fact]
    public void Every_solution_meets_its_target()
    {
        var random = new SeededRandom(3);
        for (var i = 0; i < 200; i++)
        {
            var (gun, drift) = (random.InsideUnitSphere() * 5, random.InsideUnitSphere() * 5);
            // Targets stay well inside the reach of 60 m/s, roughly 60² / 9.81 = 367 m on the
            // level, so both a flat and a lobbed arc exist in each round.
            var target = (random.OnUnitCircle() * random.Range(30f, 200)).AtHeight(random.Range(-5f, 20));

            Assert.Equal(2, solve_ballistic_arc(gun, 60, target, Gravity, out var flat, out var lobbed));
            Assert.True(flat.Y < lobbed.Y && Miss(flat, default, Gravity) < 0.02f && Miss(lobbed, default, Gravity) < 0.02f);
            Assert.Equal(2, solve_ballistic_arc(gun, 60, target, drift, Gravity, out flat, out lobbed));
            Assert.True(flat.Y < lobbed.Y && Miss(flat, drift, Gravity) < 0.02f && Miss(lobbed, drift, Gravity) < 0.02f);
            Assert.Equal(60, flat.Length(), 0.01f);
            // This solver chooses the gravity itself and returns it, so the miss has to be
            // measured with pull and not with Gravity.
            Assert.True(solve_ballistic_arc_lateral(gun, 20, target, 40, out flat, out var pull) && Miss(flat, default, pull) < 0.02f);
            Assert.True(
                solve_ballistic_arc_lateral(gun, 20, target, drift, 9, out flat, out pull, out _) && Miss(flat, drift, pull) < 0.02f);

            float Miss(Vector3 velocity, Vector3 targetVelocity, float gravity)
            {
                // Gravity acts only vertically, so horizontal distance over horizontal closing
                // speed gives the flight time: 100 m at 20 m/s takes 5 s. A velocity with a wrong
                // heading or height then shows up as distance from the moved target.
                var time = (target - gun).XZ().Length() / (velocity - targetVelocity).XZ().Length();
                return Vector3.Distance(gun + velocity * time - Vectors.Up * (gravity * time * time / 2), target + targetVelocity * time);
            }
        }
    }

    [Fact]
    public void What_cannot_be_reached_has_no_solution_and_without_gravity_there_is_a_direction()
    {
        // On the level 30 m/s carries 900 / 9.81 = 91.74 m. The target at 91.84 m is just out of
        // reach, and 0.99 of that, 90.92 m, is just within it.
        var beyond = Vectors.Forward * (ballistic_range(30, Gravity, 0) + 0.1f);
        Assert.Equal(0, solve_ballistic_arc(default, 30, beyond, Gravity, out _, out _));
        Assert.Equal(2, solve_ballistic_arc(default, 30, beyond * 0.99f, Gravity, out _, out _));
        // The next three have no solution for other reasons: the target flees faster than the
        // shot, flees exactly as fast as its lateral speed, or stands straight overhead with no
        // horizontal distance to cover.
        Assert.Equal(0, solve_ballistic_arc(default, 30, beyond / 2, Vectors.Forward * 40, Gravity, out _, out _));
        Assert.False(solve_ballistic_arc_lateral(default, 30, beyond, Vectors.Forward * 30, 5, out _, out _, out _));
        Assert.False(solve_ballistic_arc_lateral(default, 30, Vectors.Up, 5, out _, out _));
        // Without gravity the result is a unit direction and not a velocity of 30 m/s. The tuple
        // is evaluated from left to right, so direction is already assigned when it is read.
        Assert.Equal((1, Vectors.Forward), (solve_ballistic_arc(default, 30, beyond, 0, out var direction, out _), direction));
    }

    [Fact]
    public void A_guided_rocket_arches_inside_its_corridor_and_arrives()
    {
        var position = Vector3.Zero;
        var target = new Vector3(0, 1, 200);
        var rotation = Rotations.Euler(-20, 40, 0);
        float top = 0;
        var flight = new ProjectileDirectionData { InitialMagnitude = 200, OffsetScale = 0.5f };
        for (var step = 0; step < 600 && Vector3.Distance(position, target) > 1; step++)
        {
            var before = flight.LastPeekFraction;
            var direction = TrajectoryExtension.GetCurveTrajectorySteerDirection(ref flight, _Arch, position, target, rotation, 30, 0.02f);
            top = MathF.Max(top, position.Y);
            // 0.6 m is one step of 0.02 s at speed 30. The 600 steps allow 360 m of path for a
            // target 200 m away, so a rocket that circles fails.
            position += direction * 0.6f;
            rotation = Rotations.Look(direction);
            Assert.True(flight.LastPeekFraction >= before);
        }

        Assert.InRange(Vector3.Distance(position, target), 0, 1);
        Assert.InRange(top, 13, 16);
        // With position and target equal there is no direction to steer to, and the current
        // heading must come back unchanged.
        Assert.Equal(
            rotation.Forward(), TrajectoryExtension.GetCurveTrajectorySteerDirection(ref flight, _Arch, target, target, rotation, 30, 1));
    }

    [Fact]
    public void A_torpedo_settles_on_its_ray()
    {
        // Starts 5 m beside the ray and heading across it. 500 steps of 0.2 m make 100 m of path,
        // so Z > 80 leaves little room for weaving before it settles.
        var (position, direction) = (new Vector3(5, 0, -3), Vector3.UnitX);
        for (var step = 0; step < 500; step++)
        {
            var rotation = Rotations.Look(direction);
            direction = TrajectoryExtension.GetRayTrajectorySteerDirection(_Arch, position, rotation, default, Vector3.UnitZ, 10, 0.02f);
            position += direction * 0.2f;
        }

        Assert.True(MathF.Abs(position.X) < 0.05f && position.Z > 80, $"{position}");
    }

    /// <summary>
    /// 1.9 thousandths of a second become 1 and -1.9 become -1, where rounding down would give -2.
    /// Infinity is pinned to int.MinValue.
    /// </summary>
    [Theory]
    [InlineData(0.0019f, 1)]
    [InlineData(-0.0019f, -1)]
    [InlineData(float.PositiveInfinity, int.MinValue)]
    public void Seconds_become_ticks_towards_zero(float seconds, int ticks) => Assert.Equal(ticks, seconds.SecondsToTicks());
}
