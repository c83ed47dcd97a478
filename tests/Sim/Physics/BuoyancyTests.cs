/*
 * Checks what holds hulls up and what takes them down: the lift of one sensor, boats in a storm, a
 * drag buff and wrecks that flood. The first test calls the lift calculation directly; the others
 * run a trial, change components between runs and read the outcome from the world. A wreck begins
 * with DeadTag, and its sensor entities carry SinkSensorData only after a following step, so the
 * flooding tests step before they look.
 */
using Vantor.Bodies;
using Vantor.Entities;
using Zeph.Physics.Floating;

namespace Zeph.Tests.Physics;

public sealed class BuoyancyTests
{
    /// <summary>
    /// Lift scales with the normal's Y: 0.9 of 16.35 is 14.715. It vanishes at a height of 0.6 or
    /// with no integrity, and a sensor at -10 gets about 3.14 times the lift of one at the surface.
    /// </summary>
    [Theory]
    [InlineData(0, 1, 1, 16.35f)]
    [InlineData(-10, 1, 1, 51.339f)]
    [InlineData(0.6f, 1, 1, 0)]
    [InlineData(-10, 0, 1, 0)]
    [InlineData(0, 1, 0.9f, 14.715f)]
    public void Lift_grows_with_depth_and_goes_with_integrity_and_slope(float height, float integrity, float normalY, float lift)
    {
        var place = new Vector3(0, height, 0);
        var sensor = new BuoyancySensor
        {
            WorldPosition = place,
            Integrity = integrity,
            SubmersionRate = BuoyancySubmersionTool.CalculateSubmersionRate(place, 1, 0),
        };
        var water = new OceanSampler { Result = { Normal = new Vector3(0, normalY, 0) } };
        var impulse = BuoyancySubmersionTool.CalculateSubmersionImpulse(new(0, -9.81f, 0), water, sensor, new() { Volume = 1 }, 1, 1 / 30f);
        Assert.Equal(lift, impulse.Y, 0.001f);
    }

    [Theory, InlineData("embrand"), InlineData("lookwell"), InlineData("sownet"), InlineData("tendrick")]
    public void An_escort_boat_keeps_its_feet_and_its_speed_in_a_storm(string name)
    {
        using var trial = new SeaTrial("storm");
        var boat = trial.World.Instantiate(trial.World.Prototypes.Get($"{PrefabPaths.Ships}pawn_satellite_{name}"));
        // The centred helm comes last, because the speed check after the loop needs 20 seconds of
        // straight sailing to win back what the turns cost.
        foreach (float helm in (float[])[1, -1, 0])
        {
            trial.Steer(boat, throttle: 1, helm);
            trial.Run(20, () => Assert.InRange(trial.Tilt(boat), 0, 30));
        }

        Assert.Equal(trial.World.Get<ShipTrailViewData>(boat).EngineMaxVelocity, trial.Speed(boat), 0.4f);
    }

    [Fact]
    public void A_drag_buff_brakes_the_ship_and_fades_when_it_ends()
    {
        using var trial = new SeaTrial();
        var (braked, free) = (trial.Launch(), trial.Launch(place: new Vector3(50, 0, 0)));
        trial.Run(1);
        // Both ships get the same speed after settling, so the gap two seconds later comes from
        // the buff alone.
        foreach (var ship in (Entity[])[braked, free])
            trial.World.Get<BodyVelocity>(ship).Linear = new Vector3(0, 0, 3);
        trial.World.Get<BuoyantBody>(braked).BustDrag = 2;
        trial.Run(2);
        Assert.True(trial.Speed(braked) < 0.4f * trial.Speed(free));

        trial.World.Get<BuoyantBody>(braked).BustDrag = 0;
        trial.World.Step();
        // The drag in force follows BustDrag gradually. One step takes off 24 * 0.2 / 30 = 0.16,
        // leaving 1.84; at that rate it is gone after 13 steps, and it must stop at exactly 0 and
        // not swing below.
        Assert.Equal(2 - 24 * 0.2f / 30, trial.World.Get<BuoyantBody>(braked).CurrentBustDrag, 0.001f);
        trial.Run(1);
        Assert.Equal(0, trial.World.Get<BuoyantBody>(braked).CurrentBustDrag);
    }

    [Fact]
    public void A_hull_without_sensors_draft_or_rudder_breaks_nothing()
    {
        using var trial = new SeaTrial();
        var ship = trial.Launch("undrelle");
        // Empties the sensor buffer and zeroes draft, origin mass and rudder limit, so that
        // calculations which use them meet their degenerate input together.
        trial.World.Buffer<BuoyancySensorElement>(ship).Clear();
        trial.World.Get<BuoyantBody>(ship).ShipDraft = 0;
        trial.World.Get<ShipDiveData>(ship).OriginMass = 0;
        trial.World.Get<Rudder>(trial.World.Get<ShipControlsData>(ship).Rudder).CurrentMaxRudderAngle = 0;
        trial.Steer(ship, throttle: 1, helm: 1);
        trial.Run(1);

        // Requests to recalculate must be consumed even for such a hull; a tag left behind would
        // mean that a system gave up on it.
        Assert.False(trial.World.Any(Query.Everything.Any<RecalculateVolumeTag, RecalculateCenterOfMassTag, RecalculateEnginePowerTag>()));
    }

    [Fact]
    public void A_wreck_whose_last_blow_nobody_saw_founders_alike_wherever_it_is()
    {
        using var trial = new SeaTrial();
        // The ships lie on opposite sides of the world's origin and carry no hit position. A
        // choice of flooded sensors that leaned on world coordinates would differ between them.
        Entity[] ships = [trial.Launch(place: new Vector3(0, 0, 300)), trial.Launch(place: new Vector3(0, 0, -300))];
        Array.ForEach(ships, ship => trial.World.Add<DeadTag>(ship));
        trial.World.Step();
        Assert.Equal(Flooding(ships[0]), Flooding(ships[1]));

        List<bool> Flooding(Entity ship) =>
            [.. trial.World.Buffer<BuoyancySensorElement>(ship).Select(sensor => trial.World.Has<SinkSensorData>(sensor.Entity))];
    }

    [Fact]
    public void A_wing_ship_that_sinks_at_full_speed_comes_down_on_the_water_as_she_slows()
    {
        using var trial = new SeaTrial();
        var ship = trial.Launch("strixalle");
        trial.Steer(ship, throttle: 1);
        trial.Run(25);
        // At full speed a wing ship rides 1 above the water, so the wreck has a height to lose.
        Assert.Equal(1, trial.Pose(ship).Position.Y, 0.05f);

        trial.World.Add<DeadTag>(ship);
        trial.Run(6);
        Assert.InRange(trial.Pose(ship).Position.Y, -0.5f, 0);
    }

    [Fact]
    public void A_wreck_that_is_taken_away_while_it_floods_leaves_nothing_behind()
    {
        using var trial = new SeaTrial();
        // Counted before the launch, so that entities which come with the ship, or are made while
        // it floods, must be gone as well.
        int before = trial.World.Count(Query.Everything);
        var ship = trial.Launch();
        trial.World.Add<DeadTag>(ship);
        trial.World.Step();
        // Proves that flooding is under way when the ship is removed; without it the final count
        // could pass without testing the clean-up.
        Assert.Equal(4, trial.World.Count<SinkSensorData>());

        trial.World.Add<RemoveTag>(ship);
        trial.Run(2);
        Assert.Equal(before, trial.World.Count(Query.Everything));
    }
}
