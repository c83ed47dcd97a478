/*
 * Checks who sees whom, for how long, and what the player is shown of it. The own ship lies at x =
 * 0, and most tests place others at a distance just inside or outside a limit that follows from
 * the stats in Lookout. They then run at least one Sweep, because a shorter wait may end before
 * everybody has been looked for. Later steps in a test build on what was seen before, since
 * sightings are remembered, so their order matters.
 */
using Vantor.Entities;
using Zeph.Items.Records;

namespace Zeph.Tests.Detection;

public sealed class SightTests : IDisposable
{
    /// <summary>Seconds in which everybody has been looked for.</summary>
    const float Sweep = 0.4f;

    readonly Lookout _Sea = new();

    World World => _Sea.World;

    public void Dispose() => _Sea.Dispose();

    /// <summary>
    /// The base range of 200 m lies between the first two rows. The obstacle sits halfway with a
    /// radius of 10 m: at 32 m the smoke leaves 6 m free on either side and hides the ship, at 28 m
    /// only 4 m and it does not. Ground hides at 28 m all the same, and projectiles do not block
    /// the view.
    /// </summary>
    [Theory]
    [InlineData(195, 0, true)]
    [InlineData(205, 0, false)]
    [InlineData(100, PhysicsCategoryConfig.Ground, false)]
    [InlineData(100, PhysicsCategoryConfig.Ship, false)]
    [InlineData(100, PhysicsCategoryConfig.Projectile, true)]
    [InlineData(32, PhysicsCategoryConfig.Smoke, false)]
    [InlineData(28, PhysicsCategoryConfig.Smoke, true)]
    [InlineData(28, PhysicsCategoryConfig.Ground, false)]
    public void An_enemy_is_seen_in_range_unless_something_hides_it(float distance, uint between, bool isSeen)
    {
        if (between != 0)
            _Sea.Obstacle(between, distance / 2);
        var enemy = _Sea.Ship(player: 1, distance);
        _Sea.Run(Sweep);

        Assert.Equal(isSeen, _Sea.Shows(enemy));
        Assert.Equal(isSeen, _Sea.CanAimAt(enemy));
        // The own ship is shown in each case but is not a target for itself.
        Assert.True(_Sea.Shows(_Sea.Own));
        Assert.False(_Sea.CanAimAt(_Sea.Own));
    }

    /// <summary>
    /// Both multipliers of 0.5 apply to the 200 m, which gives 50 m, between the two rows.
    /// </summary>
    [Theory]
    [InlineData(45, true)]
    [InlineData(55, false)]
    public void Under_water_both_the_boat_and_the_listener_shorten_the_range(float distance, bool isSeen)
    {
        var enemy = _Sea.Ship(player: 1, x: 400);
        World.Get<FocusData>(enemy).FocusLayer = FocusLayerType.Underwater;
        // Brought near only after the layer is set, so that it is not seen as a surface ship first
        // and then remembered.
        _Sea.Move(enemy, distance);
        _Sea.Run(Sweep);
        Assert.Equal(isSeen, _Sea.Shows(enemy));
    }

    /// <summary>
    /// A projectile is seen from 100 m by lookout and from 100 m times the sonar multiplier under
    /// water. With 0.5 the lookout's 100 m wins, with 1.5 the sonar's 150 m.
    /// </summary>
    [Theory]
    [InlineData(0.5f, 95, true)]
    [InlineData(0.5f, 105, false)]
    [InlineData(1.5f, 145, true)]
    public void Torpedoes_and_mines_are_found_by_lookout_or_sonar_whichever_is_better(float sonar, float distance, bool isSeen)
    {
        World.Get<DetectionData>(_Sea.Own).UnderwaterDetectionMult = sonar;
        var mine = _Sea.Projectile<NavalMineProjectileTag>(player: 1, distance);
        World.Add(mine, new FocusData { FocusLayer = FocusLayerType.Underwater });
        // Lookout leaves this at 0 for projectiles, which would cancel the sonar's range
        // altogether.
        World.Get<DetectionData>(mine).UnderwaterDistanceMult = 1;
        _Sea.Run(Sweep);
        Assert.Equal(isSeen, _Sea.Sees(_Sea.Own, mine));
    }

    [Theory]
    [InlineData(FocusLayerType.Abovewater)]
    [InlineData(FocusLayerType.Underwater)]
    public void A_ship_knows_from_how_far_the_most_watchful_enemy_sees_her(FocusLayerType layer)
    {
        World.Get<FocusData>(_Sea.Own).FocusLayer = layer;
        _Sea.Ship(player: 1, x: 400);
        var keen = _Sea.Ship(player: 3, x: 400);
        // By these stats the keen enemy sees 200 * 1.2 = 240 m above water and 200 * 0.5 * 0.8 =
        // 80 m below it, more than the ordinary enemy's 200 m and 50 m.
        World.Get<DetectionData>(keen).DetectionMult = 1.2f;
        World.Get<DetectionData>(keen).UnderwaterDetectionMult = 0.8f;
        var unseenAircraft = _Sea.Ship(player: 5, x: 450);
        World.Remove<ShipTag>(unseenAircraft);
        // With a multiplier of 2 this unit would give the greatest distance of all if it counted.
        // The keen ship would then fail to see from 5 m inside that distance.
        World.Get<DetectionData>(unseenAircraft).DetectionMult = 2;
        World.Get<DetectionData>(unseenAircraft).UnderwaterDetectionMult = 2;
        float seenFrom = World.SeenFrom(_Sea.Own);

        // The outer position comes first. In the other order the own ship would still be
        // remembered from the sighting and Sees would stay true.
        _Sea.Move(keen, seenFrom + 5);
        _Sea.Run(Sweep);
        Assert.False(_Sea.Sees(keen, _Sea.Own));
        _Sea.Move(keen, seenFrom - 5);
        _Sea.Run(Sweep);
        Assert.True(_Sea.Sees(keen, _Sea.Own));
    }

    [Fact]
    public void Every_ship_of_the_roster_can_be_seen()
    {
        foreach (var item in ItemCatalogue.Shipped.All<ShipItem>())
        {
            // Spawned directly through the battle, so each ship keeps its own detection stats
            // instead of those from Lookout.
            var enemy = _Sea.Battle.Spawn(item.Id, player: 1, request => request.SpawnPosition = new Vector3(60, 0, 30));
            _Sea.Run(Sweep);
            Assert.True(_Sea.CanAimAt(enemy), item.Id);
            // Ships block the view, so one left here would hide the next, which appears in the
            // same place.
            World.Destroy(enemy);
        }
    }

    [Fact]
    public void An_enemy_behind_an_island_is_remembered_then_leaves_a_ghost_until_it_is_seen_again()
    {
        var enemy = _Sea.Ship(player: 1, x: 150);
        _Sea.Run(Sweep);
        var island = _Sea.Obstacle(PhysicsCategoryConfig.Ground, x: 80);
        // Hidden for 1.6 s so far, which is less than the memory of 2 s: the enemy is still shown,
        // now with an outline and without a ghost.
        _Sea.Run(Lookout.Memory - Sweep);
        Assert.True(_Sea.Shows(enemy));
        Assert.True(World.IsEnabled<OutlineTag>(enemy));
        Assert.False(World.Has<LocalGhostData>(enemy));

        // Now 2.4 s have passed since it was last in view, so ship, target and outline are gone
        // and the ghost takes over.
        _Sea.Run(2 * Sweep);
        Assert.False(_Sea.Shows(enemy) || _Sea.CanAimAt(enemy) || World.IsEnabled<OutlineTag>(enemy));
        Assert.False(World.Has<LocalGhostData>(_Sea.Own));
        _Sea.Move(enemy, 170);
        _Sea.Run(1);
        // The hidden ship has moved on to 170, but the ghost must stay where the ship was last
        // seen.
        Assert.Equal(150, World.Get<LocalGhostData>(enemy).LastKnowPosition.X, tolerance: 0.5);

        World.Destroy(island);
        _Sea.Run(Sweep);
        Assert.True(_Sea.Shows(enemy));
        Assert.False(World.Has<LocalGhostData>(enemy) || World.IsEnabled<OutlineTag>(enemy));

        _Sea.Move(enemy, 400);
        // Memory and ghost together last 2 + 5 = 7 s. After 6.6 s the ghost is still there, after
        // 7.4 s it is not.
        _Sea.Run(Lookout.Memory + Lookout.GhostSeconds - Sweep);
        Assert.True(World.Has<LocalGhostData>(enemy));
        _Sea.Run(2 * Sweep);
        Assert.False(World.Has<LocalGhostData>(enemy));
    }

    [Fact]
    public void Firing_gives_a_ship_away_and_it_stays_seen_until_it_has_left_its_greatest_range()
    {
        // Beyond the base range of 200 m but within the greatest of 300 m, so only firing can
        // reveal it.
        var enemy = _Sea.Ship(player: 1, x: 270);
        _Sea.Run(Sweep);
        Assert.False(_Sea.Shows(enemy));

        World.Get<DetectionFeeData>(enemy).Value = 1;
        // The fee of 1 cools by 0.25 a second and is used up after 4 s. The ship is still shown
        // after 5 s because, once seen, it has to pass the greatest range to get away.
        _Sea.Run(5);
        Assert.Equal(0, World.Get<DetectionFeeData>(enemy).Value);
        Assert.True(_Sea.Shows(enemy));

        _Sea.Move(enemy, Lookout.Max + 5);
        _Sea.Run(Lookout.Memory + Sweep);
        Assert.False(_Sea.Shows(enemy));
        // The enlarged range must fall back to the base when the ship is lost, or it would be
        // found again too easily.
        Assert.Equal(Lookout.Base, World.Get<DetectionData>(enemy).CurrentDetectionDistance);
    }

    [Fact]
    public void A_team_shares_the_ships_that_it_sees_and_its_own_projectiles_but_not_those_of_the_enemy()
    {
        var friend = _Sea.Ship(player: 2, x: 400);
        var enemy = _Sea.Ship(player: 1, x: 550);
        var missile = _Sea.Projectile<RocketProjectileTag>(player: 1, x: 450);
        var friendsTorpedo = _Sea.Projectile<UnguidedTorpedoProjectileTag>(player: 2, x: 420, z: 300);
        // The friend is 150 m from the enemy ship and 50 m from the missile, and all of them are
        // 400 m or more from the own ship. What the local player is shown therefore comes from the
        // team.
        _Sea.Run(Sweep);

        Assert.True(_Sea.Shows(friend) && _Sea.Shows(enemy));
        Assert.True(_Sea.Sees(friend, missile) && _Sea.Sees(enemy, missile));
        // The friend sees the missile, but sightings of enemy projectiles are not shared as those
        // of ships are.
        Assert.False(_Sea.Shows(missile));
        // 300 m from the nearest ship, yet shown, because it belongs to the team.
        Assert.True(_Sea.Shows(friendsTorpedo));
        Assert.False(_Sea.Sees(enemy, _Sea.Own) || _Sea.Sees(enemy, friendsTorpedo) || _Sea.CanAimAt(friendsTorpedo));
    }

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(5)]
    public void All_enemies_stay_in_sight_without_a_break_however_slow_the_frames(int stepsAFrame)
    {
        List<Entity> enemies = [.. Enumerable.Range(0, 5).Select(index => _Sea.Ship((byte)(2 * index + 1), x: 100, z: 30 * index - 60))];
        // Gives the first sighting time to happen. From then on a single frame with one enemy
        // missing fails the test.
        _Sea.Battle.Step(10, stepsAFrame);
        for (int frame = 0; frame < 100; frame++)
        {
            _Sea.Battle.Step(1, stepsAFrame);
            // Sorted by index because the order in the buffer is not part of the promise. A
            // duplicate entry would fail as well.
            Assert.Equal(enemies, World.Buffer<PossibleTarget>(_Sea.Own).Select(target => target.Entity).OrderBy(enemy => enemy.Index));
        }
    }

    [Fact]
    public void Outside_the_match_nobody_flickers()
    {
        var known = _Sea.Ship(player: 1, x: 100);
        _Sea.Run(Sweep);
        // Without this tag visibility is frozen: the ship known before stays shown, and the
        // newcomer does not appear although it is only 100 m away.
        World.Destroy(World.First<GameInProgressTag>());
        var late = _Sea.Ship(player: 3, x: -100);
        for (int frame = 0; frame < 20; frame++)
        {
            _Sea.Battle.Step();
            Assert.True(_Sea.Shows(known));
            Assert.False(_Sea.Shows(late));
        }
    }

    [Fact]
    public void Wrecks_of_friends_and_of_enemies_seen_dying_stay_visible_but_are_not_targets()
    {
        Entity[] seen = [_Sea.Ship(player: 1, x: 100), _Sea.Ship(player: 2, x: -400)];
        var unseen = _Sea.Ship(player: 3, x: 450);
        _Sea.Run(Sweep);
        foreach (var ship in seen.Append(unseen))
            _Sea.Battle.Report(_Sea.Battle.IdOf(ship), health: 0, lastChange: _Sea.Battle.Now);
        // Longer than the memory, so wrecks that were treated like lost ships would have vanished
        // by now.
        _Sea.Run(Lookout.Memory + 1);

        Assert.All(seen, wreck => Assert.True(World.Has<DeadTag>(wreck) && _Sea.Shows(wreck) && !_Sea.CanAimAt(wreck)));
        Assert.False(_Sea.Shows(unseen));
    }

    [Fact]
    public void A_unit_of_no_team_blinds_nobody()
    {
        // At 900 m it sees nothing itself. The danger is that a team outside the two upsets the
        // sight of the others.
        World.Get<TeamData>(_Sea.Ship(player: 2, x: 900)).TeamID = TeamData.NoTeam;
        var enemy = _Sea.Ship(player: 1, x: 100);
        _Sea.Run(Sweep);

        Assert.True(_Sea.Shows(enemy));
        // The warning must come once and not again with each step.
        Assert.Single(_Sea.Battle.Log.Warnings, warning => warning.Contains("neither team"));
    }

    [Fact]
    public void An_outline_tells_until_it_has_faded_whether_smoke_hides_the_whole_ship()
    {
        var ship = _Sea.Ship(player: 2, x: 100);
        var land = _Sea.Obstacle(PhysicsCategoryConfig.Ground, x: 60);
        var smoke = _Sea.Obstacle(PhysicsCategoryConfig.Smoke, x: -80);
        _Sea.Run(Sweep);
        // Land stands between the two ships, while the smoke lies on the other side of the own
        // ship and must not count.
        Assert.Equal((true, false), Outline());

        World.Get<TransformData>(smoke).Position.X = 80;
        World.Destroy(land);
        _Sea.Run(Sweep);
        Assert.Equal((true, true), Outline());

        World.Destroy(smoke);
        _Sea.Run(Sweep);
        // The outline is switched off, but the flag keeps its last value, because it is still
        // needed while the outline fades.
        Assert.Equal((false, true), Outline());

        (bool, bool) Outline() => (World.IsEnabled<OutlineTag>(ship), World.Get<OutlineTag>(ship).IsBehindSmoke);
    }

    [Fact]
    public void Friends_are_outlined_through_smoke_and_from_under_water_and_the_own_ship_only_from_above_it()
    {
        var (clear, smoked) = (_Sea.Ship(player: 2, x: -100), _Sea.Ship(player: 4, x: 100));
        Entity[] ships = [_Sea.Own, clear, smoked];
        _Sea.Obstacle(PhysicsCategoryConfig.Smoke, x: 80);
        _Sea.Run(Sweep);
        // The own ship and the friend in clear view have no outline. Only the one behind the smoke
        // needs it.
        Assert.Equal([false, false, true], ships.Select(World.IsEnabled<OutlineTag>));

        // Just below the surface. This gives an outline to the friend in clear view as well, but
        // not to the own ship.
        World.Singleton<CameraInfo>().Position.Y = -0.1f;
        _Sea.Battle.Step();
        Assert.Equal([false, true, true], ships.Select(World.IsEnabled<OutlineTag>));

        World.Get<TransformData>(_Sea.Own).Position.Y = -2;
        _Sea.Battle.Step();
        // Ship and camera are both under water, so the own ship still has no outline. It takes a
        // submerged ship and a camera above the surface, as in the last step.
        Assert.False(World.IsEnabled<OutlineTag>(_Sea.Own));

        World.Singleton<CameraInfo>().Position.Y = 1;
        _Sea.Battle.Step();
        Assert.True(World.IsEnabled<OutlineTag>(_Sea.Own));
    }
}
