/*
 * Checks which enemy the target tasks of bots choose, and how penalties and marks on the ships
 * change that choice. Choose and Run wrap one task in a small tree, fill its blackboard, tick it
 * once and read the answer back. The tests turn on small differences in distance, since the
 * enemies are placed about 134 and 139 from the carrier. They change one condition at a time, by
 * writing components in the battle's world, and ask again.
 */
using Vantor.Behaviour;
using Vantor.Bodies;
using Vantor.Entities;
using VantorDI;
using Zeph.Air;
using Zeph.Bots;
using Zeph.Core;
using Zeph.Detection;
using Zeph.Items;
using Zeph.Lifecycle;
using Zeph.Physics;
using Zeph.Weapons;

namespace Zeph.Tests.Bots;

/// <summary>A carrier and two comrades who see two enemies, the first a little nearer than the second.</summary>
public sealed class TargetChoiceTests : IDisposable
{
    readonly TestBattle _Battle = TestBattle.Range(
        new PlacedShip("empyrant", 0, -300), new PlacedShip("tarrick", -60, -180, Team: 1), new PlacedShip("velnar", 70, -180, Team: 1),
        new PlacedShip("tarrick", -30, -320), new PlacedShip("tarrick", 30, -320));

    /// <summary>
    /// The tasks choose among enemies that have been seen, so no test may start before both are in
    /// the buffer. Only team 1 is counted, so that a comrade in the buffer cannot stand in for an
    /// enemy.
    /// </summary>
    public TargetChoiceTests() =>
        _Battle.RunUntil(() => _Battle.World.Buffer<PossibleTarget>(_Battle.OwnShip)
            .Count(seen => _Battle.World.TeamOf(seen.Entity) == 1) >= 2, 20);

    public void Dispose() => _Battle.Dispose();

    [Fact]
    public void A_squadron_helps_against_what_its_ship_aims_at_as_long_as_that_is_near_her()
    {
        var ship = _Battle.World.Create(default(TargetData));
        var squadron = _Battle.World.Create(new OwnerData { Entity = ship });

        foreach (int aimedAt in (ReadOnlySpan<int>)[2, 1])
        {
            _Battle.World.Get<TargetData>(ship).Target = _Battle.Ship(aimedAt);
            Assert.Equal(_Battle.Ship(aimedAt), ChooseWithin(200));
        }

        // At 134 and 139 from the defence point, both enemies are outside 50.
        Assert.Equal(Entity.Null, ChooseWithin(50));

        Entity ChooseWithin(int radius) => Choose($"SelectTargetInRadiusForAssistMotherShip AggroRadius={radius}", squadron);
    }

    [Fact]
    public void A_captain_leaves_the_nearest_enemy_to_a_friend_who_has_chosen_it_unless_the_next_is_much_further()
    {
        Assert.Equal(_Battle.Ship(1), Choose("SmartSelectTarget CrowdPenalty=40"));

        // An id other than the carrier's own, so that the claim on the first enemy counts as
        // somebody else's.
        uint friend = _Battle.ShipId(0) + 1;
        _Battle.Get<AIOverMindService>().FocusTarget(friend, _Battle.ShipId(1), _Battle.Ship(1));

        // The claimed enemy now weighs about 134 + 40 = 174 against 139, so the second wins; with
        // a penalty of 1 it is 135 against 139, and the first stays the better choice.
        Assert.Equal(_Battle.Ship(2), Choose("SmartSelectTarget CrowdPenalty=40"));
        Assert.Equal(_Battle.Ship(1), Choose("SmartSelectTarget CrowdPenalty=1"));
    }

    [Fact]
    public void One_comrade_helps_a_newcomer_and_leaves_the_last_blow_to_them_while_the_others_choose_enemies_of_their_own()
    {
        const int First = 3, Second = 4;
        _Battle.World.Get<TargetData>(_Battle.OwnShip).Target = _Battle.Ship(2);

        // Each comrade goes against distance here: First has 143 to enemy 1 and 172 to enemy 2,
        // Second 166 and 146. First helps the carrier all the same, and Second finds that place
        // taken. The third call shows that First is not driven off by its own claim.
        Assert.Equal(_Battle.Ship(2), ChosenBy(First));
        Assert.Equal(_Battle.Ship(1), ChosenBy(Second));
        Assert.Equal(_Battle.Ship(2), ChosenBy(First));

        _Battle.Hurt(2, 0.9f * _Battle.HealthOf(2));
        _Battle.Wait(0.5);
        // Written again because the battle ran on during the wait; the choice must be made while
        // the carrier aims at the weakened enemy.
        _Battle.World.Get<TargetData>(_Battle.OwnShip).Target = _Battle.Ship(2);
        Assert.Equal(_Battle.Ship(1), ChosenBy(First));

        Entity ChosenBy(int comrade) => Choose("SmartSelectTarget", unit: _Battle.Ship(comrade));
    }

    [Fact]
    public void Troops_ashore_choose_an_enemy_within_their_reach_before_a_nearer_one()
    {
        var world = _Battle.World;
        var troops = _Battle.Ship(3);
        float nearest = Vector3.Distance(_Battle.PoseOf(troops).Position, _Battle.PoseOf(_Battle.Ship(1)).Position);
        foreach (var group in world.Buffer<SocketGroupElementData>(troops))
        {
            if (world.Has<WeaponRangeData>(group.Entity))
                world.Get<WeaponRangeData>(group.Entity).MinRange = nearest + 1;
        }

        Assert.Equal(_Battle.Ship(1), Choose("SelectNearestTarget", unit: troops));
        // The penalty of 1000 far outweighs the 29 or so by which the first enemy is nearer.
        Assert.Equal(_Battle.Ship(2), Choose("SelectNearestTarget OutOfReachPenalty=1000", unit: troops));
    }

    [Fact]
    public void A_submarine_passes_over_an_enemy_behind_a_reef_that_shells_clear_but_torpedoes_do_not()
    {
        const float Radius = 200, Top = 0.5f;
        var world = _Battle.World;
        var halfway = (_Battle.PoseOf(_Battle.OwnShip).Position + _Battle.PoseOf(_Battle.Ship(1)).Position) / 2;
        // A sphere of radius 200 whose centre lies 199.5 below the surface shows only a flat cap,
        // half a unit high and some 14 in radius. It stands on the line to the first enemy; the
        // line to the second passes about 56 from its centre.
        var reef = world.Create(new TransformData(halfway.WithY(Top - Radius)));
        world.Add(reef, new BodyCollider(ColliderShape.Sphere(Radius), new CollisionFilter(PhysicsCategoryConfig.Ground)));
        _Battle.Wait(0.1);
        Assert.Equal(_Battle.Ship(1), Choose("SmartSelectTarget CoverPenalty=130"));

        world.Add<ShipDiveData>(_Battle.OwnShip);
        // With the dive component the carrier is judged as a submarine, and a penalty of 130 is
        // far more than the 5 that separate the two enemies.
        Assert.Equal(_Battle.Ship(2), Choose("SmartSelectTarget CoverPenalty=130"));
    }

    [Fact]
    public void A_captain_who_fires_at_troops_ashore_can_go_after_the_nearest_ship_meanwhile()
    {
        _Battle.World.Add<LandingVehicleTag>(_Battle.Ship(1));

        // Landed enemies count unless the task is told otherwise, so the default still takes the
        // nearer one.
        Assert.Equal(_Battle.Ship(1), Choose("SelectNearestTarget"));
        Assert.Equal(_Battle.Ship(2), Choose("SelectNearestTarget IncludeLanded=false"));
    }

    [Fact]
    public void A_captain_who_sees_nobody_makes_for_the_nearest_enemy_within_the_guns_power_and_passes_a_submarine_below()
    {
        Assert.Equal(_Battle.Ship(1), Suspected());

        _Battle.World.Get<FocusData>(_Battle.Ship(1)).FocusLayer = FocusLayerType.Underwater;
        Assert.Equal(_Battle.Ship(2), Suspected());

        // A unit that can hit nobody at least keeps near the enemy, who must come up some time.
        _Battle.World.Get<FocusData>(_Battle.Ship(2)).FocusLayer = FocusLayerType.Underwater;
        Assert.Equal(_Battle.Ship(1), Suspected());

        Entity Suspected()
        {
            var place = Run("SuspectedEnemyPosition Output=$DefencePoint").Blackboard.Get<Vector3>("DefencePoint");
            // The task gives a place and no entity, so the enemy closest to that place is taken as
            // the one meant.
            return new[] { _Battle.Ship(1), _Battle.Ship(2) }.MinBy(ship => Vector3.Distance(_Battle.PoseOf(ship).Position, place));
        }
    }

    Entity Choose(string task, Entity squadron = default, Entity unit = default) =>
        Run($"{task} TargetAIData=$Target", squadron, unit).Blackboard.Get<EntityAIData>("Target").Entity;

    /// <param name="unit">The carrier, unless another is named.</param>
    Tree Run(string task, Entity squadron = default, Entity unit = default)
    {
        // The reader's callback ignores the name and returns this text, so no file is needed. A
        // task can use a $ name only if it is declared here.
        var tree = TreeReader.Read("Test", _ => $"""
            variable ControlledEntity EntityAIData
            variable Squadron EntityAIData
            variable Target EntityAIData
            variable DefencePoint Vector3
            {task}
            """);
        tree.Blackboard.Set("ControlledEntity", new EntityAIData { Entity = unit.IsNull ? _Battle.OwnShip : unit });
        tree.Blackboard.Set("Squadron", new EntityAIData { Entity = squadron });
        tree.Blackboard.Set("DefencePoint", _Battle.PoseOf(_Battle.OwnShip).Position);
        // The blackboard is filled before this, and the tick comes after it, because the tasks get
        // their services from the battle's container here.
        tree.BuildUp(_Battle.Get<Container>(), id: 0);
        tree.Root.Tick();
        return tree;
    }
}
