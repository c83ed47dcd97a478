/*
 * Runs tasks from tree texts against a real battle and checks their status, what they write to the
 * blackboard and the orders they leave on the carrier. Read puts the shared variable declarations
 * before a task, sets the carrier as the controlled entity and builds the tree; the test then
 * ticks its root. A tree that is ticked again keeps its state, which the tests on waiting, traps
 * and going astern rely on. For steering, the tests write poses and velocities into the world, let
 * the battle run briefly, tick, and read MoveData, where X is the rudder and Y the throttle.
 */
using Quill.Protocol;
using Quill.Referee.Pawns;
using Vantor.Behaviour;
using Vantor.Bodies;
using Vantor.Entities;
using VantorDI;
using Zeph.Air;
using Zeph.Bots;
using Zeph.Core;
using Zeph.Lifecycle;
using Zeph.Weapons;

namespace Zeph.Tests.Bots;

/// <summary>Tasks that tree files can name, on a frigate east of an island and a carrier west of it.</summary>
public sealed class TreeTaskTests : IDisposable
{
    /// <summary>
    /// The blank line at the end gives the text a closing line break, so that the task which Read
    /// appends starts on a line of its own.
    /// </summary>
    const string Variables = """
        variable ControlledEntity EntityAIData
        variable IdAIData IdAIData
        variable Target EntityAIData
        variable Found EntityAIData
        variable Kind BotType
        variable Place Vector3
        variable Number int
        variable Id uint
        variable IsStack bool

        """;

    /// <summary>
    /// The two ships face each other along X, 260 apart, with the island between them. The carrier
    /// is ship 1 and belongs to player 1.
    /// </summary>
    readonly TestBattle _Battle = TestBattle.Range(new PlacedShip("velnar", 490, -150, -90), new PlacedShip("empyrant", 230, -150, 90, Team: 1));

    Entity Carrier => _Battle.Ship(1);

    public void Dispose() => _Battle.Dispose();

    [Fact]
    public void A_tree_can_choose_among_the_pawns_of_its_player()
    {
        uint id = _Battle.ShipId(1);
        // Three ways to ask for a pawn, with one answer: main pawn, random pawn and the pawn of
        // the controlled entity all have to be the carrier.
        foreach (string task in (string[])["SelectMainPawn", "SelectRandomPawn", "SelectPawnByEntity InputEntity=$ControlledEntity"])
        {
            var tree = Read(task + " OutputEntity=$Found OutputPawnType=$Kind");
            Assert.Equal(Status.Success, tree.Root.Tick());
            Assert.Equal((Carrier, BotType.Carrier), (EntityIn(tree, "Found"), tree.Blackboard.Get<BotType>("Kind")));
        }

        var byId = Read("SetEntityDataById LookingId=$Id OutputEntity=$Found");
        // As long as no id is set the task stays Running and does not fail, so a tree can wait for
        // the id. The same tree succeeds once it is there.
        Assert.Equal(Status.Running, byId.Root.Tick());
        byId.Blackboard.Set("Id", id);
        Assert.Equal(Status.Success, byId.Root.Tick());
        Assert.Equal(Carrier, EntityIn(byId, "Found"));

        var squadron = _Battle.World.Create(default(SquadronTag));
        // The carrier comes second, so a task that took the first participant for the leader would
        // give the frigate. Without the tag on either, the task fails.
        _Battle.World.AddBuffer<SquadronParticipantElement>(squadron)
            .AddRange(new() { Entity = _Battle.OwnShip }, new() { Entity = Carrier });
        var leader = Read("GetSquadronLeader SquadronEntity=$Target OutputEntity=$Found", target: squadron);
        Assert.Equal(Status.Failure, leader.Root.Tick());
        _Battle.World.Add<SquadronLeaderTag>(Carrier);
        Assert.Equal(Status.Success, leader.Root.Tick());
        Assert.Equal(Carrier, EntityIn(leader, "Found"));
    }

    [Fact]
    public void A_tree_knows_what_lies_ahead_what_land_hides_and_which_weapons_a_lesson_wants()
    {
        Assert.Equal(Status.Success, Read("ForwardLookAtTarget").Root.Tick());
        // The target is the frigate, and the island lies between her and the carrier.
        Assert.Equal(Status.Failure, Read("HaveDirectVision").Root.Tick());
        Assert.Equal(Status.Success, Read("EntityValid").Root.Tick());
        Assert.Equal(Status.Failure, Read("PreferredBotWeaponType TargetBotWeaponType=Rocket").Root.Tick());
        // The wish is kept in the service and not in the tree, so a newly read tree sees it too.
        _Battle.Get<AIService>().TargetBotWeaponType = PreferredBotWeaponType.Rocket;
        Assert.Equal(Status.Success, Read("PreferredBotWeaponType TargetBotWeaponType=Rocket").Root.Tick());

        // Due north of the carrier, who heads east: 90 degrees off her bow, and so not ahead.
        var north = _Battle.World.Create(new WorldMatrix(Matrix4x4.CreateTranslation(230, 0, 0)));
        Assert.Equal(Status.Failure, Read("ForwardLookAtTarget", target: north).Root.Tick());
        _Battle.World.Destroy(north);
        // The blackboard still holds the handle, but the entity behind it is gone.
        Assert.Equal(Status.Failure, Read("EntityValid", target: north).Root.Tick());
    }

    [Fact]
    public void A_tree_can_pull_the_trigger_and_let_it_go_and_finds_the_launcher_of_a_kind_of_aircraft()
    {
        Read("StartShoot").Root.Tick();
        // The trigger is a state on the ship: it stays pulled until another task lets it go, even
        // one from another tree.
        Assert.True(_Battle.World.Get<FireData>(Carrier).Fire);
        Read("FinishShoot").Root.Tick();
        Assert.False(_Battle.World.Get<FireData>(Carrier).Fire);

        var launcher = Read("ChoosePawnLauncher PawnType=Airplane SelectedWeaponGroupId=$Number SquadronId=$Id");
        Assert.Equal(Status.Success, launcher.Root.Tick());
        // The task gives only a squadron id, so the kind is checked on the squadron's first
        // aircraft.
        uint aircraft = _Battle.Get<ISquadronInfoService>().GetSquadronParticipants(launcher.Blackboard.Get<uint>("Id"))[0];
        Assert.Equal(PawnType.Airplane, _Battle.Get<IPawnService>().GetPawnType(aircraft));
        Assert.Equal(Status.Failure, Read("ChoosePawnLauncher PawnType=Ship SelectedWeaponGroupId=$Number SquadronId=$Id").Root.Tick());
    }

    [Fact]
    public void A_tree_can_wait_reckon_and_roam()
    {
        var wait = Read("CheckTimeUp WaitRangeMap=[[0,2],[1,2]]");
        Assert.Equal(Status.Failure, wait.Root.Tick());
        // Both pairs end in 2, so 2.1 is past the longest wait. The same tree must be ticked
        // again, because a fresh one would begin its wait anew.
        _Battle.Wait(2.1);
        Assert.Equal(Status.Success, wait.Root.Tick());

        // With 7 and 2, Divide gives 3 because the fields are whole numbers, and Set takes ValueB
        // and leaves ValueA out.
        foreach (var (operation, result) in (ReadOnlySpan<(string, int)>)[("Add", 9), ("Subtract", 5), ("Divide", 3), ("Set", 2)])
        {
            var sum = Read($"ComputeBlackboardFields Result=$Number ValueA=7 ValueB=2 Operation={operation}");
            sum.Root.Tick();
            Assert.Equal(result, sum.Blackboard.Get<int>("Number"));
        }

        var roam = Read("RandomPosition Output=$Place Radius=50");
        roam.Root.Tick();
        var place = roam.Blackboard.Get<Vector3>("Place");
        roam.Root.Tick();
        // The radius is measured from the middle of the map, not from the ship. The lower bound
        // shows that a place was written at all, and the second tick must not draw a new one.
        Assert.InRange(place.Length(), 0.001f, 50);
        Assert.Equal(place, roam.Blackboard.Get<Vector3>("Place"));
    }

    [Fact]
    public void A_ship_that_cannot_move_is_trapped_and_one_that_gathers_way_after_going_astern_is_not()
    {
        var check = Read("CheckForTrap CheckTime=6 Precision=3");
        // Twenty seconds astern give her way in the wrong direction, so when she is ordered ahead
        // she first slows to a stop. That passing standstill must not count as being trapped.
        _Battle.World.Get<MoveData>(Carrier).Value = -Vector2.UnitY;
        _Battle.Wait(20);
        Assert.False(IsTrappedWithin(20));

        var place = _Battle.PoseOf(Carrier);
        // Putting the ship back with no velocity before each tick keeps her in place whatever she
        // is ordered. The check tree is the one used above, so it comes to this with its earlier
        // observations.
        Assert.True(IsTrappedWithin(20, hold: () =>
        {
            _Battle.World.Get<TransformData>(Carrier) = place;
            _Battle.World.Get<BodyVelocity>(Carrier) = default;
        }));

        bool IsTrappedWithin(int seconds, Action? hold = null)
        {
            // Two ticks to the second, so 20 seconds are 40 ticks; the loop ends early once the
            // flag is set.
            for (int tick = 0; tick < 2 * seconds && !check.Blackboard.Get<bool>("IsStack"); tick++)
            {
                _Battle.World.Get<MoveData>(Carrier).Value = Vector2.UnitY;
                hold?.Invoke();
                check.Root.Tick();
                _Battle.Wait(0.5);
            }

            return check.Blackboard.Get<bool>("IsStack");
        }
    }

    [Theory]
    [InlineData(-1)]
    [InlineData(1)]
    public void A_ship_whose_way_lies_beyond_another_turns_clear_of_her_and_not_through_her(int side)
    {
        var middle = new Vector3(0, 0, -260);
        var sail = Read("VesselMoveTo Target=$Place SeparationRadius=60 SeparationSteerIntensity=1 SeparationStopIntensity=0");
        // The destination lies 60 degrees off the bow and 60 away, on the side under test; heading
        // 0 is +Z, and positive angles turn towards +X.
        sail.Blackboard.Set("Place", middle + Toward(60 * side) * 60);

        // The other ship is 20 away and 30 degrees off the bow, in the way to the destination, so
        // the rudder goes to the opposite side.
        Assert.Equal(-side, RudderBeside(middle + Toward(30 * side) * 20));
        // Astern and 100 away she is outside the separation radius of 60, and the rudder follows
        // the destination.
        Assert.Equal(side, RudderBeside(middle + Toward(180) * 100));
        // The same place as in the first case, but 8 below the surface: a ship down there is
        // passed over, and the rudder again follows the destination.
        Assert.Equal(side, RudderBeside(middle + Toward(30 * side) * 20 - 8 * Vectors.Up));

        int RudderBeside(Vector3 other)
        {
            _Battle.World.Get<TransformData>(Carrier) = new TransformData(middle);
            _Battle.World.Get<TransformData>(_Battle.OwnShip) = new TransformData(other);
            _Battle.World.Get<BodyVelocity>(Carrier).Linear = Vector3.UnitZ;
            // Lets the battle run on with the new poses before the task steers by them.
            _Battle.Wait(0.1);
            sail.Root.Tick();
            return MathF.Sign(_Battle.World.Get<MoveData>(Carrier).Value.X);
        }

        static Vector3 Toward(float heading) => Rotations.Euler(0, heading, 0).Forward();
    }

    [Fact]
    public void A_ship_that_backs_off_a_shore_and_is_held_fast_goes_ahead_again()
    {
        const float Room = 5;
        // Half the ship's length plus 5, so that 5 is the gap between her bow and the shore, not
        // between her centre and the shore.
        var berth = ShoreEastOf(Carrier) - Vector3.UnitX * (_Battle.World.Get<AimRailData>(Carrier).Length / 2 + Room);
        var sail = Read("VesselMoveTo Target=$Place");
        // This lies behind the ship, who heads east towards the shore, so she has to turn and has
        // no room for it ahead.
        sail.Blackboard.Set("Place", new Vector3(0, 0, -260));

        Assert.Equal(-1, ThrottleAfterASecond(headway: 3));
        Assert.Equal(-1, ThrottleAfterASecond(headway: 0));
        // Standing still for a moment is no reason to give up going astern. With the calls before
        // and after this loop, she has been held for twelve seconds when she goes ahead again.
        for (int second = 0; second < 10; second++)
            ThrottleAfterASecond(headway: 0);
        Assert.Equal(1, ThrottleAfterASecond(headway: 0));

        float ThrottleAfterASecond(float headway)
        {
            // Four steps of 0.25 make the second. The pose is restored in each of them, so that
            // the throttle ordered cannot move her.
            for (int step = 0; step < 4; step++)
            {
                _Battle.World.Get<TransformData>(Carrier) = new TransformData(berth, Rotations.Euler(0, 90, 0));
                _Battle.World.Get<BodyVelocity>(Carrier) = new BodyVelocity(Vector3.UnitX * headway);
                _Battle.Wait(0.25);
            }

            sail.Root.Tick();
            return _Battle.World.Get<MoveData>(Carrier).Value.Y;
        }
    }

    [Fact]
    public void A_ship_that_backs_off_a_shore_still_does_when_another_branch_takes_the_helm()
    {
        var shore = ShoreEastOf(Carrier);
        // Two branches steer to the same place and share AsternSince on the blackboard, while each
        // has its own VesselMoveTo. IsStack serves here only as the switch: unset, the second
        // branch steers; set, the first does.
        var sail = Read("""
            variable AsternSince float
            Selector Dynamic
              Sequence Dynamic
                IsSet Flag=$IsStack
                VesselMoveTo Target=$Place AsternSince=$AsternSince
              VesselMoveTo Target=$Place AsternSince=$AsternSince
            """);
        sail.Blackboard.Set("Place", new Vector3(0, 0, -260));

        Assert.Equal(-1, ThrottleAt(offing: 5));
        sail.Blackboard.Set("IsStack", true);
        // The bow now has 60 of clear water and the task that steers has not run before, so going
        // on astern rests on the time that the other branch wrote to AsternSince.
        Assert.Equal(-1, ThrottleAt(offing: 60));

        float ThrottleAt(float offing)
        {
            var berth = shore - Vector3.UnitX * (_Battle.World.Get<AimRailData>(Carrier).Length / 2 + offing);
            _Battle.World.Get<TransformData>(Carrier) = new TransformData(berth, Rotations.Euler(0, 90, 0));
            _Battle.World.Get<BodyVelocity>(Carrier) = new BodyVelocity(Vector3.UnitX * 3);
            _Battle.Wait(0.1);
            sail.Root.Tick();
            return _Battle.World.Get<MoveData>(Carrier).Value.Y;
        }
    }

    [Theory]
    [InlineData(0, -490)]
    [InlineData(-234, -325)]
    public void An_escort_still_follows_its_ship_to_the_border_and_to_the_harbour(float x, float z)
    {
        var world = _Battle.World;
        world.Place(_Battle.OwnShip, new TransformData(new Vector3(x, 0, z)));
        // The escort starts 230 from her ship in the border case and about 243 in the harbour
        // case, well outside the 90 allowed below, so she has way to make.
        world.Place(Carrier, new TransformData(new Vector3(0, 0, -260)));
        // The source names the ship to follow, and the zone says where around that ship the escort
        // belongs. The task needs both to work out a place.
        world.Add(Carrier, new SatelliteSourceData { DataSourceEntity = _Battle.OwnShip });
        world.Add(Carrier, _Battle.Get<SatelliteZoneConfig>().ZoneOf(0));
        _Battle.Wait(0.1);

        var follow = Read("""
            variable NeedMove bool
            variable NeedBuff bool
            variable SetStopDistance float
            variable IgnoreSeparation bool
            Sequence
              GetSatelliteMovePosition Output=$Place
              VesselMoveTo Target=$Place
            """);
        follow.Root.Tick();

        // Any order to the helm or engine will do; the place itself is checked in the next line.
        Assert.NotEqual(Vector2.Zero, world.Get<MoveData>(Carrier).Value);
        Assert.InRange(Vector3.Distance(follow.Blackboard.Get<Vector3>("Place"), _Battle.PoseOf(_Battle.OwnShip).Position), 0, 90);
    }

    [Fact]
    public void A_destination_ashore_is_moved_out_to_where_a_ship_has_room_to_turn()
    {
        const float Inland = 8, Room = 40;
        var shore = ShoreEastOf(Carrier);
        var check = Read("KeepOnWater Position=$Place");
        // The place is put 8 inland of the point where the ray meets the shore.
        check.Blackboard.Set("Place", shore + Vector3.UnitX * Inland);

        check.Root.Tick();

        var place = check.Blackboard.Get<Vector3>("Place");
        Assert.InRange(Vector3.Distance(place, shore), Room, 2 * Room);
        // A place that has been moved must satisfy the task itself, or the destination would creep
        // further out with each tick.
        check.Root.Tick();
        Assert.Equal(place, check.Blackboard.Get<Vector3>("Place"));
    }

    [Fact]
    public void A_place_far_out_is_moved_in_towards_the_middle_but_no_further_than_the_target_is()
    {
        const float MaxDistance = 300;
        float frigate = _Battle.World.Get<TransformData>(_Battle.OwnShip).Position.XZ().Length();
        // The case with the frigate as target says something only if she is further out than the
        // limit; as placed she is about 512 from the middle.
        Assert.True(frigate > MaxDistance);

        // The limit is the larger of MaxDistance and the target's own distance. With the carrier
        // at about 275, 500 becomes 300; with the frigate, about 1025 becomes 512; and 200 is
        // inside the limit and is left exactly as it was.
        Assert.Equal(MaxDistance, DistanceOf(500, target: Carrier), tolerance: 0.01f);
        Assert.Equal(frigate, DistanceOf(2 * frigate, target: _Battle.OwnShip), tolerance: 0.01f);
        Assert.Equal(200, DistanceOf(200, target: Carrier));

        float DistanceOf(float distance, Entity target)
        {
            var task = Read($"KeepNearMiddle Position=$Place Target=$Target MaxDistance={MaxDistance}", target);
            // On the X axis the distance from the middle is X itself, which is why X alone is
            // returned.
            task.Blackboard.Set("Place", Vector3.UnitX * distance);
            task.Root.Tick();
            return task.Blackboard.Get<Vector3>("Place").X;
        }
    }

    [Theory]
    [InlineData(-100, 0)]
    [InlineData(100, 100)]
    public void A_place_beyond_the_ship_is_moved_abeam_of_the_target_and_a_nearer_one_is_left(float towards, float expected)
    {
        const float Aside = 70;
        var ship = _Battle.PoseOf(Carrier).Position;
        var task = Read("HoldDistance Position=$Place");
        // The target lies along +X, so -100 is a place on the far side of the ship from it. That
        // part is taken away, while the 70 to the side is kept; with +100 the place is nearer to
        // the target and stays.
        task.Blackboard.Set("Place", ship + new Vector3(towards, 0, Aside));

        task.Root.Tick();

        var way = task.Blackboard.Get<Vector3>("Place") - ship;
        Assert.Equal(expected, way.X, tolerance: 1);
        Assert.Equal(Aside, way.Z, tolerance: 1);
    }

    [Theory]
    [InlineData(true, 0.6f)]
    [InlineData(false, 1)]
    public void A_ship_that_has_to_turn_before_a_shore_takes_off_way(bool headsForTheShore, float throttle)
    {
        const float Offing = 60;
        // Measured from the ship's centre, unlike the berths in the tests on going astern.
        var berth = ShoreEastOf(Carrier) - Vector3.UnitX * Offing;
        var sail = Read("VesselMoveTo Target=$Place TurnThrottle=0.6");
        var place = new Vector3(0, 0, -260);
        sail.Blackboard.Set("Place", place);
        // Heading 90 points at the shore, with the destination behind, so she turns at the 0.6
        // given as TurnThrottle. Pointed straight at the destination she has no turn to make and
        // keeps full throttle.
        float heading = headsForTheShore ? 90 : (place - berth).Heading();
        _Battle.World.Get<TransformData>(Carrier) = new TransformData(berth, Rotations.Euler(0, heading, 0));
        _Battle.Wait(0.1);

        sail.Root.Tick();

        Assert.Equal(throttle, _Battle.World.Get<MoveData>(Carrier).Value.Y);
    }

    Vector3 ShoreEastOf(Entity ship)
    {
        // The ray starts where the ship is at this moment, so callers must ask before they move
        // her. Land has to lie within 200 to the east, or the assertion fails here rather than in
        // a later calculation.
        var from = _Battle.World.Get<TransformData>(ship).Position;
        var ground = CollisionFilter.Against(PhysicsCategoryConfig.Ground);
        Assert.True(_Battle.World.Bodies.CastRay(from, from + Vector3.UnitX * 200, ground, out var shore));
        return shore.Point;
    }

    static Entity EntityIn(Tree tree, string variable) => tree.Blackboard.Get<EntityAIData>(variable).Entity;

    /// <summary>A tree of the carrier's, whose target is the frigate unless another is given.</summary>
    Tree Read(string task, Entity? target = null)
    {
        // The name is only a label, since the callback returns the text built here. The task may
        // span lines and may begin with further variables of its own.
        var tree = TreeReader.Read("Test", _ => Variables + task);
        tree.Blackboard.Set("ControlledEntity", new EntityAIData { Entity = Carrier });
        tree.Blackboard.Set("Target", new EntityAIData { Entity = target ?? _Battle.OwnShip });
        tree.Blackboard.Set("IdAIData", new IdAIData { ShortPlayerId = 1 });
        // The id and the ShortPlayerId above are both 1, the carrier's player, and have to match
        // the controlled entity.
        tree.BuildUp(_Battle.Get<Container>(), id: 1);
        return tree;
    }
}
