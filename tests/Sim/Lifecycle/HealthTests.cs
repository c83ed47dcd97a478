using Quill.Protocol;
using Quill.Protocol.Messages;
using Vantor.Entities;
using Zeph.Lifecycle.Hits;
using Zeph.Lifecycle.Spawning;
using Zeph.Net.Pawns;
using Zeph.Net.Shooting;
using Zeph.Presentation;
using Zeph.Signals;

namespace Zeph.Tests.Lifecycle;

public sealed class HealthTests : IDisposable
{
    const int Never = LastNetworkDamageTimestampData.Never;

    readonly Tally _Tally = new();
    readonly BattleWorld _Battle;
    readonly Entity _Own, _Enemy;

    public HealthTests()
    {
        _Battle = new BattleWorld(register: battle =>
        {
            battle.Add<IDamageStatistics>(_Tally);
            battle.Add<IHitFeedback>(_Tally);
        });
        _Own = _Battle.Spawn();
        _Enemy = _Battle.Spawn(player: 1);
    }

    World World => _Battle.World;

    public void Dispose() => _Battle.Dispose();

    [Theory]
    [InlineData(900, 5000, 5001, 100, 800, -100)]
    [InlineData(900, 5000, 5000, 100, 900, 0)]
    [InlineData(900, 5000, 5001, 2000, 0, -900)]
    [InlineData(900, 5000, 5001, -500, 1000, 500)]
    [InlineData(900, int.MaxValue, int.MinValue + 5, 100, 800, -100)]
    [InlineData(900, int.MinValue + 5, int.MaxValue, 100, 900, 0)]
    [InlineData(900, Never, 7, 100, 800, -100)]
    [InlineData(900, Never, -7, 100, 800, -100)]
    public void Damage_counts_unless_the_room_has_counted_it(float before, int counted, int hitAt, float damage, float after, float logged)
    {
        _Battle.Report(_Battle.IdOf(_Enemy), before, counted);
        Damage(damage, hitAt);
        _Battle.Step(2);

        Assert.Equal(after, _Battle.Health(_Enemy).RawHealth);
        Assert.Equal(logged, World.Buffer<HealthChanges>(_Enemy).Sum(change => change.ChangeDelta));
        Assert.Equal(after == 0, World.Has<FatalDamageData>(_Enemy));
        Assert.False(World.Has<DeadTag>(_Enemy));
    }

    [Theory]
    [InlineData(800, 5500, 750)]
    [InlineData(800, 5000, 750)]
    [InlineData(800, 6000, 800)]
    [InlineData(1000, Never, 850)]
    [InlineData(30, 4000, 0)]
    [InlineData(0, 4000, 0)]
    public void Own_damage_is_shown_on_top_of_the_rooms_health_until_it_is_counted(float approved, int counted, float shown)
    {
        Damage(100, 5000);
        Damage(50, 6000);
        Damage(200, 7000, isLocal: false);
        _Battle.Step();
        Assert.Equal(650, _Battle.Health(_Enemy).RawHealth);

        _Battle.Report(_Battle.IdOf(_Enemy), approved, counted);
        _Battle.Step();
        Assert.Equal((approved, shown), (_Battle.Health(_Enemy).HealthApproved, _Battle.Health(_Enemy).RawHealth));
    }

    [Fact]
    public void Own_damage_that_the_room_never_counts_is_soon_taken_back()
    {
        Damage(100, _Battle.Now);
        _Battle.Step(30);
        _Battle.Report(_Battle.IdOf(_Enemy), 1000);
        _Battle.Step();
        Assert.Equal(900, _Battle.Health(_Enemy).RawHealth);

        _Battle.Step(90);
        _Battle.Report(_Battle.IdOf(_Enemy), 1000);
        _Battle.Step();
        Assert.Equal(1000, _Battle.Health(_Enemy).RawHealth);
    }

    [Fact]
    public void The_fatal_damage_is_the_one_that_crosses_zero()
    {
        foreach (float amount in (float[])[600, 700, 800])
            Damage(amount, 1);
        _Battle.Step();

        Assert.Equal(700, World.Get<FatalDamageData>(_Enemy).DamageAmount);
    }

    [Fact]
    public void A_projectile_damages_once_and_only_what_it_pierces()
    {
        var signals = _Battle.Listen<DamageSignal>();
        Hit(1);
        Hit(1, Entry(1) with { isFriendDamage = true }, Entry(2) with { isRicochet = true }, Entry(4), Entry(8) with { Target = default });
        Hit(1, Entry(16));
        World.Add<FakeTag>(Hit(2, Entry(32), Entry(64)));
        var waiting = Hit(3, Entry(128));
        var projectile = World.Create();
        World.Add<ScheduledHitData>(waiting);
        World.Add(waiting, new ProjectilePairData { RealProjectile = projectile });
        _Battle.Step(2);

        Assert.Equal(996, _Battle.Health(_Enemy).RawHealth);
        Assert.Equal([1u, 2u], signals.Select(signal => signal.SourceId));
        Assert.Equal([waiting], World.Each<HitData>().ToList());

        World.Remove<ScheduledHitData>(waiting);
        _Battle.Step(2);
        Assert.Equal(868, _Battle.Health(_Enemy).RawHealth);
        Assert.False(World.Exists(waiting) || World.Exists(projectile));
    }

    [Fact]
    public void Statistics_count_what_was_taken_and_of_a_fake_projectile_only_the_hit()
    {
        uint target = _Battle.IdOf(_Enemy), shell = DefaultLoadout.ShipId(2) + 1, fake = shell + 1;
        World.AddBuffer<StatusEffectSourceData>(Hit(shell, Entry(1500) with { isCrit = true }))
            .Add(new() { StatusEffectType = StatusEffectType.Sink, SuccessChance = 1 });
        World.Add<FakeTag>(Hit(fake, Entry(5) with { isCrit = true }, Entry(5)));
        World.Buffer<StatusEffectResistanceData>(_Enemy).Clear();
        _Battle.Step(2);

        Assert.Equal(
            [
                ("hit", target, shell), ("crit", (byte)2), ("felt", target, 1.5f), ("hit", target, fake),
                (StatusEffectType.Sink, (byte)2), ("damage", target, shell, -1000f),
            ],
            _Tally.Calls);
    }

    [Theory]
    [InlineData(10, true)]
    [InlineData(-10, false)]
    public void Only_damage_to_an_own_pawn_raises_the_alert(float amount, bool alerts)
    {
        foreach (var ship in (Entity[])[_Own, _Enemy])
            World.Buffer<InputDamage>(ship).Add(new() { DamageAmount = amount });
        _Battle.Step();

        Assert.Equal(alerts ? _Battle.Now : 0, World.Get<ProjectileDangerAlertData>(_Own).LastDamageTimestamp);
        Assert.Equal(0, World.Get<ProjectileDangerAlertData>(_Enemy).LastDamageTimestamp);
    }

    [Fact]
    public void A_missile_that_is_shot_down_dies_once_and_leaves_no_wreck()
    {
        var deaths = _Battle.Listen<DeadSignal>();
        uint id = _Battle.IdOf(_Enemy) + 1;
        var missile = World.Create(new TransformData(new Vector3(1, 2, 3)));
        World.Add<ProjectileTag>(missile);
        World.Add(missile, new GameEntityId { Id = id });
        World.Add(missile, new TeamData { TeamID = 1 });
        World.Add(missile, new HealthData { MaxHealth = 10 });
        _Battle.Step(2);
        Assert.Equal(new Vector3(1, 2, 3), World.Get<ProjectileDestroyTransformData>(missile).Position);
        Assert.False(World.Has<LifeTimeData>(missile));

        _Battle.Step();
        Assert.True(World.IsRemains(missile));
        Assert.Equal([new(missile, 1, 1, id)], deaths);
    }

    [Fact]
    public void Predicted_health_allows_for_what_is_still_in_the_air()
    {
        World.Create(new LocalPlayerData());
        foreach (uint rocket in (uint[])[1, 2, 3])
            _Battle.Get<PredictedDamageToLocalSystem>().RegisterDamage(rocket, 600);
        Hit(2);
        _Battle.Step();

        Assert.Equal((-200, 1000), (_Battle.Health(_Own).PredictedHealth, _Battle.Health(_Enemy).PredictedHealth));
    }

    [Theory]
    [InlineData(1, 0, 1, false, 200, 200)]
    [InlineData(1, 1, 1, false, 0, 0)]
    [InlineData(1, 0, 0, false, 0, 0)]
    [InlineData(1, 0, 1, true, 0, 0)]
    [InlineData(0.6f, 0.5f, 1, false, 40, 80)]
    public void Enemies_that_are_hurt_catch_fire_as_often_as_chance_and_resistance_say(
        float chance, float resistance, float damage, bool ally, int least, int most)
    {
        foreach (ref var entry in World.Buffer<StatusEffectResistanceData>(_Enemy))
            entry.BuffedResistanceChance = resistance;
        World.Get<TeamData>(_Own).TeamID = (byte)(ally ? 1 : 0);
        uint gun = _Battle.IdOf(_Own) + (1 << GameEntityIdExtension.NumberOfGunShift);
        for (uint shell = 1; shell <= 200; shell++)
            World.AddBuffer<StatusEffectSourceData>(Hit(gun + shell, Entry(damage)))
                .Add(new() { StatusEffectType = StatusEffectType.Fire, SuccessChance = chance, Duration = 2.5f });
        _Battle.Step();

        Assert.InRange(_Battle.Sent.Count, least, most);
        Assert.All(_Battle.Sent.Cast<ApplyStatusEffectMessage>(), message => Assert.Equal(
            ("Fire_1", gun, _Battle.Now + 2500),
            (message.Data.EffectId, message.Data.SourceGameId, message.Data.EndTimestamp)));
    }

    [Theory]
    [InlineData("Fire_2", 1)]
    [InlineData("Fire_1", 0)]
    public void A_fire_that_burns_on_for_longer_does_not_count_as_a_new_one(string burning, int fires)
    {
        World.Buffer<ActiveStatusEffectData>(_Enemy).Add(new() { EffectId = burning, StatusEffectType = StatusEffectType.Fire });
        World.AddBuffer<StatusEffectSourceData>(Hit(_Battle.IdOf(_Own) + 1, Entry(10)))
            .Add(new() { StatusEffectType = StatusEffectType.Fire, SuccessChance = 1, Duration = 2.5f });
        _Battle.Step();

        Assert.Single(_Battle.Sent);
        Assert.Equal(fires, _Tally.Calls.Count(call => call is (StatusEffectType.Fire, _)));
    }

    [Theory]
    [InlineData(1, 30, 1)]
    [InlineData(0, 0.1f, 2)]
    [InlineData(-1, 0.1f, 2)]
    [InlineData(-1, -30, 3)]
    public void Sectors_count_from_the_bow(float x, float z, int sector)
    {
        World.Get<PawnSectorCountData>(_Own).Count = 3;
        Assert.Equal(sector, World.GetAffectedSector(_Own, new Vector3(x, 0, z)));
    }

    [Fact]
    public void A_detonation_that_the_room_does_not_confirm_lapses()
    {
        var sectors = World.Buffer<DetonatedSectorData>(_Enemy);
        int hitAt = _Battle.Now = int.MaxValue - 100;
        sectors.AddRange(new() { Id = 1, DetonatedTimestamp = hitAt }, new() { Id = 2, DetonatedTimestamp = hitAt });
        _Battle.Get<AmmoDetonationService>().ReceiveSnapshotDataUpdate(
            [.. new byte[] { 2, 3, 3 }.Select(sector => new Quill.Protocol.Snapshots.AmmoDetonationSnapshot
            {
                GameEntityID = _Battle.IdOf(_Enemy),
                DetonatedSector = sector,
            })], 0);

        foreach (var (age, expected) in new[] { (3000, new[] { 1, 2, 3 }), (3001, [2, 3]) })
        {
            _Battle.Now = unchecked(hitAt + age);
            World.Step();
            Assert.Equal(expected, sectors.Select(sector => sector.Id));
        }
    }

    [Theory, InlineData(5, true), InlineData(60, false)]
    public void A_player_who_joins_late_sees_only_those_ships_sink_that_have_just_been_lost(int secondsAgo, bool isSeen)
    {
        World.SetSingleton(new LocalPlayerData());
        foreach (var ship in (Entity[])[_Own, _Enemy])
            _Battle.Report(_Battle.IdOf(ship), health: 0, lastChange: _Battle.Now - 1000 * secondsAgo);
        _Battle.Step(5);
        Assert.Equal((true, isSeen), (World.Exists(_Own), World.Exists(_Enemy)));
    }

    [Fact]
    public void Each_death_is_one_kill_though_the_room_keeps_naming_the_killer()
    {
        var kills = _Battle.Listen<KillSignal>();
        foreach (var (health, killer) in new[] { (0, 5u), (0, 5u), (1000, 5u), (1000, 5u), (0, 6u) })
            _Battle.Report(77, health, killer: killer);

        Assert.Equal([new(77, 5), new(77, 6)], kills);
    }

    [Theory]
    [InlineData(PhysicsCategoryConfig.Ocean, 0, true, true, "splash", "water")]
    [InlineData(PhysicsCategoryConfig.Ground, -5, false, false, "dust", "ground")]
    [InlineData(PhysicsCategoryConfig.Ground, -6, false, false, "dust", "deep ground")]
    [InlineData(PhysicsCategoryConfig.Smoke, 0, false, false, null, null)]
    [InlineData(PhysicsCategoryConfig.Ship, 0, true, false, "spark", "steel")]
    [InlineData(PhysicsCategoryConfig.Ship, -6, false, true, "blast", "magazine")]
    [InlineData(PhysicsCategoryConfig.Airplane, -6, false, false, "flash", null)]
    public void Effect_and_sound_follow_what_was_hit(
        uint category, float height, bool ricochet, bool detonation, string? effect, string? sound)
    {
        var weapon = new WeaponHitEffectState
        {
            WaterHitEffect = new("splash"),
            GroundHitEffect = new("dust"),
            EnemyHitEffect = new("flash"),
            EnemyRicochetHitEffect = new("spark"),
            EnemyCritHitEffect = new("blast"),
            SoundWaterHitEffect = new("water"),
            SoundGroundHitEffect = new("ground"),
            SoundUnderwaterGroundHitEffect = new("deep ground"),
            SoundEnemyHitEffect = new("steel"),
            SoundEnemyCritHitEffect = new("magazine"),
        };
        var hit = new HitData { HitPhysicsCategory = category, HitPosition = new Vector3(0, height, 0) };

        Assert.Equal(effect, HitEffectSystem.GetEffect(weapon, category, ricochet, detonation)?.EffectName);
        Assert.Equal(sound, HitEffectSystem.GetSoundEffect(weapon, hit, detonation)?.EffectName);
    }

    void Damage(float amount, int timestamp, bool isLocal = true) =>
        World.Buffer<InputDamage>(_Enemy).Add(new() { DamageAmount = amount, HitTimestamp = timestamp, IsLocal = isLocal });

    HitDamageData Entry(float amount) => new() { Target = _Enemy, TargetId = _Battle.IdOf(_Enemy), DamageAmount = amount };

    Entity Hit(uint projectileId, params HitDamageData[] damages)
    {
        var bow = World.Get<TransformData>(_Enemy).TransformPoint(new Vector3(1, 0, 8));
        var hit = World.Create(new HitData { Source = _Own, Target = _Enemy, HitTimestamp = _Battle.Now, HitPosition = bow });
        World.Add(hit, new HitGameIdsData { ProjectileId = projectileId });
        World.Add(hit, World.Get<TeamData>(_Own));
        World.AddBuffer<HitDamageData>(hit).AddRange(damages);
        return hit;
    }

    sealed class Tally : IDamageStatistics, IHitFeedback
    {
        public List<object> Calls { get; } = [];

        public void AddDamage(uint target, uint source, float damage) => Calls.Add(("damage", target, source, damage));
        public void AddHit(uint target, uint source) => Calls.Add(("hit", target, source));
        public void AddHit(uint target, float share) => Calls.Add(("felt", target, share));
        public void AddCrit(byte player) => Calls.Add(("crit", player));
        public void AddStatusEffect(StatusEffectType type, byte player) => Calls.Add((type, player));
    }
}
