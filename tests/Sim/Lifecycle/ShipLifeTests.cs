using Quill.Protocol;
using Vantor.Bodies;
using Vantor.Entities;
using Zeph.Items.Records;
using Zeph.Signals;

namespace Zeph.Tests.Lifecycle;

public sealed class ShipLifeTests : IDisposable
{
    readonly BattleWorld _Battle = new();
    readonly PlayedRoom _Room;

    public ShipLifeTests() => _Room = _Battle.Load(new PlayedRoom());

    World World => _Battle.World;

    public void Dispose() => _Battle.Dispose();

    /// <summary>Takes half of the ships at a time, because the sea holds only 15 others.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public void Every_ship_comes_fully_armed_and_is_gone_without_a_trace_three_minutes_after_its_death(int half)
    {
        var (spawns, deaths) = (_Battle.Listen<SpawnSignal>(), _Battle.Listen<DeadSignal>());
        var roster = ItemCatalogue.Shipped.All<ShipItem>().Where((_, index) => index % 2 == half).ToList();
        _Battle.Step();
        int emptySea = World.EntityCount;

        foreach (var (index, item) in roster.Index())
        {
            _Room.SpawnOther(item, new Vector3(60 * index, 0, 0), Quaternion.Identity);
            _Battle.Step(2);
            var ship = spawns[index].Entity;
            var equipment = item.AllSockets().Select(place => ItemCatalogue.Shipped.Find(place.Slot.DefaultItem ?? "")).ToList();
            Assert.Equal(
                equipment.Count(part => part is WeaponItem or UnitItem { Stats.PawnType: not PawnType.Satellite }),
                _Battle.ItemsOf(ship).Count);
            Assert.Equal(equipment.Count(part => part is AbilityItem), World.Buffer<AbilityElementData>(ship).Count);
            Assert.Equal(item.Stats.Health, _Battle.Health(ship).RawHealth);

            _Room.Hit(ship, item.Stats.Health, World.Get<TransformData>(ship).Position + Vector3.UnitX);
            _Battle.Step(3);
            Assert.Equal(ship, deaths[index].Entity);
        }

        _Battle.Step(175 * 30 / 5, fixedSteps: 5);
        Assert.All(spawns, spawn => Assert.True(World.Get<TransformData>(spawn.Entity).Position.Y < -2, $"{spawn.ItemId} is afloat"));
        _Battle.Step(6 * 30);
        Assert.Equal((roster.Count, roster.Count), (spawns.Count, deaths.Count));
        Assert.Equal(emptySea, World.EntityCount);
    }

    [Fact]
    public void The_players_ship_is_under_control_from_its_first_frame_to_its_death()
    {
        var kills = _Battle.Listen<KillSignal>();
        foreach (int frames in (int[])[1, 0, 1])
        {
            _Room.SpawnPlayer(ShipRoster.Require("tarrick"), default, Quaternion.Identity);
            _Battle.Step(frames);
        }

        var ship = World.SingletonEntity<MainPawnTag>();
        Assert.Equal(_Battle.GroupsOf(ship).Count, World.Count<SocketGroupId>());
        Assert.True(World.Has<ControlTag>(ship) && World.Has<LocalPlayerControlTag>(ship) && World.Has<CameraTargetTag>(ship));

        float full = _Battle.Health(ship).MaxHealth;
        _Room.Hit(ship, full - 1, default);
        _Battle.Step(2);
        Assert.Equal(1, _Battle.Health(ship).HealthApproved);

        _Room.Hit(ship, 1, default);
        _Battle.Step(2);
        Assert.True(World.Has<KilledTag>(ship) && !World.Has<DeadTag>(ship));
        _Battle.Step();
        Assert.True(World.Has<DeadTag>(ship) && _Room.PlayerShip.IsNull);
        Assert.False(World.Any<ControlTag>() || World.Any<LocalPlayerControlTag>() || World.Any<CameraTargetTag>());
        Assert.False(World.Any<LocalTag>());
        Assert.All(_Battle.ItemsOf(ship), weapon => Assert.True(World.Has<AfterDeathLocalTag>(weapon)));
        Assert.Single(kills);
    }

    [Fact]
    public void The_players_next_ship_is_undamaged_and_the_wreck_of_the_last_is_gone()
    {
        _Room.SpawnPlayer(ShipRoster.Require("tarrick"), default, Quaternion.Identity);
        _Battle.Step();
        var wreck = _Room.PlayerShip;
        float full = _Battle.Health(wreck).MaxHealth;
        _Room.Hit(wreck, full, default);
        _Battle.Step(3);
        Assert.True(World.Has<DeadTag>(wreck));

        _Room.SpawnPlayer(ShipRoster.Require("tarrick"), new Vector3(50, 0, 0), Quaternion.Identity);
        _Battle.Step(5);
        Assert.Equal(full, _Battle.Health(_Room.PlayerShip).RawHealth);
        Assert.False(World.Exists(wreck));
    }

    [Theory]
    [InlineData(199, 1)]
    [InlineData(201, 0)]
    public void A_hit_is_heard_from_nearby(float cameraDistance, int sounds)
    {
        World.Create(new CameraInfo { Position = new Vector3(cameraDistance, 0, 0) });
        _Room.Hit(_Battle.Spawn(), 1, default);
        _Battle.Step(2);

        Assert.Equal(sounds, App.Current.Sound.Playing.Count);
    }

    [Fact]
    public void A_salvo_is_heard_once_on_each_ship_that_it_hits()
    {
        Entity[] targets = [_Battle.Spawn(), _Battle.Spawn(player: 1)];
        foreach (var target in (Entity[])[.. targets, .. targets])
            _Room.Hit(target, 1, default);
        _Battle.Step(2);

        Assert.Equal(2, App.Current.Sound.Playing.Count);
    }

    [Fact]
    public void Ships_that_collide_only_shove_each_other()
    {
        var item = ShipRoster.Require("tarrick");
        var ahead = new Vector3(0, 0, (item.Model.Length + item.Model.Beam) / 2 + 0.5f);
        _Room.SpawnPlayer(item, default, Quaternion.Identity);
        uint id = _Room.SpawnOther(item, ahead, Rotations.Euler(0, 90, 0))!.Value;
        _Battle.Step();

        var victim = World.Find<GameEntityId>(id);
        World.Get<BodyVelocity>(_Room.PlayerShip).Linear = new Vector3(0, 0, 3);
        _Battle.Step(120);
        Assert.True(World.Get<TransformData>(victim).Position.Z > ahead.Z + 0.1f, "They never touched.");
        Assert.Equal(_Battle.Health(victim).MaxHealth, _Battle.Health(victim).RawHealth);
    }

    [Fact]
    public void Running_aground_is_announced_now_and_then_but_costs_no_health()
    {
        var groundings = _Battle.Listen<CollisionShipRammingSignal>();
        var cliff = ColliderShape.Box(new Vector3(80, 20, 10));
        var rock = World.Create(new BodyCollider(cliff, new CollisionFilter(PhysicsCategoryConfig.Ground)));
        World.Place(rock, new TransformData(new Vector3(0, 0, 15)));
        var ship = _Battle.Spawn();
        World.Get<MoveData>(ship).Value = Vector2.UnitY;
        _Battle.Step(300);

        Assert.InRange(groundings.Count, 1, 300 / 4);
        Assert.Equal(1000, _Battle.Health(ship).RawHealth);
    }
}
