using Vantor.Entities;

namespace Zeph.Tests.Physics;

public sealed class SeakeepingTests : IDisposable
{
    readonly SeaTrial _Trial = new("storm");

    public void Dispose() => _Trial.Dispose();

    [Theory]
    [InlineData("undrelle")]
    [InlineData("alcyrane")]
    [InlineData("velnar")]
    public void With_the_rudder_centred_a_ship_keeps_any_course_through_a_storm(string name)
    {
        var ships = OnAllHeadings(name);
        _Trial.Run(3);
        var courses = ships.ConvertAll(ship => _Trial.Pose(ship).Forward.Heading());
        foreach (var ship in ships)
        {
            _Trial.Steer(ship, throttle: 1);
            if (_Trial.World.Has<ShipDiveData>(ship))
                _Trial.World.Get<ShipDiveData>(ship).Dive = true;
        }

        _Trial.Run(40);

        Assert.All(ships, (ship, i) => Assert.InRange(Maths.DeltaAngle(courses[i], _Trial.Pose(ship).Forward.Heading()), -4, 4));
    }

    [Fact]
    public void A_stopped_frigate_works_in_a_storm_but_does_not_ride_each_wave()
    {
        var ships = OnAllHeadings("velnar");
        float steepest = 0;

        _Trial.Run(30, () => steepest = MathF.Max(steepest, ships.Max(ship => MathF.Abs(_Trial.Pose(ship).Forward.Y))));

        Assert.InRange(MathF.Asin(steepest) * Maths.ToDegrees, 1, 3);
    }

    [Fact]
    public void A_storm_seldom_lifts_a_quarter_of_the_red_bottom_out_of_the_water()
    {
        const float Red = 0.8f / 7;
        var hull = ShipRoster.Require("tarrick").Hull;
        var ships = OnAllHeadings("tarrick");
        _Trial.Run(12);
        int bare = 0, all = 0;

        _Trial.Run(60, () =>
        {
            foreach (var ship in ships)
            {
                var stern = _Trial.Pose(ship).TransformPoint(new Vector3(0, -Red, -0.46f * hull.Length));
                bare += stern.Y - SeaAt(stern) > 0.25f * (hull.Draught - Red) ? 1 : 0;
                all++;
            }
        });

        Assert.InRange(100f * bare / all, 0, 4);
    }

    float SeaAt(Vector3 place)
    {
        var waves = _Trial.World.SingletonBuffer<WaveDriver>().Span;
        float time = _Trial.World.Singleton<ServerTime>().RoomSeconds;
        return OceanSampling.Sample(waves, time, place, OceanSampleOptions.PrecisePosition).Position.Y;
    }

    List<Entity> OnAllHeadings(string name) =>
        [.. Enumerable.Range(0, 8).Select(i => _Trial.Launch(name, Vectors.Right * 400 * i, heading: 45 * i))];
}
