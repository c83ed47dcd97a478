/*
 * Launches the shipped catalogue into one trial and measures speed, turn, heel, stability, diving
 * and sinking. LaunchFleet pairs each item with its entity in a Sailor, and the tests steer,
 * capsize or sink that list together. Class figures come from the promises; the other limits are
 * common to the ships under test. The handling test collects its faults in the sailors and reports
 * them at the end, while the others fail on an assertion directly.
 */
using Vantor.Entities;
using Zeph.Items.Records;

namespace Zeph.Tests.Physics;

/// <summary>Every ship of the roster against what its class promises. All sail at once, far apart.</summary>
public sealed class FleetHandlingTests
{
    /// <summary>
    /// Keyed by the class name inside the item's Id. A ship of a class that is not listed here
    /// fails with a missing key as soon as its promise is read.
    /// </summary>
    static readonly Dictionary<string, Promise> _Classes = new()
    {
        ["destroyer"] = new(TopSpeed: 3.4f, SecondsToNineTenths: 12, LeastTurn: 5, MostTurn: 6),
        ["frigate"] = new(3.3f, 12, 5, 6),
        ["cruiser"] = new(2.8f, 14, 2.7f, 3.3f),
        ["carrier"] = new(2.4f, 17, 1.7f, 2.3f),
        ["landing"] = new(2.4f, 17, 1.7f, 2.3f),
        ["submarine"] = new(2.65f, 11, 5, 7),
        ["wingship"] = new(5.1f, 9, 10.4f, 11.6f),
        ["hovercraft"] = new(4.45f, 9, 11.4f, 12.6f),
    };

    [Fact]
    public void Every_ship_lies_level_on_its_waterline_from_its_first_frame()
    {
        using var trial = new SeaTrial();
        var fleet = LaunchFleet(trial);
        // Checked during the run and not after it, so a hull that bobs or tips in its first frames
        // and then settles still fails.
        trial.Run(6, () => Assert.All(fleet, ship =>
        {
            Assert.InRange(trial.Pose(ship.Entity).Position.Y, -0.03f, 0.03f);
            Assert.InRange(trial.Tilt(ship.Entity), 0, 0.3f);
            Assert.InRange(trial.Speed(ship.Entity), 0, 0.01f);
        }));
    }

    [Fact]
    [Trait("Checks", "content")]
    public void Every_ship_gathers_speed_turns_and_heels_like_its_class()
    {
        using var trial = new SeaTrial();
        var fleet = LaunchFleet(trial);
        fleet.ForEach(ship => trial.Steer(ship.Entity, throttle: 1));
        // Starting from rest, the time spent below nine tenths is the time needed to reach them. A
        // ship that later falls back under that mark goes on counting.
        trial.Run(40, () => fleet.ForEach(ship =>
            ship.SecondsSlow += trial.Speed(ship.Entity) < 0.9f * ship.MaxVelocity ? trial.World.DeltaTime : 0));
        foreach (var ship in fleet)
        {
            // The content is held to the class first, and the sailing to the content after it. A
            // wrong number in an item and a wrong result at sea are thus reported apart.
            ship.ExpectNear("handling.maxVelocity", ship.MaxVelocity, ship.Promise.TopSpeed, 0.151f);
            ship.ExpectNear("handling.dragValue[2]: the speed that it reaches", trial.Speed(ship.Entity), ship.MaxVelocity, 0.06f);
            ship.ExpectNear("handling.dragValue[2]: the seconds to nine tenths of its speed",
                ship.SecondsSlow, ship.Promise.SecondsToNineTenths, 0.7f);
            ship.ExpectNear("handling: its turn with the rudder amidships", trial.Pose(ship.Entity).Forward.Heading(), 0, 1.5f);
            ship.ExpectNear("handling: its height above the water", trial.Pose(ship.Entity).Position.Y, ship.Glides ? 1 : 0, 0.05f);
        }

        // The second leg starts from full speed; thirty seconds of full helm let the turn become
        // steady before rate, speed and heel are read.
        fleet.ForEach(ship => trial.Steer(ship.Entity, throttle: 1, helm: 1));
        trial.Run(30);
        foreach (var ship in fleet)
        {
            ship.Expect("handling.maxRudderAngle or hull.length: its turn in degrees a second", trial.TurnRate(ship.Entity),
                ship.Promise.LeastTurn, ship.Promise.MostTurn);
            ship.Expect("handling.maxRudderAngle: the share of its speed in a turn",
                trial.Speed(ship.Entity) / ship.MaxVelocity, 0.6f, 0.95f);

            // A hull heels out of its turn; a wing ship banks into it.
            ship.Expect("handling.rollCoeff: its heel in a turn", trial.Heel(ship.Entity) * (ship.Glides ? 1 : -1), 1.5f, 10);
        }

        // Joins the faults of the whole fleet, so one run shows everything that has to be tuned.
        Findings.AssertNone([.. fleet.SelectMany(ship => ship.Faults)]);
    }

    [Theory, InlineData(180), InlineData(-130)]
    public void Every_capsized_ship_rights_itself(float roll)
    {
        using var trial = new SeaTrial();
        var fleet = LaunchFleet(trial);
        // Only the rotation is written. A roll of 180 has no nearer side to come up on, while -130
        // has one.
        fleet.ForEach(ship => trial.World.Get<TransformData>(ship.Entity).Rotation = Rotations.Euler(0, 0, roll));
        trial.Run(12);
        Assert.All(fleet, ship => Assert.InRange(trial.Tilt(ship.Entity), 0, 2));
    }

    /// <summary>All fixed steps of a frame share one sample of the sea, so slow frames are the harder case.</summary>
    [Theory, InlineData(60), InlineData(4)]
    public void No_ship_capsizes_or_is_swamped_by_hard_rudder_in_a_storm(int framesASecond)
    {
        using var trial = new SeaTrial("storm") { FramesASecond = framesASecond };
        var fleet = LaunchFleet(trial);
        // The first leg goes straight to gather speed; after that the helm is thrown from one side
        // to the other, which is harder than a single turn.
        foreach (float helm in (float[])[0, 1, -1, 1])
        {
            fleet.ForEach(ship => trial.Steer(ship.Entity, throttle: 1, helm));
            trial.Run(15, () => fleet.ForEach(ship =>
            {
                var (tilt, height) = (trial.Tilt(ship.Entity), trial.Pose(ship.Entity).Position.Y);
                // The upper limit leaves room for ships that glide at a height of 1. Written as a
                // negated range, the height test also fails on NaN.
                if (tilt > 22 || height is not (> -0.8f and < 1.3f))
                    Assert.Fail($"{ship} lies over by {tilt}° at a height of {height} m.");
            }));
        }
    }

    [Fact]
    public void Every_submarine_dives_to_five_metres_keeps_its_speed_there_and_surfaces()
    {
        using var trial = new SeaTrial("clear");
        var submarines = LaunchFleet(trial, item => item.Diving is not null);
        // Assert.All passes on an empty list, so the count proves that the filter found its boats.
        // It has to change when a submarine joins or leaves the catalogue.
        Assert.Equal(4, submarines.Count);
        trial.Run(1);
        // Diving comes first, so the second pass surfaces from real depth.
        foreach (bool dive in (bool[])[true, false])
        {
            foreach (var submarine in submarines)
            {
                trial.Steer(submarine.Entity, throttle: 1);
                trial.World.Get<ShipDiveData>(submarine.Entity).Dive = dive;
            }

            trial.Run(dive ? 35 : 20);
            Assert.All(submarines, submarine =>
            {
                Assert.Equal(dive ? -5 : 0, trial.Pose(submarine.Entity).Position.Y, 0.5f);
                Assert.Equal(dive, trial.World.Get<ShipDiveData>(submarine.Entity).IsUnderWater);
                Assert.Equal(submarine.MaxVelocity, trial.Speed(submarine.Entity), 0.15f);
                Assert.InRange(trial.Tilt(submarine.Entity), 0, 5);
            });
        }
    }

    [Theory, InlineData(1), InlineData(-1)]
    public void Every_wreck_lists_to_the_side_that_was_hit_and_is_gone_in_a_minute_and_a_half(int side)
    {
        using var trial = new SeaTrial();
        var fleet = LaunchFleet(trial);
        trial.Run(0.1f);
        foreach (var ship in fleet)
        {
            var shape = ship.Item.Model;
            // A point on the ship's side, half a beam from the keel and a tenth of her length
            // ahead of the centre, turned from hull into world coordinates. The side is 1 or -1.
            var hit = trial.Pose(ship.Entity).TransformPoint(new Vector3(side * shape.Beam / 2, 0, 0.1f * shape.Length));
            // Hit and death are both added before the next step, so the flooding can start from
            // the struck side.
            trial.World.Add(ship.Entity, new FatalDamageData { HitPosition = hit });
            trial.World.Add<DeadTag>(ship.Entity);
        }

        trial.Run(12);
        // Multiplying by the side makes a list towards the hit positive for both cases; a wreck
        // that leans the other way gives a negative value and fails.
        Assert.All(fleet, ship => Assert.InRange(side * trial.Heel(ship.Entity), 1, 45));
        // After 12 seconds the wrecks only list. The 78 that follow make up the minute and a half,
        // and by then they lie at least 8 deep.
        Assert.False(trial.World.Any<SinkShipData>());
        trial.Run(78);
        Assert.All(fleet, ship => Assert.InRange(trial.Pose(ship.Entity).Position.Y, -60, -8));
    }

    /// <summary>
    /// Ships lie 200 apart along X: the first at -2600, the fourteenth at 0. The index is taken
    /// after the filter, so a selection closes up without gaps.
    /// </summary>
    static List<Sailor> LaunchFleet(SeaTrial trial, Func<ShipItem, bool>? only = null) =>
    [
        .. ItemCatalogue.Shipped.All<ShipItem>().Where(only ?? (_ => true))
            .Select((item, index) => new Sailor(item, trial.Launch(item.Id, new Vector3(200 * (index - 13), 0, 0)))),
    ];

    /// <summary>Metres a second, seconds, and degrees a second at full rudder.</summary>
    sealed record Promise(float TopSpeed, float SecondsToNineTenths, float LeastTurn, float MostTurn);

    sealed record Sailor(ShipItem Item, Entity Entity)
    {
        /// <summary>
        /// The third part of the Id between underscores. An Id with fewer parts throws here.
        /// </summary>
        public string Class => Item.Id.Split('_')[2];
        public Promise Promise => _Classes[Class];
        public float MaxVelocity => Item.Handling.MaxVelocity;
        public bool Glides => Item.GlideSpeedRange is not null;

        /// <summary>How long it has sailed below nine tenths of its top speed.</summary>
        public float SecondsSlow { get; set; }

        public List<string> Faults { get; } = [];

        public void ExpectNear(string what, float value, float middle, float margin) =>
            Expect(what, value, middle - margin, middle + margin);

        public void Expect(string what, float value, float least, float most)
        {
            // The bounds themselves are allowed. The negated form also catches NaN, for which a
            // plain test for too small or too large would be false.
            if (!(value >= least && value <= most))
                Faults.Add($"content/Items/{Item.Id}.json: {what} is {value:0.###}, and must be {least:0.##} to {most:0.##} for a {Class}");
        }

        public override string ToString() => Item.Id;
    }
}
