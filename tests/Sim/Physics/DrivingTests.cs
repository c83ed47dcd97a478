/*
 * Checks how ships answer throttle, helm, buffs, anchors and teleports. A test launches ships in
 * the trial that the fixture owns, sets a wish with Steer or writes components directly, steps the
 * world and reads velocity, heading or engine state. Some tests run two ships that differ in one
 * thing only, so what acts on both cancels out. xUnit builds a new instance for each test, so the
 * world and the launch counter start afresh.
 */
using Quill.Protocol;
using Vantor.Bodies;
using Vantor.Entities;

namespace Zeph.Tests.Physics;

public sealed class DrivingTests : IDisposable
{
    readonly SeaTrial _Trial = new();

    /// <summary>
    /// Number of ships launched by Moving, which uses it to give each one a berth of its own.
    /// </summary>
    int _Launched;

    World World => _Trial.World;

    public void Dispose() => _Trial.Dispose();

    /// <summary>
    /// Full astern reaches 1.53, nine tenths of the 1.7 that half ahead gives.
    /// </summary>
    [Theory, InlineData(0.5f, 1.7f), InlineData(-1, -1.53f)]
    public void Half_throttle_gives_half_speed_and_reverse_a_little_less(float throttle, float speed)
    {
        var ship = _Trial.Launch();
        _Trial.Steer(ship, throttle);
        _Trial.Run(40);
        Assert.Equal(speed, World.Get<ShipTrailViewData>(ship).LinearVelocity.Z, 0.03f);
    }

    [Fact]
    public void Full_ahead_pushes_with_less_than_half_its_force_while_the_ship_still_goes_astern()
    {
        Assert.Equal(0.45f, GainOfFullAhead(from: -0.2f) / GainOfFullAhead(from: 0.2f), 0.02f);

        // Returns the speed won by the engine alone: the drifting twin starts with the same
        // velocity and loses as much to the water, so subtracting it leaves the thrust. Both calls
        // share one world, where Moving keeps the four ships apart.
        float GainOfFullAhead(float from)
        {
            var driven = Moving(Vectors.Forward * from);
            var drifting = Moving(Vectors.Forward * from);
            _Trial.Steer(driven, throttle: 1);
            World.Step(1f / SeaTrial.StepsASecond);
            World.Step(1f / SeaTrial.StepsASecond);
            return World.Get<BodyVelocity>(driven).Linear.Z - World.Get<BodyVelocity>(drifting).Linear.Z;
        }
    }

    [Theory, InlineData(1.5f), InlineData(-1.5f)]
    public void A_sideways_slip_is_bent_back_to_the_keel_ahead_and_astern(float headway)
    {
        var steered = Moving(new Vector3(0.5f, 0, headway));
        var bladeless = Moving(new Vector3(0.5f, 0, headway));
        // A rudder without surface exerts no steering force, so the twin shows how much of the
        // slip the water stops by itself. The steered ship must lose more of it, whichever way she
        // moves.
        World.Get<Rudder>(World.Get<ShipControlsData>(bladeless).Rudder).SteerSurface = 0;
        _Trial.Run(0.1f);
        Assert.True(World.Get<BodyVelocity>(steered).Linear.X < World.Get<BodyVelocity>(bladeless).Linear.X);
    }

    [Fact]
    public void A_ship_at_rest_turns_on_its_helm_alone_and_stays_slow()
    {
        var ship = _Trial.Launch();
        _Trial.Steer(ship, throttle: 0, helm: -1);
        _Trial.Run(1);
        // Helm without throttle makes the engine run at 0.5, while the throttle for moving stays
        // 0. This is how a ship turns on the spot.
        Assert.Equal((0.5f, 0), (World.Get<ShipTrailViewData>(ship).EngineThrottle, World.Get<ShipTrailViewData>(ship).EngineMoveThrottle));
        _Trial.Run(20);
        Assert.InRange(_Trial.Pose(ship).Forward.Heading(), -90, -20);
        Assert.InRange(_Trial.Speed(ship), 0, 1.05f);
    }

    [Fact]
    public void The_rudder_crosses_from_the_wrong_side_at_double_speed_and_never_overshoots()
    {
        var ship = _Trial.Launch();
        // A reference, so the loop reads the live angle after each run without fetching the
        // component again.
        ref var rudder = ref World.Get<Rudder>(World.Get<ShipControlsData>(ship).Rudder);
        rudder.CurrentMaxRudderAngle = 30;
        rudder.CurrentRudderAngleSpeed = 10;
        // Each entry goes on from the angle the last one left. At 10 degrees a second, helm 1
        // gives -10 and then stops at the limit of -30. Helm -1 comes back at 20 a second, to -10.
        // With the helm centred, half a second takes 5 off, and the last entry has time to spare
        // but must halt at 0.
        foreach (var (helm, seconds, angle) in ((float, float, float)[])[(1, 1, -10), (1, 5, -30), (-1, 1, -10), (0, 0.5f, -5), (0, 2, 0)])
        {
            _Trial.Steer(ship, throttle: 0, helm);
            _Trial.Run(seconds);
            Assert.Equal(angle, rudder.CurrentRudderAngle, 0.001f);
        }
    }

    [Fact]
    public void Engines_stop_for_the_dead_and_for_all_when_the_match_is_over()
    {
        var (living, dead) = (_Trial.Launch(), _Trial.Launch(place: new Vector3(50, 0, 0)));
        _Trial.Steer(living, throttle: 1);
        _Trial.Steer(dead, throttle: 1);
        World.Add<DeadTag>(dead);
        World.Step();
        // One step is enough for the dead ship's throttle to drop to 0, while the living one keeps
        // hers until the match ends.
        Assert.Equal((1, 0), (World.EngineOf(living).Throttle, World.EngineOf(dead).Throttle));

        World.Create(new GameFinishedTag());
        World.Step();
        Assert.Equal(0, World.EngineOf(living).Throttle);
    }

    [Fact]
    public void After_the_match_a_ship_does_not_turn_on_the_spot_with_the_helm_that_was_last_laid()
    {
        var ship = _Trial.Launch();
        // The match is over before the helm is laid, so the wish stays in place for ten seconds
        // and must still not start the turn on the spot.
        World.Create(new GameFinishedTag());
        _Trial.Steer(ship, throttle: 0, helm: 1);
        _Trial.Run(10);
        Assert.Equal(0, World.Get<TransformData>(ship).Forward.Heading(), 0.1f);
    }

    [Fact]
    public void A_speed_buff_outlasts_the_new_engine_power_of_a_dive()
    {
        var submarine = _Trial.Launch("undrelle");
        // An absolute modification adds to the power, it does not multiply it. Diving raises
        // MaxEnginePower, and the final check of maximum + 0.5 shows that the buff is applied
        // again on top of the new value.
        World.Buffer<StatModificationElement>(submarine)
            .Add(new() { StatType = StatType.Speed, ModificationType = StatModificationType.NumericAbsolute, ModificationValue = 0.5f });
        _Trial.Run(1);
        var surfaced = World.EngineOf(submarine);
        World.Get<ShipDiveData>(submarine).Dive = true;
        _Trial.Run(1);

        var dived = World.EngineOf(submarine);
        Assert.True(dived.MaxEnginePower > surfaced.MaxEnginePower);
        Assert.Equal(dived.MaxEnginePower + 0.5f, dived.CurrentEnginePower, 0.001f);
    }

    [Fact]
    public void An_anchored_ship_keeps_place_and_heading_but_rides_the_waves()
    {
        // A wave of its own gives the ship something to ride; without it the check on the highest
        // point would have nothing to measure.
        World.SingletonBuffer<WaveDriver>().Add(new WaveDriver { Amplitude = 0.3f, Length = 8, Speed = 1, Direction = Vector3.UnitX });
        var ship = _Trial.Launch();
        World.Add(ship, new ShipAnchorData { ShipFixPosition = new Vector2(7, -3), ShipYRotation = 40 });
        _Trial.Steer(ship, throttle: 1, helm: 1);
        float highest = 0;
        _Trial.Run(15, () => highest = MathF.Max(highest, _Trial.Pose(ship).Position.Y));

        // Compared without tolerance: the anchor sets the place outright, against full throttle
        // and helm, and does not merely pull towards it.
        Assert.Equal(new Vector2(7, -3), _Trial.Pose(ship).Position.XZ());
        Assert.Equal(40, _Trial.Pose(ship).Forward.Heading(), 0.01f);
        Assert.InRange(highest, 0.1f, 0.5f);
    }

    [Fact]
    public void A_teleported_ship_lies_still_at_its_target_and_the_request_goes()
    {
        var ship = _Trial.Launch();
        _Trial.Steer(ship, throttle: 1, helm: 1);
        _Trial.Run(5);
        var target = new TransformData(new Vector3(100, 0, 200), Rotations.Euler(0, 90, 0));
        World.Create(new TeleportationData { TargetEntity = ship, TargetPosition = target.Position, TargetRotation = target.Rotation });
        // A request that names no target entity must neither disturb the ship nor remain in the
        // world.
        World.Create(new TeleportationData { CameraForward = Vectors.Right });
        World.Step();
        Assert.Equal((target, default), (_Trial.Pose(ship), World.Get<BodyVelocity>(ship)));

        // The requests are looked for only after a second step; the first one has to move the ship
        // and clear her velocity.
        World.Step();
        Assert.False(World.Any<TeleportationData>());
    }

    [Fact]
    public void A_teleported_helicopter_takes_its_squadron_along_in_formation()
    {
        var squadron = World.Create();
        // Members and slots are matched by index, so both buffers must be filled in the same
        // order.
        var members = World.AddBuffer<SquadronParticipantElement>(squadron);
        var slots = World.AddBuffer<SquadronFormationElement>(squadron);
        foreach (float x in (float[])[-4, 0, 4])
        {
            var helicopter = World.Create(new TransformData());
            World.Add<HelicopterTag>(helicopter);
            World.Add(helicopter, new OwnerData { Entity = squadron });
            World.Add(helicopter, new HelicopterAltitudeData { DefaultFlyAltitude = 12 });
            members.Add(new() { Entity = helicopter });
            slots.Add(new() { Entity = World.Create(new TransformData(new Vector3(x, 9, 1))) });
        }

        // The dead entry stays in the buffer. The third member must still use the third slot and
        // not move up into the gap.
        World.Destroy(members[1].Entity);
        World.Create(new TeleportationData
        {
            TargetEntity = members[0].Entity,
            TargetPosition = new Vector3(50, 1, 0),
            TargetRotation = Quaternion.Identity,
        });
        World.Step();
        // The slot shifts X and Z, but the height is the target's 1 plus the default altitude of
        // 12; the slot's own Y of 9 plays no part. So (50, 1, 0) with a slot at X = -4 gives (46,
        // 13, 1).
        Assert.Equal(new Vector3(46, 13, 1), _Trial.Pose(members[0].Entity).Position);
        Assert.Equal(new Vector3(54, 13, 1), _Trial.Pose(members[2].Entity).Position);
    }

    Entity Moving(Vector3 velocity)
    {
        // Berths lie 50 apart along X, in order of launch, so that ships under comparison do not
        // touch each other.
        var ship = _Trial.Launch(place: Vectors.Right * (50 * _Launched++));
        World.Get<BodyVelocity>(ship).Linear = velocity;
        return ship;
    }
}
