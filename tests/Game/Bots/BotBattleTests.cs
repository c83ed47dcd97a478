/*
 * Lets computer captains fight and checks what they do: how they steer, dive, repair, aim and
 * choose targets, and what becomes of a ship that changes hands between clients. Apart from the
 * whole battle, the tests place their ships through Duel.Start, where a ship's position in the
 * list is the number later given to Ship and HealthOf, and 0 is the player's own. They then let
 * time pass and compare poses, health or collected shots with wide ranges. The ownership tests
 * hand room snapshots straight to the services through HandTo and Report.
 */
using Quill.Net;
using Quill.Protocol;
using Quill.Protocol.Messages;
using Quill.Protocol.Snapshots;
using Quill.Signals;
using Vantor.Bodies;
using Vantor.Entities;
using Zeph.Abilities;
using Zeph.Bots;
using Zeph.Contexts;
using Zeph.Core;
using Zeph.Detection;
using Zeph.Lifecycle;
using Zeph.Physics;
using Zeph.Projectiles;
using Zeph.Startup;
using Zeph.Weapons;
using PlayersConnectionService = Quill.Referee.Players.PlayersConnectionService;

namespace Zeph.Tests.Bots;

// Several classes, so that their battles run side by side.

public sealed class WholeBattleTests
{
    [Fact]
    public void Ten_bots_fight_a_battle_until_one_team_is_sunk()
    {
        var outcome = new WholeBattle(Seed: 4) { Ship = "kessivar" }.Play();

        Assert.Empty(outcome.Errors);
        Assert.True(outcome.IsDecided);
        // Being decided is not enough: each ship that is not on the winning side must really be
        // sunk.
        Assert.All(outcome.Ships.Where(ship => !outcome.IsWonBy(ship)), loser => Assert.True(loser.IsSunk));
        Assert.NotEmpty(outcome.Player.Shots);
        Assert.InRange(outcome.Ships.SelectMany(ship => ship.Damage.Keys).Distinct().Count(), 4, 20);
        Assert.Contains(outcome.Ships, ship => ship.HasUsedAbility);
    }
}

public sealed class BotSailingTests
{
    [Fact]
    public void A_cruiser_rounds_the_island_that_hides_its_enemy_without_touching_it_and_opens_fire()
    {
        // Both ships start at z = -150 with the island between them, so a straight course would
        // run aground. The distance from that line, checked after the run, shows how far the bot
        // went around.
        using var battle = Duel.Start(1, new PlacedShip("tarrick", 490, -150), new PlacedShip("orsundar", 230, -150, 90, Team: 1));
        var shots = battle.Collect<ShootData>();

        // Touching land also ends the run, so a grounding fails at the next check and not after
        // 150 seconds of waiting.
        battle.RunUntil(() => shots.Count > 0 || TouchesLand(), 150);

        Assert.False(TouchesLand());
        Assert.InRange(MathF.Abs(battle.PoseOf(battle.Ship(1)).Position.Z + 150), 60, 200);

        // Either body of a contact may be the land, so the categories of both are joined before
        // the ground bit is tested.
        bool TouchesLand() => battle.World.Bodies.Contacts.ToArray()
            .Any(contact => ((contact.CategoryA | contact.CategoryB) & PhysicsCategoryConfig.Ground) != 0);
    }

    [Fact]
    public void A_ship_with_a_shore_on_one_side_and_her_enemy_astern_turns_about_over_the_open_water()
    {
        using var battle = Duel.Start(1, new PlacedShip("tarrick", 300, -140), new PlacedShip("velnar", 250, 30, -60, Team: 1));

        var enemy = battle.OwnShip;
        float distance = 0;

        // She may sink her enemy before the minute is over.
        for (int second = 0; second < 60 && !battle.World.Has<DeadTag>(enemy); second++)
        {
            // Measured before each second is run, so if the enemy sinks, the value kept is the
            // last one from when she was still afloat.
            distance = Vector3.Distance(battle.PoseOf(battle.Ship(1)).Position, battle.PoseOf(enemy).Position);
            battle.Wait(1);
        }

        // They start about 177 apart (50 across and 170 along), so a distance of at most 172 means
        // that the bot has turned and come nearer.
        Assert.InRange(distance, 80, 172);
    }

    [Fact]
    public void Two_bots_that_meet_bow_to_bow_pass_clear_of_each_other()
    {
        using var battle = Duel.Start(1, new PlacedShip("tarrick", 450, 450),
            new PlacedShip("velnar", 0, -80, 0, Team: 1), new PlacedShip("tarrick", 0, 60, 180, Team: 1));
        float nearest = float.MaxValue;

        // The bots start 140 apart, facing each other. The closest approach is sampled once a
        // second: below 12 they nearly collided, and above 130 they hardly moved towards each
        // other.
        for (int second = 0; second < 45; second++)
        {
            battle.Wait(1);
            nearest = MathF.Min(nearest, Vector3.Distance(battle.PoseOf(battle.Ship(1)).Position, battle.PoseOf(battle.Ship(2)).Position));
        }

        Assert.InRange(nearest, 12, 130);
    }

    [Fact]
    public void A_fleet_that_looks_for_the_enemy_fans_out_and_none_of_its_ships_turns_back()
    {
        const int Fleet = 5, Gap = 32;
        // Places run from -2 to 2, which puts the ships at x = -64 to 64, with the middle one at z
        // = -400 and the outer ones 20 behind it.
        var wedge = Enumerable.Range(0, Fleet).Select(ship => ship - Fleet / 2)
            .Select(place => new PlacedShip("tarrick", place * Gap, -400 - 10 * Math.Abs(place), Team: 1));
        using var battle = Duel.Start(1, [new PlacedShip("tarrick", 0, 450), new PlacedShip("tarrick", 60, 450), .. wedge]);

        for (int second = 0; second < 35; second++)
        {
            battle.Wait(1);
            // Checked each second and not just at the end, so that a ship that turns back and then
            // recovers is caught too.
            Assert.All(Ships(), ship => Assert.InRange(ship.Rotation.Forward().Z, 0.3f, 1));
        }

        float[] lanes = [.. Ships().Select(ship => ship.Position.X)];
        // The gaps must have grown from 32 to between 44.8 and 64. They are signed, so two ships
        // that have crossed lanes give a negative gap and fail.
        Assert.All(lanes.Zip(lanes.Skip(1)), pair => Assert.InRange(pair.Second - pair.First, 1.4f * Gap, 2 * Gap));

        // The wedge follows the two ships of the player's team in the list, so its numbers are 2
        // to 6.
        IEnumerable<TransformData> Ships() => Enumerable.Range(2, Fleet).Select(ship => battle.PoseOf(battle.Ship(ship)));
    }

    [Fact]
    public void A_hovercraft_lets_her_friend_open_the_battle_and_then_goes_in()
    {
        using var battle = Duel.Start(1, new PlacedShip("empyrant", 0, -400),
            new PlacedShip("skimmard", 0, -150, 180, Team: 1), new PlacedShip("velnar", 60, -120, 180, Team: 1),
            new PlacedShip("tarrick", 450, 450), new PlacedShip("tarrick", 400, 450));

        battle.Wait(30);
        // The hovercraft starts nearer to the enemy, at 250 against about 286, so being farther
        // away now means that she has held back. The order must then turn round once more.
        Assert.True(DistanceOf(1) > DistanceOf(2));
        battle.RunUntil(() => DistanceOf(1) < DistanceOf(2), limitSeconds: 60);

        float DistanceOf(int ship) => Vector3.Distance(battle.PoseOf(battle.Ship(ship)).Position, battle.PoseOf(battle.OwnShip).Position);
    }

    [Fact]
    public void A_submarine_that_lies_on_the_bottom_comes_up_and_leaves_the_shallows()
    {
        using var battle = Duel.Start(1, new PlacedShip("tarrick", 140, -300, 90), new PlacedShip("noctaline", 127.4f, -176.8f, -45, Team: 1));
        var submarine = battle.Ship(1);
        battle.World.Get<ShipDiveData>(submarine).Dive = true;
        var start = battle.PoseOf(submarine).Position;

        battle.RunUntil(() => Vector3.Distance(battle.PoseOf(submarine).Position, start) > 10, 45);
    }

    [Fact]
    public void A_submarine_attacks_from_below_and_comes_up_before_its_air_is_gone()
    {
        // The three distant ships keep the player's team large. With only two ships in the battle
        // the submarine behaves as in the next test.
        using var battle = Duel.Start(1, new PlacedShip("empyrant", 0, 0), new PlacedShip("undrelle", 0, -220, Team: 1),
            new PlacedShip("tarrick", 450, 450), new PlacedShip("tarrick", 400, 450), new PlacedShip("tarrick", 350, 450));
        var submarine = battle.Ship(1);

        // Dive is the order and IsUnderWater the state that follows it. Health is read only once
        // she is under, so the loss checked below was dealt after that.
        battle.RunUntil(() => battle.World.Get<ShipDiveData>(submarine).IsUnderWater, 15);
        float health = battle.HealthOf(0);
        battle.RunUntil(() => !battle.World.Get<ShipDiveData>(submarine).Dive, 90);

        Assert.True(battle.HealthOf(0) < health);
        // She must have given up the dive while diving was still open to her, and not because it
        // was locked.
        Assert.False(battle.World.IsEnabled<LockDiveTag>(submarine));
    }

    [Fact]
    public void When_few_ships_are_left_a_submarine_shows_itself_until_it_is_near_and_soon_again()
    {
        using var battle = Duel.Start(1, new PlacedShip("empyrant", 0, 0), new PlacedShip("undrelle", 0, -220, Team: 1));
        var submarine = battle.Ship(1);

        battle.RunUntil(() => battle.World.Get<ShipDiveData>(submarine).Dive, 60);
        // She starts 220 away on the surface, so the dive has to begin only after she has closed
        // in to 155 or less, yet before 80.
        Assert.InRange(Vector3.Distance(battle.PoseOf(submarine).Position, battle.PoseOf(battle.OwnShip).Position), 80, 155);
        battle.RunUntil(() => !battle.World.Get<ShipDiveData>(submarine).Dive, 35);
    }

    [Fact]
    public void A_beginner_whose_ship_is_about_to_sink_uses_the_repair_late_in_a_battle()
    {
        using var battle = Duel.Start(0, new PlacedShip("empyrant", 0, 0), new PlacedShip("tarrick", 0, -450, Team: 1));
        // The long wait makes it late in the battle, before the ship is hurt. The damage then
        // leaves a fifth of her health.
        battle.Wait(150);
        battle.Hurt(1, battle.HealthOf(1) * 0.8f);
        // The health to compare with is read after the damage has had time to land, so that a
        // later rise can only be a repair.
        battle.Wait(0.5f);
        float health = battle.HealthOf(1);

        battle.RunUntil(() => battle.HealthOf(1) > health, 60);
    }
}

public sealed class BotGunneryTests
{
    [Fact]
    public void The_hardest_bot_punishes_a_ship_that_sails_straight_and_a_beginner_only_scratches_it()
    {
        var hardest = Shelling(difficulty: 1);
        var beginner = Shelling(difficulty: 0);

        Assert.InRange((float)hardest.Hits / hardest.Shots, 0.6f, 1);
        // This is a whole-number division: with 20 hits by the hardest bot, the beginner may score
        // at most 6.
        Assert.InRange(beginner.Hits, 0, hardest.Hits / 3);

        static (int Shots, int Hits) Shelling(float difficulty)
        {
            using var battle = Duel.Start(difficulty, new PlacedShip("ozmardin", -80, -260, 90),
                new PlacedShip("tarrick", -20, -90, 90, Team: 1), new PlacedShip("tarrick", 30, -90, 90, Team: 1));
            // With cannons preferred and the bots held in place, the two runs differ only in
            // difficulty. The player's ship gets the autopilot and a fixed forward order, so it
            // offers the same straight course both times.
            battle.Get<AIService>().TargetBotWeaponType = PreferredBotWeaponType.Cannon;
            battle.Get<AIService>().BlockMovement = true;
            battle.World.Add<AutopilotTag>(battle.OwnShip);
            battle.World.Get<MoveData>(battle.OwnShip).Value = Vector2.UnitY;
            var shots = battle.Collect<ShootData>();
            var hits = battle.Collect<Zeph.Signals.DamageSignal>();

            battle.Wait(60);

            // With hardly any shots the share of hits would say nothing, and a bot that never
            // fired would pass as a harmless beginner.
            Assert.InRange(shots.Count, 4, 200);
            return (shots.Count, hits.Count);
        }
    }

    [Fact]
    public void A_crew_whose_target_dives_while_it_lays_a_gun_fires_a_torpedo_without_laying_anew()
    {
        const int Hesitation = 10;
        using var battle = Duel.Start(0, new PlacedShip("undrelle", 0, -260), new PlacedShip("merrowane", -120, -260, Team: 1));
        var bots = battle.Get<AIService>();
        var shots = battle.Collect<ShootData>();
        bots.BlockMovement = true;
        bots.TargetBotWeaponType = PreferredBotWeaponType.Cannon;
        battle.Wait(3);

        bots.TargetBotWeaponType = PreferredBotWeaponType.None;
        battle.World.Get<ShipDiveData>(battle.OwnShip).Dive = true;
        // The limit of 15 seconds has room for one hesitation of 10 but not for a second one, so a
        // crew that starts laying anew is too late.
        battle.RunUntil(() => shots.Count > 0, limitSeconds: 1.5 * Hesitation);

        // This also rules out a shot that was fired before the boat had gone under.
        Assert.True(battle.World.Get<ShipDiveData>(battle.OwnShip).IsUnderWater);
    }

    [Fact]
    public void While_no_torpedo_is_ready_for_a_dived_boat_nearby_a_crew_fires_at_the_cruiser_behind_her()
    {
        using var battle = Duel.Start(1, new PlacedShip("tarrick", 450, 450),
            new PlacedShip("undrelle", 50, -260), new PlacedShip("orsundar", 220, -230), new PlacedShip("merrowane", 0, -260, Team: 1),
            new PlacedShip("tarrick", 400, 450));
        var boat = battle.Ship(1);
        battle.Get<AIService>().BlockMovement = true;
        battle.RunUntil(() => battle.World.IsUnderWater(boat), limitSeconds: 20);
        // Read only when the boat is under water, so that damage done to the cruiser before then
        // does not count.
        float health = battle.HealthOf(2);

        battle.RunUntil(() => battle.HealthOf(2) < health, limitSeconds: 45);

        // Had the boat come up meanwhile, the crew would no longer have been choosing between a
        // dived target and the cruiser.
        Assert.True(battle.World.IsUnderWater(boat));
    }

    [Fact]
    public void A_crew_that_cannot_fire_yet_keeps_its_aim()
    {
        const float Steady = 0.999f;
        using var battle = Duel.Start(0, new PlacedShip("tarrick", 0, -260), new PlacedShip("velnar", 0, -110, 180, Team: 1));
        battle.Get<AIService>().BlockMovement = true;
        battle.Get<AIService>().BlockAttack = true;
        battle.Wait(5);

        int jumps = 0;
        for (int second = 0; second < 8; second++)
        {
            var before = Sight();
            battle.Wait(1);
            // For directions of length one, a product below 0.999 means a turn of more than about
            // 2.6 degrees within the second. One such jump in eight seconds is allowed.
            jumps += Vector3.Dot(before, Sight()) < Steady ? 1 : 0;
        }

        Assert.InRange(jumps, 0, 1);

        Vector3 Sight() => battle.World.Get<SightData>(battle.Ship(1)).Forward;
    }

    [Fact]
    public void A_crew_gives_up_its_target_as_soon_as_nobody_sees_it()
    {
        using var battle = Duel.Start(1, new PlacedShip("tarrick", 0, -260), new PlacedShip("velnar", 0, -110, 180, Team: 1));
        var captain = battle.Get<AIService>().Agents.OfType<ThicketPlayerAIController>().Single();
        battle.RunUntil(() => Target() == battle.OwnShip, limitSeconds: 5);

        // Both have to go: the tag, so that the ship is not found again, and the list of those who
        // have already detected it.
        battle.World.Remove<DetectableTag>(battle.OwnShip);
        battle.World.Buffer<Detected>(battle.OwnShip).Clear();
        battle.Wait(1);

        Assert.Equal(Entity.Null, Target());

        Entity Target() => captain.Tree!.Blackboard.Get<EntityAIData>("Target").Entity;
    }

    [Fact]
    public void Bots_of_a_new_player_leave_a_badly_hurt_ship_of_theirs_alone_and_those_of_a_skilled_one_do_not()
    {
        // The two runs differ only in difficulty: the player's ship is cut to a fifth of its
        // health, and the shots of the next 20 seconds are counted.
        Assert.Equal(0, ShotsAtAWeakPlayer(difficulty: 0));
        Assert.NotEqual(0, ShotsAtAWeakPlayer(difficulty: 1));

        static int ShotsAtAWeakPlayer(float difficulty)
        {
            using var battle = Duel.Start(difficulty,
                new PlacedShip("tarrick", 0, -260, 90), new PlacedShip("velnar", 0, -110, 180, Team: 1));
            var shots = battle.Collect<ShootData>();
            battle.Hurt(0, battle.HealthOf(0) * 0.8f);
            battle.Wait(20);
            return shots.Count;
        }
    }

    [Fact]
    public void The_last_ship_of_a_new_players_team_has_two_minutes_before_it_is_spared_no_longer()
    {
        // The player is 0 and the four allies are 1 to 4, so the enemy that comes last in the
        // fleet is number 5.
        const byte Enemy = 5;
        var allies = Enumerable.Range(1, 4).Select(ally => new PlacedShip("tarrick", -40 * ally, -300));
        using var battle = Duel.Start(0,
            [new PlacedShip("tarrick", 0, -260, 90), .. allies, new PlacedShip("velnar", 0, -110, 180, Team: 1)]);
        battle.Hurt(0, battle.HealthOf(0) * 0.8f);
        for (int ally = 1; ally <= 4; ally++)
            battle.Hurt(ally);
        battle.Wait(1);
        // Collecting starts after the allies have been sunk, so only shots from the time when the
        // player's ship is the last one are judged.
        var shots = battle.Collect<ShootData>();

        // With the second waited above this makes 116, just short of the two minutes. The first
        // enemy shot must then fall within another 60.
        battle.Wait(115);
        Assert.DoesNotContain(shots, IsEnemys);
        battle.RunUntil(() => shots.Exists(IsEnemys), limitSeconds: 60);

        static bool IsEnemys(ShootData shot) => shot.ProjectileId.GetShortPlayerId() == Enemy;
    }
}

/// <summary>
/// Each test gets its own battle with the player's ship, number 0, and one bot, number 1. Ownership
/// is then moved between this client and another that exists only as an id.
/// </summary>
public sealed class BotOwnershipTests : IDisposable
{
    const byte OtherClient = 7, Nobody = 228;

    readonly TestBattle _Battle = Duel.Start(1, new PlacedShip("tarrick", 0, -260), new PlacedShip("perrenax", 0, 260, 180, Team: 1));

    public void Dispose() => _Battle.Dispose();

    [Fact]
    public void A_bot_that_changes_hands_more_often_than_there_are_trees_still_sails()
    {
        var bot = _Battle.Ship(1);
        // Runs once more than the pool has trees, so if a tree were not given back at each
        // handover, the last round would find none.
        for (int time = 0; time <= AITreeService.POOL_SIZE; time++)
        {
            HandTo(OtherClient);
            Assert.Empty(_Battle.Get<AIService>().Agents.OfType<ThicketPlayerAIController>());
            Assert.True(_Battle.World.Has<RemoteTag>(bot));
            HandTo(_Battle.OwnPlayer);
        }

        // A ship that is assigned to nobody is still run here, as the local tag and its speed
        // show.
        HandTo(Nobody);
        _Battle.Wait(8);

        Assert.True(_Battle.World.Has<LocalTag>(bot));
        Assert.InRange(_Battle.World.Get<BodyVelocity>(bot).Linear.Length(), 1, 5);
    }

    [Fact]
    public void A_ship_that_another_client_takes_over_is_no_longer_driven_here()
    {
        var world = _Battle.World;
        var bot = _Battle.Ship(1);
        // The engine must be running before the handover, or a throttle of zero afterwards would
        // prove nothing.
        _Battle.RunUntil(() => world.EngineOf(bot).Throttle != 0, limitSeconds: 20);
        HandTo(OtherClient);
        _Battle.App.Step();
        Assert.Equal(0, world.EngineOf(bot).Throttle);
    }

    /// <summary>
    /// The fire goes with the ship that lit it and not with the one that burns: on ship 0 it is the
    /// bot's and turns remote with the bot, while on ship 1 it is the player's and stays local.
    /// </summary>
    [Theory]
    [InlineData(0, true)]
    [InlineData(1, false)]
    public void A_fire_is_reported_by_the_client_that_runs_the_ship_that_has_lit_it(int burning, bool isTheBots)
    {
        var world = _Battle.World;
        _Battle.Afflict(burning, "Fire_1", seconds: 60);
        _Battle.RunUntil(() => world.Any<FireStatusEffectData>(), limitSeconds: 3);
        var fire = world.First<FireStatusEffectData>();

        HandTo(OtherClient);
        Assert.Equal(!isTheBots, world.Has<LocalTag>(fire));
        HandTo(_Battle.OwnPlayer);
        Assert.True(world.Has<LocalTag>(fire));
    }

    [Fact]
    public void A_mine_that_another_client_has_laid_goes_off_once_its_ship_is_run_here()
    {
        var world = _Battle.World;
        HandTo(OtherClient);
        world.LayMine(player: 1, _Battle.OwnShip);
        _Battle.App.Step();
        _Battle.App.Step();
        Assert.True(world.Has<RemoteTag>(world.First<NavalMineProjectileTag>()));

        // The room's next message says that this client runs the bot.
        float health = _Battle.HealthOf(0);
        _Battle.RunUntil(() => _Battle.HealthOf(0) < health, limitSeconds: 15);
    }

    [Fact]
    public void The_ship_of_a_player_who_has_left_gets_a_captain_until_the_player_is_back()
    {
        var bots = _Battle.Get<AIService>();
        var agent = bots.GetSimpleAgent(_Battle.ShipId(0))!;
        Assert.DoesNotContain(agent, bots.Agents);

        Report(player: 0, isLoaded: false);
        // Only this captain is updated, by hand, so its tree reaches a running branch without any
        // frame of the battle being run.
        for (int tick = 0; tick < 3; tick++)
            agent.Update();
        Assert.Contains(agent, bots.Agents);
        Assert.Contains("helm › close in › VesselMoveTo", BotOverlay.RunningBranches(agent.Tree!.Root));

        Report(player: 0, isLoaded: true);
        Assert.DoesNotContain(agent, bots.Agents);
    }

    [Fact]
    public void A_player_who_leaves_again_and_again_has_one_captain_and_only_where_the_ship_is_run()
    {
        var bots = _Battle.Get<AIService>();
        var targets = _Battle.Get<AIOverMindService>();
        for (int time = 0; time < 2; time++)
        {
            // The bot holds the player's ship as its target when it is handed away. That claim has
            // to be released, or no other bot could take the target, which the next check asks.
            targets.FocusTarget(_Battle.ShipId(1), _Battle.ShipId(0), _Battle.OwnShip);
            HandTo(OtherClient);
            Assert.True(targets.CanFocusLocalPlayer(askingGameId: 0));
            Report(player: 1, isLoaded: true);
            Report(player: 1, isLoaded: false);
            Assert.DoesNotContain(bots.Agents, agent => agent.ShortPlayerID == 1);

            HandTo(_Battle.OwnPlayer);
            Report(player: 1, isLoaded: true);
            Report(player: 1, isLoaded: false);
            _Battle.Wait(3);
            // The second round is the one that matters: a captain added at each departure would
            // make two by then.
            Assert.Single(bots.Agents, agent => agent.ShortPlayerID == 1);
        }
    }

    [Fact]
    public void A_client_that_takes_over_a_bot_finds_its_guns_as_loaded_as_they_were()
    {
        var world = _Battle.World;
        var weapons = world.PartsOf(_Battle.Ship(1));
        Entity gun = weapons.First(world.Has<TurretTag>), launcher = weapons.First(world.Has<RocketLauncherTag>);
        HandTo(OtherClient);
        // Sends one shot for each round in the magazine, so with three rounds it sends 3, 2 and 1.
        // The gun is emptied by shots that are only heard of, while the launcher is left alone and
        // must stay loaded.
        for (int round = world.Get<WeaponMagasinData>(gun).CurrentMagasin; round > 0; round--)
            _Battle.Get<SignalBus>().FireSignal(ShotOf(gun, round));

        HandTo(_Battle.OwnPlayer);
        _Battle.Wait(0.5f);
        Assert.Equal((false, true), (world.IsLoaded(gun), world.IsLoaded(launcher)));

        ShootData ShotOf(Entity gun, int round)
        {
            var muzzle = world.Buffer<ShootPivotElement>(gun)[0].Entity;
            return new ShootData
            {
                Position = world.PositionOf(muzzle) + 50 * Vectors.Up,
                ShootTimestamp = world.Singleton<ServerTime>().ServerTimestamp,
                ProjectileId = world.Get<GameEntityId>(muzzle).Id + (uint)round,
            };
        }
    }

    [Theory]
    [InlineData(0, true)]
    [InlineData(1, true)]
    [InlineData(1, false)]
    public void A_player_who_comes_back_after_a_lost_line_has_what_a_stand_in_has_left_each_time_and_so_have_their_bots(
        byte captain, bool wasStoodInFor)
    {
        var world = _Battle.World;
        var ability = world.Buffer<AbilityElementData>(_Battle.Ship(captain))[0].Entity;
        int before = world.Get<AmmunitionData>(ability).AmmunitionCount;
        // What marks the absence is that the player's own id is listed among the bots. When only
        // the bot is listed, nobody stood in for the player, and the ammunition must stay as it
        // was.
        byte[] listed = wasStoodInFor ? [_Battle.OwnPlayer, captain] : [captain];
        int now = world.Singleton<ServerTime>().ServerTimestamp;
        foreach (int left in (int[])[2, 1])
        {
            // Each snapshot comes twice the time to live after the one before, so it looks like
            // the first news after a lost line. The second value, 1 after 2, shows that this works
            // more than once.
            now += 2 * PlayersConnectionService.TTL;
            var news = new TestGameModeSnapshot
            {
                BotSnapshots = [.. listed.Select(bot => new BotSnapshot { BotShortPlayerId = bot, OwnerShortPlayerId = _Battle.OwnPlayer })],
                AmmunitionSnapshots = [new() { GameEntityID = world.Get<GameEntityId>(ability).Id, CurrentCount = left }],
            };
            _Battle.Get<SnapshotDataBroadcaster<TestGameModeSnapshot>>().Broadcast(news, now);
            Assert.Equal(wasStoodInFor ? left : before, world.Get<AmmunitionData>(ability).AmmunitionCount);
        }
    }

    /// <summary>
    /// Skips the network and names the bot's owner directly. The room's own messages keep coming,
    /// and a later one can hand the bot back.
    /// </summary>
    void HandTo(byte owner) => _Battle.Get<AIControlService>()
        .ReceiveSnapshotDataUpdate([new BotSnapshot { BotShortPlayerId = 1, OwnerShortPlayerId = owner }], timestamp: 0);

    void Report(byte player, bool isLoaded) => _Battle.Get<DisconnectedPlayerAIService>()
        .ReceiveSnapshotDataUpdate([new PlayerLoadingStatusSnapshot { ShortPlayerId = player, Loaded = isLoaded }], timestamp: 0);
}

file static class Duel
{
    /// <summary>The game's content, but with an archipelago that no designer changes.</summary>
    static readonly ContentFiles _Content = new(Path.Combine(ContentFiles.Shipped.Root, "../tests/Game/Bots/Content"), ContentFiles.Shipped);

    public static TestBattle Start(float difficulty, params PlacedShip[] fleet)
    {
        // Skill level and bot difficulty are both forced to the same number, so neither is left to
        // the battle's own choice.
        var debug = new DebugParameters(DebugMode: true) { SkillLevel = (true, difficulty), BotDifficulty = (true, difficulty) };
        // The seed, the frame length and the map are fixed, because the ranges and time limits in
        // the tests were set for these conditions.
        return new TestBattle(
            new StartOptions(FirstContext.TeamBattle) { Map = Scenes.map_1_archipelago, Debug = debug },
            new AppOptions { FrameSeconds = 1.0 / 30, Seed = 1, Content = _Content }, fleet);
    }
}
