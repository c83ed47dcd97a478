using Quill.Protocol;
using Quill.Protocol.Messages;
using TamberLib.Remote.Matchmaking;
using Vantor.Controls;
using Vantor.Entities;
using Zeph.Abilities;
using Zeph.Core;
using Zeph.Detection;
using Zeph.Items;
using Zeph.Items.Records;
using Zeph.Items.Stats;
using Zeph.Lifecycle;
using Zeph.Projectiles;
using Zeph.Signals;
using Zeph.Startup;
using Zeph.Toolbox;
using Zeph.Weapons;
using RoomCharges = Quill.Referee.Shooting.AmmunitionService;

namespace Zeph.Tests.Abilities;

public sealed class EveryAbilityAt60FramesTests() : EveryAbilityTests(framesASecond: 60);

public sealed class EveryAbilityAt20FramesTests() : EveryAbilityTests(framesASecond: 20);

[Trait("Checks", "content")]
public sealed class EveryAbilityKindTests
{
    [Fact]
    public void Every_kind_has_a_trial() => Findings.AssertNone([.. ItemCatalogue.Shipped.All<AbilityItem>()
        .Where(ability => EveryAbilityTests.TrialOf(ability.Stats) is null)
        .Select(ability => ability.Stats.AbilityType).Distinct()
        .Select(kind => $"tests/Game/Abilities/EveryAbilityTests.cs: TrialOf does not say what an ability of the kind {kind} must do")]);
}

/// <summary>
/// Every ability of the catalogue, from its key or its own trigger to its effect in the room, and every kind on each class of ship that
/// carries it. A new item is tested without being listed; for a new kind, <see cref="TrialOf"/> has to define what it must do.
/// </summary>
public abstract class EveryAbilityTests(int framesASecond) : IDisposable
{
    const int Own = 0, Enemy = 1;
    const float OpenWater = -260;

    /// <summary>Longer than the room takes between two snapshots.</summary>
    const double SnapshotSeconds = 1.2;

    TestBattle _Battle = null!;
    AbilityConfig _Stats = null!;
    Entity _Ability;

    /// <summary>Abilities, each with a ship that carries it. An ability that no ship carries is tested on a frigate.</summary>
    public static TheoryData<string, string> All
    {
        get
        {
            var frigate = ShipRoster.Require("perrenax");
            var carried = (from ship in ShipRoster.ByRank
                           from slot in ship.Slots
                           let ability = ItemCatalogue.Shipped.Find(slot.DefaultItem ?? "") as AbilityItem
                           where ability is not null
                           select (ability, ship)).ToList();
            return [.. carried.Concat(ItemCatalogue.Shipped.All<AbilityItem>().Select(ability => (ability, ship: frigate)))
                .DistinctBy(pair => pair.ability)
                .Union(carried.DistinctBy(pair => (pair.ability.Stats.AbilityType, pair.ship.Stats.PawnSubtype)))
                .Where(pair => TrialOf(pair.ability.Stats) is not null)
                .Select(pair => (pair.ability.Id, pair.ship.Id))];
        }
    }

    World World => _Battle.World;
    int Charges => _Battle.Room.Require<RoomCharges>().GetAmmunitionCount(World.Get<GameEntityId>(_Ability).Id);

    public void Dispose() => _Battle.Dispose();

    [Theory, MemberData(nameof(All))]
    public void It_does_what_its_stats_say_and_the_room_counts_one_charge(string id, string ship)
    {
        _Stats = ItemCatalogue.Shipped.Get<AbilityItem>(id).Stats;
        var trial = TrialOf(_Stats)!;
        Launch(id, ship, trial.Distance);
        int charges = Charges;
        Assert.Equal(_Stats.UseCount, charges);

        trial.Prove(this);
        Assert.Equal(charges - 1, Charges);
        Assert.Equal(charges - 1, World.Get<AmmunitionData>(_Ability).AmmunitionCount);
    }

    /// <summary>Null for a kind that has no trial yet.</summary>
    internal static Trial? TrialOf(AbilityConfig stats) => stats.AbilityType switch
    {
        AbilityType.InstantHeal or AbilityType.LongHeal => new(100, test => test.ItRepairsAndPutsOutFires()),
        AbilityType.Smoke => new(100, test => test.ItHidesTheShip()),
        AbilityType.Flare => new(120, test => test.ItDrawsAMissileOff()),
        AbilityType.GhostTrigger => new(400, test => test.ItFindsAnUnseenEnemy()),
        AbilityType.MarkTarget => new(100, test => test.ItMarksTheEnemy()),
        AbilityType.Brander => new(stats.SplashMinRadius, test => test.ItBlowsTheWreckUp()),
        AbilityType.FireRaiser => new(25, test => test.ItsWeaponHurtsTheEnemy()),
        AbilityType.MineSpawner => new(6, test => test.ItsWeaponHurtsTheEnemy()),
        _ => null,
    };

    void ItRepairsAndPutsOutFires()
    {
        float full = _Battle.HealthOf(Own);
        _Battle.Hurt(Own, full / 2);
        _Battle.Afflict(Own, "Fire_1", seconds: 60);
        _Battle.RunUntil(() => _Battle.HealthOf(Own) < full / 2, limitSeconds: 3);
        float before = _Battle.HealthOf(Own);

        Use();
        Assert.Equal(before + _Stats.HealAmount * full, _Battle.HealthOf(Own), tolerance: 0.5f);
        Assert.Equal(_Battle.HealthOf(Own), World.Get<HealthData>(_Battle.OwnShip).RawHealth, tolerance: 0.5f);
        Assert.Empty(World.Buffer<ActiveStatusEffectData>(_Battle.OwnShip));
    }

    void ItHidesTheShip()
    {
        var detections = World.Buffer<Detected>(_Battle.OwnShip);
        _Battle.RunUntil(() => !detections.IsEmpty, limitSeconds: 1);
        Use();
        Assert.Empty(detections);
    }

    void ItDrawsAMissileOff()
    {
        var enemy = _Battle.Ship(Enemy);
        var launcher = World.ItemsOf(enemy).Last(World.Has<RocketLauncherTag>);
        LoadAndSelect(launcher);
        World.Get<SightData>(enemy) = new SightData
        {
            Position = _Battle.PoseOf(enemy).Position + Vectors.Up,
            Forward = -Vectors.Right,
            Right = Vectors.Forward,
            Up = Vectors.Up,
        };
        World.Get<FireData>(enemy).Fire = true;
        _Battle.RunUntil(() => World.Get<ProjectileDangerAlertData>(_Battle.OwnShip).MissileDangers == 1, limitSeconds: 10);
        float health = _Battle.HealthOf(Own);

        Use();
        _Battle.RunUntil(() => !World.Any<RocketProjectileTag>(), limitSeconds: 30);
        _Battle.Wait(SnapshotSeconds);
        Assert.Equal(health, _Battle.HealthOf(Own));
    }

    void ItFindsAnUnseenEnemy()
    {
        World.Remove<LocalGhostData>(_Battle.Ship(Enemy));
        Use();
        Assert.False(World.CheckLocalVisible(_Battle.Ship(Enemy)));
        Assert.Equal(_Stats.EffectDuration - SnapshotSeconds, World.Get<LocalGhostData>(_Battle.Ship(Enemy)).TimeToHide, tolerance: 0.3);
    }

    void ItMarksTheEnemy()
    {
        Use();
        var mark = Assert.Single(World.Buffer<ActiveStatusEffectData>(_Battle.Ship(Enemy)));
        Assert.Equal(StatusEffectType.Mark, mark.StatusEffectType);
        Assert.Equal(_Stats.EffectDuration.SecondsToTicks(), mark.EndTimestamp - mark.StartTimestamp);

        var gun = World.ItemsOf(_Battle.OwnShip).First(World.Has<TurretTag>);
        LoadAndSelect(gun);
        World.Get<AmmoDetonationSourceData>(gun).Chance = 0;
        World.Buffer<StatusEffectSourceData>(gun).Clear();
        World.Get<RicochetChanceData>(_Battle.Ship(Enemy)).Chance = 0;
        float health = _Battle.HealthOf(Enemy);
        _Battle.Get<CameraUpdatePoint>().OnUpdate += LookAtEnemy;
        _Battle.Wait(0.5);
        _Battle.App.Input[Key.Space].Press();
        _Battle.RunUntil(() => _Battle.HealthOf(Enemy) < health, limitSeconds: 10);

        float plain = ItemCatalogue.Shipped.Get<WeaponItem>(World.Get<ItemIdData>(gun).ItemId).Stats.ProjectileDamage;
        Assert.Equal(plain * _Stats.DamageMult, health - _Battle.HealthOf(Enemy), tolerance: 0.5f);
    }

    void ItBlowsTheWreckUp()
    {
        float health = _Battle.HealthOf(Enemy);
        var numbers = _Battle.Collect<LastTakenDamageSignal>();
        var hits = _Battle.Collect<DamageSignal>();
        World.Get<RechargingData>(_Ability).RechargeTime = 0;
        _Battle.Hurt(Own);
        Use();
        Assert.Equal(health - _Stats.Damage, _Battle.HealthOf(Enemy), tolerance: 0.5f);
        Assert.Equal(_Stats.Damage, Assert.Single(numbers).Damage, tolerance: 0.5f);
        Assert.Equal(_Battle.ShipId(Enemy), Assert.Single(hits).TargetId);
    }

    void ItsWeaponHurtsTheEnemy()
    {
        float health = _Battle.HealthOf(Enemy);
        var shots = _Battle.Collect<ShootData>();
        _Battle.Wait(1);
        Assert.Empty(shots);

        LowerSightOntoTheEnemy();
        Use();
        _Battle.RunUntil(() => _Battle.HealthOf(Enemy) < health, limitSeconds: 10);
        uint weapon = World.Get<GameEntityId>(World.ItemsOf(_Battle.OwnShip).Single(World.Has<AbilityWeaponData>)).Id;
        Assert.All(shots, shot => Assert.Equal(weapon, shot.ProjectileId.GetWeaponId()));
    }

    /// <summary>The view begins on the distant water, above a ship that is so close.</summary>
    void LowerSightOntoTheEnemy()
    {
        const float PixelsAFrame = 10;
        var input = _Battle.App.Input;
        var mouse = input.MousePosition;
        _Battle.RunUntil(IsOnTheEnemy, limitSeconds: 10);

        bool IsOnTheEnemy()
        {
            var eye = World.Singleton<CameraInfo>();
            mouse -= Vector2.UnitY * PixelsAFrame;
            input.MoveMouse(mouse);
            return eye.Forward.Y <= (_Battle.PoseOf(_Battle.Ship(Enemy)).Position + Vectors.Up - eye.Position).Normalized().Y;
        }
    }

    /// <summary>Cuts the first cooldown short, presses the key unless the ability needs none, and waits for the room.</summary>
    void Use()
    {
        var uses = _Battle.Collect<UseAbilityStatisticSignal>();
        ref var cooldown = ref World.Get<RechargingData>(_Ability);
        cooldown.RechargeTime = MathF.Min(cooldown.RechargeTime, 0.1f);
        if (!World.Has<PassiveAbilityTag>(_Ability))
        {
            _Battle.Wait(0.25);
            _Battle.Tap(Key.Q, thenWait: 0);
        }

        _Battle.RunUntil(() => uses.Count > 0, limitSeconds: 3);
        _Battle.RunUntil(() => !World.Has<ActiveAbility>(_Ability), _Stats.ActivationDelay + _Stats.Duration + 0.1);
        _Battle.Wait(SnapshotSeconds);
    }

    /// <summary>The player's ship has this one ability; an enemy lies to its east. Only hidden weapons are loaded.</summary>
    void Launch(string id, string shipId, float distance)
    {
        bool isAlongside = _Stats.AbilityType is AbilityType.Brander or AbilityType.MineSpawner;
        _Battle = new TestBattle(new StartOptions(FirstContext.TestDrive), seed: 1, framesASecond,
            new PlacedShip(shipId, -distance / 2, OpenWater, Heading: isAlongside ? 0 : 90) { Refit = ship => Refit(ship, id) },
            new PlacedShip("velnar", distance / 2, OpenWater, Team: 1),
            new PlacedShip("tarrick", -250, OpenWater - 100));

        _Ability = Assert.Single(World.Buffer<AbilityElementData>(_Battle.OwnShip)).Entity;
        foreach (var item in World.Each<AmmunitionData>())
        {
            if (item == _Ability || (World.Has<AbilityWeaponData>(item) && World.CarrierOf(item) == _Battle.OwnShip))
                continue;
            World.Get<AmmunitionData>(item) = default;
            if (World.Has<WeaponMagasinData>(item))
                World.Get<WeaponMagasinData>(item).CurrentMagasin = 0;
        }
    }

    /// <summary>Only escorts carry flame jets; here one replaces the mines.</summary>
    void Refit(EquippedShip ship, string id)
    {
        var catalogue = ItemCatalogue.Shipped;
        var items = ship.Equipment.EquipmentItems;
        int first = items.FindIndex(item => catalogue.Find(item.ItemData.ItemId) is AbilityItem);
        items.RemoveRange(first + 1, items.Count - first - 1);
        items[first].ItemData.ItemId = id;
        if (_Stats.AbilityType == AbilityType.FireRaiser)
        {
            var mines = items.First(item => catalogue.Find(item.ItemData.ItemId) is WeaponItem { Mechanism.Type: WeaponKind.NavalMine });
            mines.ItemData.ItemId = catalogue.All<WeaponItem>().First(weapon => weapon.Mechanism.Type == WeaponKind.Flamethrower).Id;
        }
    }

    void LookAtEnemy()
    {
        ref var camera = ref World.Singleton<CameraInfo>();
        var look = Rotations.Look(_Battle.PoseOf(_Battle.Ship(Enemy)).Position + Vectors.Up - camera.Position);
        camera = camera with { Forward = look.Forward(), Right = look.Right(), Up = look.Up() };
    }

    void LoadAndSelect(Entity weapon)
    {
        World.Get<WeaponMagasinData>(weapon).CurrentMagasin = 1;
        uint ship = World.Get<GameEntityId>(World.CarrierOf(weapon)).Id;
        World.CreateSelectedSocketGroupEntity(World.Get<SocketGroupId>(World.OwnerOf(weapon)).Id, ship);
    }

    /// <param name="Distance">The distance to the enemy.</param>
    internal sealed record Trial(float Distance, Action<EveryAbilityTests> Prove);
}
