/*
 * Checks the ship abilities in a simulated battle: repair, smoke, flares, sweep, flamethrower,
 * marks, mines and fire ship. AbilityRange sets up the ships. A test then uses an ability locally
 * or relays another client's use, lets time run, and reads components from the world and messages
 * from the battle's sent list. Where only one client may report an effect, the same case runs for
 * the local player 0 and for a remote one.
 */
using Quill.Protocol.Messages;
using Vantor.Bodies;
using Vantor.Entities;
using Zeph.Items.Records;

namespace Zeph.Tests.Abilities;

public sealed class AbilityKindTests : IDisposable
{
    readonly AbilityRange _Range = new();

    World World => _Range.World;

    public void Dispose() => _Range.Dispose();

    /// <summary>
    /// The 180 points come in 13 shares, the first at once. In frames of 60 ticks the other twelve
    /// fall together into six messages, so there are 7, with the same sum.
    /// </summary>
    [Theory]
    [InlineData(1, 13)]
    [InlineData(60, 7)]
    public void A_long_repair_gives_its_whole_amount_each_time_however_long_the_frames(int ticksAFrame, int messages)
    {
        var (ship, repair) = _Range.Ship("long_heal_1");
        // The second use shows that nothing is carried over from the first; the sent list is
        // cleared so that each use is counted alone.
        for (int use = 0; use < 2; use++)
        {
            _Range.Battle.Sent.Clear();
            _Range.CoolDown(repair);
            _Range.Use(ship);
            Assert.Equal(180f / 13, Assert.Single(_Range.Sent<HealDataMessage>()).HealAmount, tolerance: 0.01);
            while (World.Has<ActiveAbility>(repair))
            {
                // Step moves the clock by one tick itself, so only the ticks beyond the first are
                // added here.
                _Range.Battle.Now += 34 * (ticksAFrame - 1);
                _Range.Battle.Step();
            }

            Assert.Equal(messages, _Range.Sent<HealDataMessage>().Count);
            Assert.Equal(180, _Range.Sent<HealDataMessage>().Sum(heal => heal.HealAmount), tolerance: 0.01);
        }
    }

    [Fact]
    public void Smoke_is_laid_along_the_way_blocks_rays_and_leaves_nothing_behind()
    {
        var (ship, smoke) = _Range.Ship("smoke_1");
        _Range.Use(ship);
        var screen = World.Get<SmokeAbility>(smoke).CurrentActiveSmoke;
        // The ship moves 3 units at a time, but a puff is due only every 6, so the stops at 3 and
        // 9 add none.
        foreach (float x in (float[])[3, 6, 9, 12])
        {
            World.Get<TransformData>(ship).Position.X = x;
            _Range.Run(0.2f);
        }
        _Range.Run(10);

        var puffs = World.Buffer<SubSmokeElement>(screen);
        // The puffs at 0, 6 and 12 follow the way. The last one closes the screen where the ship
        // stopped, and it alone is forced to full radius.
        Assert.Equal([0, 6, 12, 12], puffs.Select(puff => MathF.Round(World.Get<TransformData>(puff.Value).Position.X)));
        Assert.Equal([(0, false), (1, false), (2, false), (3, true)], puffs.Select(puff => (puff.Index, puff.ForceFullRadius)));
        var filter = CollisionFilter.Against(PhysicsCategoryConfig.Smoke);
        Assert.True(World.Bodies.CastRay(new Vector3(-100, 0, 0), Vector3.Zero, filter, out var hit));
        // The ray comes from -100 and stops at -15, the edge of the full-grown puff around 0.
        Assert.Equal(-15, hit.Point.X, tolerance: 0.2);

        _Range.Run(25);
        Assert.False(World.Any<Smoke>() || World.Any<BaseSmoke>());
    }

    [Fact]
    public void No_ship_that_comes_with_smoke_outruns_it_by_so_much_that_her_bow_shows()
    {
        var smoke = LastingEffects.Shipped.Smoke;
        // Just before a new puff is due, the ship is PuffSize * PuffSpacing away from the last
        // one's centre. With a size of 15 and a spacing of 0.4 that is 6, which leaves 9 of smoke
        // ahead of her middle for half her length.
        float leastAhead = smoke.PuffSize * (1 - smoke.PuffSpacing);
        var layers = ItemCatalogue.Shipped.All<ShipItem>()
            .Where(ship => ship.Slots.Any(slot => slot.DefaultItem?.StartsWith("ability_smoke", StringComparison.Ordinal) == true)).ToList();
        // Needed because the check of all ships below would also pass for an empty list.
        Assert.NotEmpty(layers);
        Assert.All(layers, ship => Assert.InRange(ship.Hull.Length / 2, 0, leastAhead));
    }

    [Fact]
    public void A_smoke_screen_ends_even_if_its_ship_is_removed_or_its_use_is_reported_twice()
    {
        var (ship, smoke) = _Range.Ship("smoke_1", player: 1);
        // Two reports make two screens but only one disabled tag on the ability.
        for (int use = 0; use < 2; use++)
        {
            _Range.Relay(smoke, millisecondsAgo: 100);
            _Range.Run(0.2f);
        }
        Assert.Equal(2, World.Count<BaseSmoke>());
        Assert.Equal(1, World.Count<SmokeAbilityDisabledTag>());

        // The screens must run out by their own time, as the ship that laid them no longer exists.
        World.Destroy(ship);
        _Range.Run(25);
        Assert.False(World.Any<BaseSmoke>());
    }

    [Fact]
    public void Flares_lure_only_the_missiles_that_home_on_their_ship_and_only_while_they_burn()
    {
        var (ship, _) = _Range.Ship("flare_1");
        var other = _Range.Enemy(player: 2, x: 30);
        var (early, foreign) = (Missile(ship), Missile(other));
        _Range.Use(ship);
        _Range.Run(4);
        // Fired 4 seconds after the flares, this missile is still lured. The next comes at 5.1
        // seconds, when they have burnt out, and it keeps its target.
        var late = Missile(ship);
        _Range.Run(1.1f);
        var tooLate = Missile(ship);
        _Range.Battle.Step();

        Entity[] missiles = [early, late, foreign, tooLate];
        // A lured missile loses its target entity and flies to a point instead; the one that homes
        // on another ship is left alone.
        Assert.Equal([default, default, other, ship], missiles.Select(one => World.Get<ProjectileTrajectorySourceTargetData>(one).Target));
        var goal = World.Get<ProjectileTrajectoryTargetData>(early);
        Assert.False(goal.HasTarget);
        // The new goal lies on a sphere of radius 16.5 around a point 33 above the missile's
        // height and 16.5 closer to the ship. The direction on it is scattered, so only the
        // distance is checked.
        Assert.Equal(16.5f, Vector3.Distance(new Vector3(0, 33, -100 + 16.5f), goal.Position), tolerance: 0.1);

        Entity Missile(Entity target)
        {
            var missile = World.Create(new TransformData(new Vector3(0, 0, -100)));
            World.Add(missile, new ProjectileTrajectorySourceTargetData { Target = target });
            World.Add(missile, new ProjectileTrajectoryTargetData { HasTarget = true });
            World.Add<ProjectileDirectionData>(missile);
            World.Add<ProjectileTrajectoryCurveData>(missile);
            World.Add<RocketProjectileTag>(missile);
            World.Add<GameEntityId>(missile);
            return missile;
        }
    }

    /// <summary>
    /// The direction depends on the index alone. The fixed numbers guard this, since a different
    /// generator would send the missile to another place on each client.
    /// </summary>
    [Fact]
    public void All_clients_scatter_a_lured_missile_alike() =>
        Assert.Equal(0, Vector3.Distance(new(-0.52356f, -0.85198f, -0.00432f), XorShiftRandom.FromIndex(1000).NextDirection()), 1e-4);

    [Theory]
    [InlineData(0, true)]
    [InlineData(1, false)]
    public void A_sweep_leaves_ghosts_on_enemies_only_if_the_local_player_made_it(byte sweeper, bool leavesGhosts)
    {
        Entity[] others = [_Range.Enemy(player: 2, x: -100), _Range.Enemy(player: 3, x: 900), _Range.Enemy(player: 5, x: 300)];
        foreach (var ship in others)
            World.Remove<LocalGhostData>(ship);
        // This ship already has a ghost of 1 second. A local sweep has to raise it to 6, and a
        // foreign one has to leave it at 1.
        World.LeaveGhost(others[2], seconds: 1);
        World.Add<LocalTag>(_Range.Ship("ghost_trigger_1", sweeper).Ability);
        _Range.Run(0.2f);

        Assert.Single(_Range.Sent<AbilityActivateMessage>());
        // Ships without a ghost count as 0. The ship of player 2 stays at 0 whoever sweeps.
        Assert.Equal(
            [0, leavesGhosts ? 6 : 0, leavesGhosts ? 6 : 1],
            others.Select(ship => World.TryGet(ship, out LocalGhostData ghost) ? ghost.TimeToHide : 0));
    }

    [Theory, InlineData(0), InlineData(1)]
    public void Every_client_reloads_a_flamethrower_whose_use_was_broken_off(byte player)
    {
        var (ship, ability) = _Range.Ship("fire_raiser_1", player);
        var weapon = _Range.Battle.ItemsOf(ship)[0];
        World.Add<FlamethrowerTag>(weapon);
        World.Get<AmmunitionData>(weapon).Infinity = true;
        // One shot is left and nobody fires it, so the recharging seen at the end must come from
        // the ability ending and not from an empty magazine.
        World.Get<WeaponMagasinData>(weapon).CurrentMagasin = 1;
        if (player == 0)
            _Range.Use(ship);
        else
            _Range.Relay(ability, millisecondsAgo: 50);

        // After 3.5 seconds the use is still running and the magazine untouched; the reload begins
        // within the next 0.7.
        _Range.Run(3.5f);
        Assert.Equal(1, World.Get<WeaponMagasinData>(weapon).CurrentMagasin);
        _Range.Run(0.7f);
        Assert.True(World.Get<RechargingData>(weapon).IsRecharging);
    }

    [Fact]
    public void A_mark_goes_to_the_nearest_living_detected_enemy_and_waits_until_there_is_one()
    {
        var (_, director) = _Range.Ship("mark_target_1");
        // Each of these three fails one condition: the wreck is detected but dead, the second ship
        // is alive but undetected, and the third is detected but out of reach at 201.
        var wreck = Detect(_Range.Enemy(1, x: 40));
        var unseen = _Range.Enemy(3, x: 60);
        var beyond = Detect(_Range.Enemy(5, x: 201));
        _Range.Kill(wreck);
        _Range.Run(3);
        Assert.Empty(_Range.Battle.Sent);

        var (far, near) = (Detect(_Range.Enemy(7, x: -150)), Detect(_Range.Enemy(9, x: 100)));
        _Range.Run(1.2f);
        var effect = Assert.Single(_Range.Sent<ApplyStatusEffectMessage>()).Data;
        // The nearer ship at 100 is chosen over the one at 150, and the effect id carries the
        // director's id.
        Assert.Equal((_Range.Battle.IdOf(near), $"Mark_{_Range.Battle.IdOf(director)}"), (effect.TargetGameId, effect.EffectId));
        Assert.Equal(12_000, effect.EndTimestamp - effect.StartTimestamp);
        Assert.Equal(1.1f, Assert.Single(World.Buffer<MarkedTargetByPlayer>(near)).DamageMultiplier);

        _Range.Run(5);
        // A second use while the first mark still runs goes to the other ship, so both are marked.
        _Range.CoolDown(director);
        _Range.Run(1.2f);
        Entity[] ships = [wreck, unseen, beyond, far, near];
        Assert.Equal([false, false, false, true, true], ships.Select(World.IsEnabled<MarkedTargetByLocalPlayerTag>));
        // By now the first mark is over 12 seconds old and has gone, while the second has lasted
        // about 7 at most.
        _Range.Run(6);
        Assert.Equal([false, false, false, true, false], ships.Select(World.IsEnabled<MarkedTargetByLocalPlayerTag>));

        Entity Detect(Entity ship)
        {
            World.Buffer<Detected>(ship).Add(new Detected { DetectedByShortPlayerId = Detected.Nobody });
            return ship;
        }
    }

    /// <summary>
    /// At 10 metres a mine of the layer's own side holds it back and at 20 it does not. A mine of
    /// the other side never counts, even at 10.
    /// </summary>
    [Theory]
    [InlineData(0, 10, false)]
    [InlineData(0, 20, true)]
    [InlineData(1, 10, true)]
    public void A_mine_layer_waits_while_a_mine_of_its_own_side_lies_there(byte team, float metresAway, bool lays)
    {
        var (ship, layer) = _Range.Ship("mine_spawner_1", name: "sorvennar");
        var stern = World.PositionOf(_Range.Battle.ItemsOf(ship).Single(World.Has<NavalMineTag>));
        // The distance is measured from the mine weapon at the stern, not from the middle of the
        // ship.
        var mine = World.Create(new TransformData(new Vector3(stern.X + metresAway, -5, stern.Z)));
        World.Add<NavalMineProjectileTag>(mine);
        World.Add(mine, new TeamData { TeamID = team });
        World.Add(mine, new ProjectileSplashDetectionData { SplashDetectionRadius = 7 });
        _Range.CoolDown(layer);
        _Range.Run(0.2f);

        Assert.Equal(lays, _Range.Sent<AbilityActivateMessage>().Count > 0);
    }

    [Fact]
    public void A_mine_layer_waits_for_a_mine_that_is_about_to_appear_there()
    {
        var (ship, layer) = _Range.Ship("mine_spawner_1", name: "sorvennar");
        var weapon = _Range.Battle.ItemsOf(ship).Single(World.Has<NavalMineTag>);
        // The mine is only announced, to be fired in one second, so no mine entity exists yet.
        // Without regard for such intentions the layer would put a second one on the same spot.
        World.Create(new ShootIntentionData
        {
            SourceEntity = ship,
            ProjectilePrefab = World.Get<FiredProjectileData>(weapon).ProjectileEntity,
            SourcePosition = World.PositionOf(weapon),
            SplashDetectionRadius = 7,
            ShootTimestamp = World.Singleton<ServerTime>().ServerTimestamp + 1000,
        });
        _Range.CoolDown(layer);
        _Range.Run(0.2f);

        Assert.Empty(_Range.Sent<AbilityActivateMessage>());
    }

    [Theory]
    [InlineData(0)]
    [InlineData(2)]
    public void A_fire_ship_hurts_the_enemies_around_its_wreck_once_and_only_its_own_client_reports_it(byte player)
    {
        var (ship, charge) = _Range.Ship("brander_2", player);
        // The first ship is in reach and the second too far off. The third is nearest, but player
        // 4 is on the fire ship's side and must not be hurt.
        Entity[] around = [_Range.Enemy(1, x: 27), _Range.Enemy(3, x: -50), _Range.Enemy(4, x: -8)];
        _Range.Kill(ship);
        _Range.Run(0.1f);
        // The report arrives after the wreck has already set off the charge, and it must not start
        // a second blast.
        _Range.Relay(charge, millisecondsAgo: 0);
        _Range.Run(3);
        // The blast is delayed: three seconds after the report nobody is hurt yet.
        Assert.All(around, other => Assert.Equal(1000, _Range.Battle.Health(other).RawHealth));

        _Range.Run(3);
        float damage = 1000 - _Range.Battle.Health(around[0]).RawHealth;
        // Two blasts would take at least 1640 and so exceed the ship's 1000 health, which makes
        // this range prove a single one.
        Assert.InRange(damage, 820, 920);
        Assert.All(around[1..], other => Assert.Equal(1000, _Range.Battle.Health(other).RawHealth));
        // The other clients see the same damage but send nothing, or it would be counted more than
        // once.
        Assert.Equal(player == 0 ? damage : 0, _Range.Sent<RammingDamageData>().Sum(report => report.DamageAmount), tolerance: 0.01);
    }

    /// <summary>
    /// Between the radii the share falls in a straight line: at 25 it is (30 - 25) / (30 - 10) =
    /// 1/4. With equal radii there is nothing to divide by, and the edge itself still takes the
    /// full damage.
    /// </summary>
    [Theory]
    [InlineData(10, 30, 4, 100)]
    [InlineData(10, 30, 25, 25)]
    [InlineData(10, 30, 30, 0)]
    [InlineData(30, 30, 30, 100)]
    public void A_blast_falls_off_between_its_radii(float inner, float outer, float distance, float damage) =>
        Assert.Equal(damage, 100 * Blast.ShareAt(distance, inner, outer));
}
