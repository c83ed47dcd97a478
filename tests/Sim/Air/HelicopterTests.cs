/*
 * Flies helicopters in a physics trial to check their steering, height keeping, take-off and
 * wrecks, both for local ones and for copies of another client's. Made creates a helicopter that
 * is still held on deck, and Flying releases it at once. Tests then set the stick or the look
 * direction, run some seconds and read pose, velocity or engine power, sometimes in every frame.
 * The trial is new for each test and disposed after it.
 */
using Vantor.Bodies;
using Vantor.Entities;
using Zeph.Air.Helicopters;
using Zeph.Models.Land;

namespace Zeph.Tests.Air;

public sealed class HelicopterTests : IDisposable
{
    /// <summary>
    /// The height each helicopter is told to keep, so also the height the tests expect above sea or
    /// ground.
    /// </summary>
    const float Clearance = 6;

    readonly SeaTrial _Trial = new(
        moreSystems: EntityTypes.Systems.Where(system => system.Namespace == typeof(HelicopterMoveSystem).Namespace));

    World World => _Trial.World;

    public void Dispose() => _Trial.Dispose();

    [Theory]
    [InlineData(0, 1, 6.9f, 15, 0)]
    [InlineData(0, -1, 5.3f, -11, 0)]
    [InlineData(1, 0, 5.3f, 0, -21)]
    [InlineData(0, 0, 0, 0, 0)]
    public void It_flies_where_the_stick_points_leans_into_it_and_holds_its_height(
        float right, float ahead, float speed, float pitch, float roll)
    {
        // It starts at 2, below its flying height, so it has to climb to 6 as well as keep it.
        var helicopter = Flying(Vectors.Up * 2);
        World.Get<MoveData>(helicopter).Value = new Vector2(right, ahead);

        _Trial.Run(8);

        var angles = _Trial.Pose(helicopter).Rotation.ToEuler();
        Assert.InRange(Vector3.Distance(new Vector3(right, 0, ahead) * speed, World.Get<BodyVelocity>(helicopter).Linear), 0, 0.2f);
        Assert.Equal(Clearance, _Trial.Pose(helicopter).Position.Y, tolerance: 0.2f);
        // DeltaAngle brings the angle to the range around zero, so that 349 compares as -11.
        Assert.Equal(pitch, Maths.DeltaAngle(0, angles.X), tolerance: 1.5f);
        Assert.Equal(roll, Maths.DeltaAngle(0, angles.Z), tolerance: 1.5f);
    }

    [Fact]
    public void It_turns_to_where_it_is_to_look_without_swinging_past()
    {
        var helicopter = Flying(Vectors.Up * Clearance);
        World.Get<SquadronParticipantMoveTaskData>(helicopter).LookDirection = Vectors.Right;
        float furthest = 0;

        _Trial.Run(3, () => furthest = MathF.Max(furthest, _Trial.Pose(helicopter).Forward.Heading()));

        // Right is heading 90. It must end at 85 or more, and the furthest it ever turned may pass
        // the goal by no more than 7 degrees.
        Assert.InRange(_Trial.Pose(helicopter).Forward.Heading(), 85, furthest);
        Assert.InRange(furthest, 85, 97);
    }

    [Fact]
    public void Another_clients_helicopter_leans_by_its_speed()
    {
        var helicopter = Flying(Vectors.Up * Clearance);
        // With the tags swapped the helicopter counts as another client's, and its lean has to
        // come from its speed.
        World.Remove<LocalTag>(helicopter);
        World.Add<RemoteTag>(helicopter);
        World.Get<MoveData>(helicopter).Value = Vector2.UnitY;

        _Trial.Run(5);

        Assert.InRange(_Trial.Pose(helicopter).Rotation.ToEuler().X, 15, 20);
    }

    [Fact]
    public void The_engine_of_another_clients_helicopter_works_as_hard_as_its_own_client_says()
    {
        var helicopter = Flying(Vectors.Up * Clearance);
        var copy = Flying(new Vector3(50, Clearance, 0));
        World.Remove<LocalTag>(copy);
        World.Add<RemoteTag>(copy);
        World.Get<NetworkMovementInput>(copy).ShouldUpdate = true;
        foreach (float stick in (float[])[1, -1, 0])
        {
            World.Get<MoveData>(helicopter).Value = new Vector2(0, stick);
            // The copy gets no stick, only the other's velocity in every frame, so it must work
            // out the engine power from the motion. The three sticks follow one another on the
            // same pair, and 8 seconds let each settle.
            _Trial.Run(8, () => World.Get<BodyVelocity>(copy).Linear = World.Get<BodyVelocity>(helicopter).Linear);
            Assert.Equal(PowerOf(helicopter), PowerOf(copy), 0.2f);
        }

        float PowerOf(Entity pawn) => World.Get<HelicopterMovementData>(pawn).CurrentMovePower;
    }

    [Theory]
    [InlineData(0)]
    [InlineData(90)]
    [InlineData(180)]
    [InlineData(270)]
    public void At_full_speed_it_climbs_over_the_steepest_island(float heading)
    {
        var map = MapLayout.Load("map_3_nordic");
        var island = map.Islands[3];
        LandObjects.Build(map);
        var way = Rotations.Euler(0, heading, 0).Forward();
        // It starts 110 before the island. At 6.9 it covers about 220 in the 32 seconds, which
        // takes it right across.
        var helicopter = Flying(island.Place.AtHeight(Clearance) - way * 110, heading);
        World.Get<MoveData>(helicopter).Value = Vector2.UnitY;
        float least = float.MaxValue;

        _Trial.Run(32, () =>
        {
            var position = _Trial.Pose(helicopter).Position;
            Assert.False(_Trial.IsTouched(helicopter), $"It touches the ground at {position}.");
            // Where the ground lies below the sea, the height is measured from the surface at 0.
            least = MathF.Min(least, position.Y - MathF.Max(0, map.Terrain.HeightAt(position.XZ())));
        });

        // The peaks that are seen are sharper than the ground that is touched.
        Assert.InRange(least, 0, Clearance);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(-1)]
    public void One_that_starts_below_an_arch_comes_out_below_it(float ahead)
    {
        var map = MapLayout.Load("map_1_archipelago");
        var arch = map.Arches[0];
        LandObjects.Build(map);
        var span = Rotations.Euler(0, arch.Heading, 0).Forward() * arch.Span;
        // The start is halfway along the span at height 2, facing across it. An arch taken for
        // ground to climb over would drive the helicopter up into the rock.
        var helicopter = Flying((arch.Place.AtHeight(0) + span / 2).WithY(2), arch.Heading - 90);
        World.Get<MoveData>(helicopter).Value = new Vector2(0, ahead);

        _Trial.Run(8, () => Assert.False(_Trial.IsTouched(helicopter), $"It touches the rock at {_Trial.Pose(helicopter).Position}."));

        Assert.Equal(Clearance, _Trial.Pose(helicopter).Position.Y, tolerance: 1);
    }

    [Fact]
    public void Helicopters_leave_a_second_apart_and_one_that_is_lost_on_deck_holds_nobody_up()
    {
        var queue = World.AddBuffer<HelicopterTakeOffQueueElement>(World.Create());
        // Made leaves them blocked, so it is the queue that has to release them.
        List<Entity> helicopters = [Made(Vectors.Up), Made(Vectors.Up), Made(Vectors.Up)];
        helicopters.ForEach(helicopter => queue.Add(new HelicopterTakeOffQueueElement { Entity = helicopter }));
        World.Destroy(helicopters[1]);

        _Trial.Run(0.9f);
        Assert.InRange(_Trial.Pose(helicopters[0]).Position.Y, 2, Clearance);
        // The third has not moved after 0.9 seconds. It is free after 1.2, so the lost one took no
        // turn of its own, which would have cost another second.
        Assert.Equal(1, _Trial.Pose(helicopters[2]).Position.Y);
        _Trial.Run(0.3f);
        Assert.False(World.IsEnabled<BlockSpawnData>(helicopters[2]));
    }

    [Fact]
    public void A_wreck_spins_and_sinks_ever_faster_even_if_it_had_not_taken_off()
    {
        // Made rather than Flying, so the wreck is still blocked as on deck.
        var wreck = Made(Vectors.Up * 20);
        World.Get<BodyData>(wreck).GravityFactor = 0;
        World.Add<DeadTag>(wreck);

        _Trial.Run(1);
        Assert.InRange(_Trial.Pose(wreck).Position.Y, 19.5f, 20);
        Assert.True(_Trial.TurnRate(wreck) > 0);
        _Trial.Run(4);
        // It falls at most 0.5 in the first second but 9 to 12 in five. A steady fall would give
        // 2.5 at most, so the speed must grow.
        Assert.InRange(_Trial.Pose(wreck).Position.Y, 8, 11);
    }

    Entity Made(Vector3 place, float heading = 0)
    {
        var template = World.Prototypes.Get(PrefabPaths.Ships + "pawn_helicopter_dranet");
        var helicopter = World.Instantiate(template, place, Rotations.Euler(0, heading, 0));
        World.Add<LocalTag>(helicopter);
        World.Get<HelicopterAltitudeData>(helicopter).DefaultFlyAltitude = Clearance;
        // Looking along its own heading keeps it from turning away before a test asks for it.
        World.Get<SquadronParticipantMoveTaskData>(helicopter).LookDirection = Rotations.Euler(0, heading, 0).Forward();
        return helicopter;
    }

    Entity Flying(Vector3 place, float heading = 0)
    {
        var helicopter = Made(place, heading);
        World.Disable<BlockSpawnData>(helicopter);
        return helicopter;
    }
}
