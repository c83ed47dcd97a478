using Quill.Referee.Damage;
using Quill.Referee.Players;
using Quill.Room.Configuration;
using static Quill.Tests.TestMatch;

namespace Quill.Tests;

public class CombatTests
{
    [Fact]
    public void A_gun_that_fires_faster_than_any_is_held_to_the_limit_and_its_other_shots_hit_nobody()
    {
        using var match = TestMatch.Started();
        uint shot = Gun(1);
        Assert.Equal(100, PassedOn(perSecond: 5, seconds: 20));
        Assert.InRange(PassedOn(perSecond: 20, seconds: 20), 160, 220);
        Assert.InRange(PassedOn(perSecond: 100, seconds: 1), 0, 10);

        match.Send(1, match.Hit(shot, Ship(0), 10));
        Assert.Equal(ShipHealth, match.Health(Ship(0)));

        int PassedOn(int perSecond, int seconds)
        {
            int before = match.Inbox<ShootMessageResponse>(0).Count;
            for (int i = 0; i < perSecond * seconds; i++)
            {
                match[1].Send(Shot(++shot));
                match.Run(1000 / perSecond);
            }

            return match.Inbox<ShootMessageResponse>(0).Count - before;
        }
    }

    [Fact]
    public void One_player_cannot_fill_the_sea_with_shots_from_all_guns()
    {
        const int Seconds = 10;
        var battle = new SampleBattle(players: 10, humans: 2);
        using var match = TestMatch.Started(battle);
        for (int turn = 0; turn < Seconds * 100; turn++)
        {
            foreach (int ship in Enumerable.Range(0, 10).Where(player => player != 1))
                match[0].Send(Shot(Gun(ship) + 1));
            match.Run(10);
        }

        Assert.True(match.Inbox<ShootMessageResponse>(1).Count <= Seconds * 120 + 240);
    }

    [Fact]
    public void A_ship_at_four_times_her_speed_is_caught_and_trusted_again_once_she_slows_down()
    {
        using var match = TestMatch.Started();
        float x = 0;
        Assert.Equal([false, true, false], new[] { Sail(5.2f, 60), Sail(4 * 2.4f, 60), Sail(5.2f, 60) });

        bool Sail(float speed, int seconds)
        {
            for (int second = 0; second < seconds; second++)
            {
                match.Run(1000);
                x += speed;
                match.Send(1, new UpdatePositionMessage { GameId = Ship(1), Position = new(x, 0, 0) });
            }

            return match.Get<Referee.Pawns.PositionService>().IsTooFast(Ship(1));
        }
    }

    [Fact]
    public void A_player_who_reports_a_flood_of_hits_does_not_flood_the_others()
    {
        using var match = Started();
        match.Send(0, [.. Enumerable.Range(1, 1000).Select(shot => match.Hit(Gun(0) + (uint)shot, Ship(1), 0))]);
        Assert.InRange(match.Inbox<HitMessageResponse>(1).Count, 200, 260);
    }

    [Fact]
    public void A_hit_counts_only_from_a_weapon_or_ability_of_the_battle_and_never_heals()
    {
        using var match = Started();
        uint noWeapon = GameEntityIdExtension.GenerateGameEntityId(0, 1, 1, numberOfGun: 20, numberOfMuzzle: 0);
        match.Send(0, match.Hit(noWeapon + 1, Ship(1), 100), match.Hit(noWeapon + 2, Ship(1), 100), match.Hit(Gun(0) + 1, Ship(1), -500));
        Assert.Equal(ShipHealth, match.Health(Ship(1)));
        Assert.Contains("HitMessage from ActorNr:1 UserId:player-0: the battle has no such weapon", Assert.Single(match.Log.Lines));

        // Neither was announced as a shot: a ricochet comes from a hit, and a mine may come from an ability.
        match.Send(0, match.Hit(Gun(0) + 2, Ship(1), 10), match.Hit(Repair(0) + 1, Ship(1), 20), Shot(Gun(1) + 1));
        Assert.Equal(ShipHealth - 30, match.Health(Ship(1)));
        Assert.Contains("ShootMessage from ActorNr:1 UserId:player-0: the sender does not command that player", match.Log.Lines[1]);
    }

    [Fact]
    public void A_ship_lost_during_the_countdown_does_not_keep_its_team_in_the_match()
    {
        using var match = new TestMatch(new SampleBattle(players: 4, humans: 1));
        match.Run(1000);
        Assert.Equal(GameState.Preparation, match.State);
        match.Kill(Ship(1));
        match.Run(7000);
        Assert.Equal(GameState.InProgress, match.State);

        match.Kill(Ship(3));
        match.Run(1000);
        Assert.Equal((GameState.Finished, 0), (match.State, (int?)match.Part<GameEndSnapshot>().WinnerTeam));
    }

    [Fact]
    public void Reports_are_relayed_to_the_others_who_have_loaded()
    {
        using var match = new TestMatch(new SampleBattle(players: 4, humans: 3));
        match.Enter(1);
        match.Enter(2).Stalled = true;
        match.Run(100);
        List<string> sent = [];
        match.OnSent = (message, receivers, reliable, channel) =>
            sent.AddRange(channel == 1 ? [$"{message.GetType().Name} {string.Join(' ', receivers)} {reliable}"] : []);

        match.Send(
            0,
            Shot(Gun(3) + 1),
            match.Hit(Gun(3) + 1, Ship(0), 1),
            new LaunchKamikazeMessage { Data = new() { KamikazeId = Ship(0), SourceId = Gun(0), TargetId = Ship(1) } },
            new SuccessfulKamikazeMessage { KamikazeId = Ship(0) },
            new ProjectileSyncMessage { ProjectileSyncData = new() { GameId = Gun(0) + 1, AttachedData = [1, 2] } });
        Assert.Equal(
            [
                "ShootMessageResponse 2 True", "HitMessageResponse 2 False", "LaunchKamikazeMessageResponse 2 True",
                "SuccessfulKamikazeResponseMessage 2 False", "ProjectileSyncResponse 2 False",
            ],
            sent);
        Assert.Equal([1, 2], match.Inbox<ProjectileSyncResponse>(1)[0].ProjectileSyncData.AttachedData!);
    }

    [Fact]
    public void An_empty_weapons_shot_and_its_first_hit_are_dropped()
    {
        using var match = Started();
        match.Send(0, [.. Enumerable.Range(1, 4).Select(number => Shot(Torpedoes(0) + (uint)number)), Shot(Gun(0) + 1)]);
        int shots = match.Inbox<ShootMessageResponse>(1).Count(message => message.Data is not null);
        Assert.Equal((4, 0, -1), (shots, match.Ammunition(Torpedoes(0)), match.Ammunition(Gun(0))));

        match.Send(0, match.Hit(Torpedoes(0) + 4, Ship(1), 30));
        Assert.Equal(ShipHealth, match.Health(Ship(1)));
        match.Send(0, match.Hit(Torpedoes(0) + 4, Ship(1), 30));
        Assert.Equal(970, match.Health(Ship(1)));
    }

    [Fact]
    public void A_projectile_hits_once_at_its_own_time_until_its_id_comes_round_again()
    {
        using var match = Started();
        var hit = match.Hit(Gun(0) + 1, Ship(1), 30, inMs: 1000, sector: 4);
        hit.Data.HitDamages.AddRange([new() { VictimId = Ship(2), DamageAmount = 5 }, new() { VictimId = Ship(3), DamageAmount = 5 }]);
        match.Send(0, hit, match.Hit(Gun(0) + 1, Ship(1), 30));
        match.Run(800);
        Assert.Equal((ShipHealth, 2), (match.Health(Ship(1)), match.Inbox<HitMessageResponse>(1).Count));
        match.Run(200);
        Assert.Equal([970, 1000, 995], new[] { 1, 2, 3 }.Select(player => match.Health(Ship(player))));
        Assert.Equal(
            new() { GameEntityID = Ship(1), DetonatedSector = 4, DetonatedTimestamp = hit.Data.HitTimestamp },
            match.Rows<AmmoDetonationSnapshot>()[0]);

        match.Run(60_000);
        match.Send(0, match.Hit(Gun(0) + 1, Ship(1), 30));
        Assert.Equal(940, match.Health(Ship(1)));
    }

    [Theory]
    [InlineData(49, 700)]
    [InlineData(50, 1000)]
    public void A_torpedo_that_is_shot_down_does_no_damage(float damageToTorpedo, float healthLeft)
    {
        using var match = Started();
        uint torpedo = Torpedoes(0) + 1;
        match.Send(0, Shot(torpedo), match.Hit(torpedo, Ship(1), 300, inMs: 1000));
        match.Send(1, match.Hit(Gun(1) + 1, torpedo, damageToTorpedo));
        match.Run(1100);
        Assert.Equal(healthLeft, match.Health(Ship(1)));
    }

    [Theory]
    [InlineData(2.9f, false)]
    [InlineData(float.PositiveInfinity, true)]
    public void A_projectile_leaves_the_table_five_seconds_after_its_life(float lifetime, bool stays)
    {
        var battle = new SampleBattle(players: 2, humans: 2);
        battle.Weapons.Weapons.ForEach(weapon => weapon.ProjectileLifeTime = lifetime);
        using var match = Started(battle);
        match.Send(0, Shot(Torpedoes(0) + 1));
        match.Run(6700);
        Assert.Equal(50, match.Health(Torpedoes(0) + 1));
        match.Run(400);
        Assert.Equal(stays, match.Get<HealthService>().IsRegisterDamageable(Torpedoes(0) + 1));
    }

    [Fact]
    public void A_returning_player_learns_of_the_mines_in_the_water_and_may_number_shots_like_their_stand_in()
    {
        var battle = new SampleBattle(players: 4, humans: 2);
        battle.Weapons.Weapons.ForEach(weapon => weapon.ProjectileLifeTime = float.PositiveInfinity);
        using var match = Started(battle);
        var player = match[1];
        match.Leave(player);
        match.Send(0, Shot(Torpedoes(1) + 1), Shot(Torpedoes(0) + 1), match.Hit(Gun(1) + 1, Ship(0), 10));
        Assert.Equal([Torpedoes(1) + 1, Torpedoes(0) + 1], MinesOnReturn());
        match.Send(1, match.Hit(Gun(1) + 1, Ship(0), 10), match.Hit(Torpedoes(1) + 1, Ship(0), 10));
        Assert.Equal(ShipHealth - 30, match.Health(Ship(0)));
        Assert.Equal([Torpedoes(0) + 1], MinesOnReturn());
        match.Send(0, new ProjectileSyncMessage { ProjectileSyncData = new() { GameId = Torpedoes(0) + 1 } });
        Assert.Empty(MinesOnReturn());

        IEnumerable<uint> MinesOnReturn()
        {
            match.Leave(player);
            match.Join(player);
            match.Run(100);
            return match.Inbox<ShootMessageResponse>(1)[^1].Mines!.Select(mine => mine.ProjectileId);
        }
    }

    [Fact]
    public void A_lone_player_may_reuse_the_numbers_of_recent_shots_after_a_restart()
    {
        using var match = Started(new SampleBattle(players: 2, humans: 1));
        match.Send(0, match.Hit(Gun(0) + 1, Ship(1), 10));
        match.Leave(match[0]);
        match.Get<PlayersConnectionService>().Reset(UserId(0));
        match.Enter(0);
        match.Run(1100);
        match.Send(0, match.Hit(Gun(0) + 1, Ship(1), 10));
        Assert.Equal(ShipHealth - 20, match.Health(Ship(1)));
    }

    [Fact]
    public void Health_keeps_its_newest_time_its_limits_and_its_killer()
    {
        using var match = Started();
        var health = match.Get<HealthService>();
        Assert.True(health.TryGetDamagableState(Ship(1), out var ship));
        health.DealDamage(Ship(0), Ship(1), 30, 500, isRamming: false);
        health.DealDamage(Ship(0), Ship(1), 30, 400, isRamming: false);
        health.DealDamage(Ship(15), Ship(1), 30, 600, isRamming: false);
        foreach (float amount in new[] { float.NaN, float.PositiveInfinity, float.NegativeInfinity })
            match.Send(1, new RammingDamageData { VictimId = Ship(1), DamageAmount = amount }, Heal(amount));
        match.Send(1, Heal(-5000));
        Assert.Equal((940, 500), (ship.HealthAmount, ship.LastChangeTimestamp));

        match.Send(1, Heal(500));
        Assert.Equal(ShipHealth, ship.HealthAmount);
        match.Send(0, new DamageDataMessage { SourceId = Ship(2), VictimId = Ship(1), DamageAmount = 2500 });
        match.Send(1, Heal(500));
        match.Send(0, new DamageDataMessage { SourceId = Ship(0), VictimId = Ship(1), DamageAmount = -5 });
        match.Send(0, new RammingDamageData { VictimId = Ship(2), DamageAmount = 1000 });
        Assert.Equal((0, Ship(2)), (ship.HealthAmount, ship.KillerGameId));
        Assert.Equal(Ship(2), match.Rows<DamageableSnapshot>().Single(row => row.GameEntityID == Ship(2)).KillerGameId);

        static HealDataMessage Heal(float amount) => new() { HealTargetId = Ship(1), HealAmount = amount };
    }

    [Fact]
    public void The_room_credits_enemies_with_the_health_that_they_have_taken_until_the_match_ends()
    {
        using var match = Started();
        match.Send(1, new RammingDamageData { VictimId = Ship(1), DamageAmount = 100 });
        match.Send(
            0,
            match.Hit(Gun(0) + 1, Ship(1), 300),
            match.Hit(Gun(0) + 2, Ship(2), 300),
            new RammingDamageData { VictimId = Ship(1), DamageAmount = 200, RammerId = Ship(0) },
            new DamageDataMessage { SourceId = Ship(2), VictimId = Ship(1), DamageAmount = 9000 },
            match.Hit(Gun(0) + 3, Ship(3), 50));
        Assert.Equal([(0, Ship(1), 500f), (2, Ship(1), 400f), (0, Ship(3), 50f)], Credits());

        match.Kill(Ship(3));
        match.Run(1000);
        Assert.Equal(GameState.Finished, match.State);
        match.Send(1, new DamageDataMessage { SourceId = Ship(1), VictimId = Ship(0), DamageAmount = 10 });
        Assert.Equal(3, Credits().Count);

        List<(int, uint, float)> Credits()
        {
            match.Run(100);
            return [.. from row in match.Rows<DealtDamageSnapshot>()
                       where row.VictimGameId != GameEntityIdExtension.NULL_GAME_ID
                       select ((int)row.DealerShortPlayerId!, (uint)row.VictimGameId!, (float)row.Amount!)];
        }
    }

    [Fact]
    public void A_drone_or_charge_of_the_enemy_sinks_a_ship_and_any_other_collision_is_her_own_doing()
    {
        using var match = Started();
        (uint Rammer, bool IsEnemy)[] collisions =
            [(Member(AirSquadron(0), 1), true), (Repair(2), true), (Ship(3), false), (Ship(1), false), (0, false)];
        foreach (var (rammer, isEnemy) in collisions)
        {
            match.Get<HealthService>().RestoreHealth(Ship(1));
            match.Send(0, new RammingDamageData { VictimId = Ship(1), DamageAmount = 2 * ShipHealth, RammerId = rammer });
            Assert.True(match.Get<HealthService>().TryGetDamagableState(Ship(1), out var ship));
            Assert.Equal((0, isEnemy ? rammer : Ship(1)), (ship.HealthAmount, ship.KillerGameId));
        }

        var credits = match.Rows<DealtDamageSnapshot>().Where(row => row.VictimGameId == Ship(1));
        Assert.Equal([(0, ShipHealth), (2, ShipHealth)], credits.Select(row => ((int)row.DealerShortPlayerId!, (float)row.Amount!)));
    }

    [Fact]
    public void An_ability_is_relayed_for_as_long_as_it_has_charges()
    {
        using var match = Started();
        for (int use = 0; use < 3; use++)
            match.Send(1, new AbilityActivateMessage { Data = new() { AbilityGameId = Repair(1), ActivationTimestamp = use } });
        Assert.Equal([0, 1], match.Inbox<AbilityActivateMessageResponse>(0).Select(response => response.Data.ActivationTimestamp));
    }

    [Fact]
    public void Health_modifications_scale_the_base_value_and_change_the_current_health_with_it()
    {
        using var match = Started(settings: new OfflineServerConfigsProvider());
        Assert.True(match.Get<HealthService>().TryGetDamagableState(Ship(0), out var ship));
        match.Send(0, new RammingDamageData { VictimId = Ship(0), DamageAmount = 200 });
        (object Message, float Max, float Health)[] steps =
        [
            (Modification(StatModificationType.NumericPercentage, 0.1f), 1100, 900),
            (Modification(StatModificationType.NumericAbsolute, 50), 1150, 950),
            (new RemoveStatModificationMessage { StatModificationId = 2147483649 }, 1050, 950),
            (Modification(StatModificationType.NumericReplacing, 500), 500, 500),
            (new RammingDamageData { VictimId = Ship(0), DamageAmount = 500 }, 500, 0),
            (new RemoveStatModificationMessage { StatModificationId = 2147483651 }, 1050, 0),
        ];
        foreach (var (message, max, health) in steps)
        {
            match.Send(0, message);
            Assert.Equal((max, health), (ship.MaxHealth, ship.HealthAmount));
        }

        static AddStatModificationMessage Modification(StatModificationType type, float value) =>
            new() { TargetGameId = Ship(0), StatType = StatType.Health, ModificationType = type, ModificationValue = value };
    }

    [Fact]
    public void Status_effects_end_by_time_repair_and_death()
    {
        using var match = Started();
        string Effects() => string.Join(' ', match.Rows<StatusEffectSnapshot>().Select(row => row.EffectId).OfType<string>());
        match.Send(0, [.. new[] { "Fire_2", "Sink_4", "Mark_0", "fire_1" }.Select(id => match.Effect(Ship(0), Ship(1), id))]);
        match.Send(0, match.Effect(Ship(2), Ship(1), "Fire_2", forMs: 1200), match.Effect(Ship(0), Ship(3), "Fire_3"));
        match.Run(1100);
        Assert.Equal(("Fire_2 Sink_4 Mark_0 fire_1 Fire_3", Ship(0)), (Effects(), match.Rows<StatusEffectSnapshot>()[0].SourceGameId));

        match.Run(600);
        Assert.Equal("Sink_4 Mark_0 fire_1 Fire_3", Effects());
        match.Send(1, new ClearNegativeStatusMessage { GameId = Ship(1), RepairTimestamp = match.Now });
        Assert.Equal("fire_1 Fire_3", Effects());
        match.Kill(Ship(3));
        match.Send(0, match.Effect(Ship(0), Ship(3), "Fire_3"));
        Assert.Equal("fire_1", Effects());
    }
}
