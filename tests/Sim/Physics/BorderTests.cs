/*
 * Sails ships at the edge of an enclosed sea and checks that a living one is brought back while a
 * wreck is left alone. Enclose takes half extents around the origin and comes before the launch.
 * Two tests steer towards the edge and measure inside the run's callback; the bow test skips the
 * voyage and places the ship outside by hand.
 */
using Vantor.Bodies;
using Vantor.Entities;

namespace Zeph.Tests.Physics;

public sealed class BorderTests
{
    [Theory]
    [InlineData("tarrick", 0, 1)]
    [InlineData("tarrick", 45, 1)]
    [InlineData("tarrick", 30, 1)]
    [InlineData("tarrick", 180, -1)]
    [InlineData("empyrant", 0, 1)]
    [InlineData("empyrant", 45, 1)]
    [InlineData("strixalle", 90, 1)]
    [InlineData("skimmard", 45, 1)]
    public void A_ship_that_heads_out_is_turned_back_without_a_jolt(string name, float heading, float throttle)
    {
        const float Half = 300;
        using var trial = new SeaTrial();
        trial.Enclose(Half, Half);
        var course = Rotations.Euler(0, heading, 0).Forward() * throttle;
        // Dividing by the larger component starts each course 80 short of the nearest edge:
        // heading 30 gives (0.5, 0.866), scaled to about (127, 220). A ship at heading 180 with
        // throttle -1 backs out towards +Z.
        var ship = trial.Launch(name, course / MathF.Max(MathF.Abs(course.X), MathF.Abs(course.Z)) * (Half - 80), heading);
        trial.Steer(ship, throttle);
        var place = trial.Pose(ship).Position.XZ();
        var way = Vector2.Zero;
        float farthest = 0;
        trial.Run(throttle > 0 ? 110 : 170, () =>
        {
            var now = trial.Pose(ship).Position.XZ();
            var newWay = (now - place) * SeaTrial.StepsASecond;
            // The change between two successive velocities, times the steps in a second, is the
            // acceleration, and a jolt would push it over 3. The first velocity is compared with
            // rest.
            Assert.InRange(Vector2.Distance(way, newWay) * SeaTrial.StepsASecond, 0, 3);
            place = now;
            way = newWay;
            farthest = MathF.Max(farthest, Reach(now));
        });

        Assert.InRange(farthest, Half - 30, Half);
        // Stopping at the edge is not enough: she must end at least 10 further in than her
        // farthest point.
        Assert.InRange(Reach(place), 0, farthest - 10);
        Assert.InRange(trial.Speed(ship), 1.4f, 6);

        static float Reach(Vector2 place) => MathF.Max(MathF.Abs(place.X), MathF.Abs(place.Y));
    }

    [Theory]
    [InlineData("tarrick", 0, 5, 15)]
    [InlineData("empyrant", 0, 5, 15)]
    [InlineData("skimmard", 0, 5, 15)]
    [InlineData("tarrick", -1, 60, 90)]
    [InlineData("empyrant", -1, 60, 90)]
    [InlineData("skimmard", -1, 60, 90)]
    public void A_ship_counts_as_turned_until_she_sails_along_the_border_unless_she_is_steered_out(
        string name, float helm, float leastSeconds, float mostSeconds)
    {
        using var trial = new SeaTrial("clear");
        trial.Enclose(2000, 300);
        var ship = trial.Launch(name, new Vector3(-1500, 0, 230), heading: 45);
        trial.Steer(ship, throttle: 1);
        float seconds = 0;
        trial.Run(100, () =>
        {
            // The helm under test is laid only once the border has taken over, so the approach is
            // the same in each case.
            if (!trial.World.Get<ShipControlsData>(ship).IsTurnedByBorder)
                return;
            seconds += 1f / SeaTrial.StepsASecond;
            trial.Steer(ship, throttle: 1, helm);
        });
        Assert.InRange(seconds, leastSeconds, mostSeconds);
    }

    /// <summary>
    /// The bow goes out at a Z speed of 2. At 0.5 outside it keeps 1, at 1 it stops, and at 2 or 50
    /// it is limited to the 2 it came with.
    /// </summary>
    [Theory, InlineData(0.5f, 1), InlineData(1, 0), InlineData(2, -2), InlineData(50, -2)]
    public void A_bow_outside_is_put_onto_the_nearest_edge_and_never_thrown_back_faster_than_it_came(float outside, float speedAfter)
    {
        // A long map: the two corners nearest to this bow are those of the short edge, which it has not crossed.
        using var trial = new SeaTrial();
        trial.Enclose(1000, 100);
        var ship = trial.Launch();
        var rail = trial.World.Get<AimRailData>(ship);
        // The bow lies half the rail's length ahead of the centre, so this puts it at Z = 100 +
        // outside.
        var start = new Vector3(950, 0, 100 + outside - rail.Length / 2);
        trial.World.Place(ship, new TransformData(start));
        trial.World.Get<BodyVelocity>(ship).Linear = new Vector3(1, 0, 2);
        // A step of zero seconds lets the border act without any travel, so X must stay at exactly
        // 950.
        trial.World.Step(0);

        var (place, way) = (trial.Pose(ship).Position, trial.World.Get<BodyVelocity>(ship).Linear);
        Assert.Equal((950, 1), (place.X, way.X));
        Assert.Equal(MathF.Abs(speedAfter), MathF.Abs(way.Z), 0.01f);
        // Only a bow that is out by less than the rail's length must move by exactly that
        // distance; beyond it, the range below is the whole demand.
        if (outside < rail.Length)
            Assert.Equal(start.Z - outside, place.Z, 0.01f);
        Assert.InRange(place.Z, 0, 100 - rail.Length / 2 + 0.01f);
    }

    [Fact]
    public void A_wreck_may_drift_out()
    {
        using var trial = new SeaTrial();
        trial.Enclose(100, 100);
        var wreck = trial.Launch(place: new Vector3(0, 0, 120));
        trial.World.Add<DeadTag>(wreck);
        trial.Run(1);
        Assert.Equal(120, trial.Pose(wreck).Position.Z, 0.1f);
    }
}
