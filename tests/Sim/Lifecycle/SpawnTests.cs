/*
 * Checks how spawn requests turn into ships with weapon groups, guns and abilities, in a simulated
 * battle or port. A test builds a BattleWorld, prepares prototypes or configs where it needs them,
 * and then spawns through battle.Spawn or by creating an intention entity and stepping the world.
 * It reads the outcome back from the components of the ship, its groups and its items. Socket
 * makes the records for equipped weapons, and RegisterMatch supplies what a respawn by player
 * number needs. Prototype changes and signal subscriptions have to precede the spawn they are
 * meant to affect.
 */
using Quill.EcsView;
using Quill.Protocol;
using Quill.Protocol.Configs;
using TamberLib.Fleet.Inventory;
using Vantor.Bodies;
using Vantor.Entities;
using Zeph.Items.Records;
using Zeph.Items.Stats;
using Zeph.Lifecycle.Spawning;
using Zeph.Models.Land;
using Zeph.Net;
using Zeph.Net.Pawns;
using Zeph.Online.Backend;
using Zeph.Online.Matchmaking;
using Zeph.Signals;

namespace Zeph.Tests.Lifecycle;

public sealed class SpawnTests
{
    static IEnumerable<WeaponItem> Weapons => ItemCatalogue.Shipped.All<WeaponItem>();

    /// <summary>
    /// Addition binds tighter than the shift, so the socket number plus one moves up 15 bits:
    /// socket 0 adds 32768 to the ship's id and socket 3 adds 131072. Adding one keeps the gun in
    /// socket 0 from sharing the id of its ship.
    /// </summary>
    static SocketSpawnData Socket(int socket, int group, string item, string? model = null) =>
        new(DefaultLoadout.ShipId(0) + ((uint)socket + 1 << 15), socket, group, item, 0, model, item, EquippedSocketType.Weapon);

    [Fact]
    public void Every_weapon_takes_its_numbers_from_its_stats()
    {
        using var battle = new BattleWorld();
        var world = battle.World;
        foreach (var weapon in Weapons)
        {
            // Two guns of one group must yield a single group entity. The second gun is the one
            // examined, so a value that reached just the first of a group would be noticed.
            var ship = battle.Spawn(change: request => request.EquippedSockets = [Socket(0, 0, weapon.Id), Socket(1, 0, weapon.Id)]);
            var stats = weapon.Stats;
            var group = battle.GroupsOf(ship).Single();
            var item = battle.ItemsOf(ship)[1];

            // Fake shots multiply the magazine: a size of 4 with a FakeShotCount of 2 must give 4
            // * (2 + 1) = 12.
            Assert.Equal(stats.MagasinSize * (stats.FakeShotCount + 1), world.Get<WeaponMagasinData>(item).MagasinSize);
            Assert.Equal(stats.FakeShotCount > 0, world.Has<FakeShotRechargingData>(item));
            // The rate is inverted into a pause, so 4 becomes 0.25, while a rate of 0 must give 0
            // and not the infinity of a division.
            Assert.Equal(stats.ShootRate > 0 ? 1 / stats.ShootRate : 0, world.Get<RechargingData>(item).ShootCooldownTime);
            Assert.Equal(stats.MaxRange, world.Get<WeaponRangeData>(group).MaxRange);
            Assert.Equal(stats.FocusTargetLayers, world.Get<GeneralFocusingData>(ship).FocusingTargetLayers);
            Assert.Equal(stats.IsAutoFire, world.Has<AutoFireWeaponTag>(group));
            // The lock time sits on the group, and a missing component counts as 0. The gun itself
            // carries a tag, which starts enabled when there is no lock to wait for.
            Assert.Equal(stats.TargetLockTime, world.TryGet(group, out WeaponTargetLockData locking) ? locking.TargetLockTimeout : 0);
            Assert.Equal(stats.TargetLockTime == 0, world.IsEnabled<WeaponTargetLockTag>(item));
            Assert.False(world.Has<WeaponTargetLockData>(item) || world.Has<OverrideWeaponData>(item));
            // The battle serves the whole loop, so the ship is removed before the next weapon, and
            // its guns have to go with it.
            world.Destroy(ship);
            Assert.False(world.Exists(item));
        }
    }

    [Fact]
    public void An_upgrade_makes_a_cold_gun_as_much_more_accurate_as_a_hot_one()
    {
        string gun = Weapons.First(weapon => weapon.Definition.ItemSubType == InventoryItemSubtype.Cannon).Id;
        // Built ahead of the world because the config registered below finds its gun by GameId.
        // The plain gun sits in socket 1, has another id and therefore gets no buff.
        var upgraded = Socket(0, 0, gun);
        var buff = new BuffInfo { StatId = WeaponStatId.MaxHorizontalDispersion, BuffPoints = 10 };
        using var battle = new BattleWorld(register: world =>
            world.Add(new WeaponConfigs { Weapons = [new() { GameId = upgraded.GameId, Buffs = [buff] }] }));

        var guns = battle.ItemsOf(battle.Spawn(change: request => request.EquippedSockets = [upgraded, Socket(1, 1, gun)]));
        var better = battle.World.Get<TurretDispersionData>(guns[0]);
        var plain = battle.World.Get<TurretDispersionData>(guns[1]);
        Assert.True(better.MaxHorizontalDispersion < plain.MaxHorizontalDispersion);
        // The buff names the maximum alone, yet the minimum must shrink by the same factor: if the
        // maximum fell from 2 to 1.8, a minimum of 1 would have to fall to 0.9.
        Assert.Equal(
            better.MaxHorizontalDispersion / plain.MaxHorizontalDispersion,
            better.MinHorizontalDispersion / plain.MinHorizontalDispersion, tolerance: 0.001f);
    }

    [Theory]
    [InlineData('B', 0, new[] { 3, 1 }, 360)]
    [InlineData('B', 1, new int[0], 360)]
    [InlineData('M', 0, new[] { 3 }, 120)]
    public void Groups_keep_their_order_and_the_player_gets_the_first_manual_one(char letter, byte player, int[] selected, float range)
    {
        using var battle = new BattleWorld(letter);
        var world = battle.World;
        string automatic = Weapons.First(weapon => weapon.Stats.IsAutoFire && weapon.Mechanism.Elevation is not null).Id;
        string manual = Weapons.First(weapon => !weapon.Stats.IsAutoFire).Id;
        var template = world.Prototypes.Get(PrefabPaths.Ships + ShipRoster.Require("tarrick").Id);
        // Set on the prototype before the spawn. No row expects the 400 back: the gun in socket 0
        // must read 360 in the B rows and 120 in the M row.
        world.Get<SpawnSocketItemData>(template).SocketRotationRanges[0] = 400;

        var ship = battle.Spawn(player: player, change: request =>
            request.EquippedSockets = [Socket(0, 3, automatic), Socket(1, 2, manual), Socket(2, 3, automatic), Socket(3, 1, manual)]);

        // Groups follow their first appearance in the socket list and are not sorted by id.
        Assert.Equal([3, 2, 1], battle.GroupsOf(ship).Select(group => world.Get<SocketGroupId>(group).Id));
        // Guns are listed group by group, so gun 3, which shares group 3 with gun 1, comes ahead
        // of gun 2.
        Assert.Equal([1, 3, 2, 4], battle.ItemsOf(ship).Select(item => (int)battle.IdOf(item).GetNumberOfGun()));
        // Requests are gathered from the whole world, so the empty list of the second row means
        // that a ship of player 1 makes none.
        Assert.Equal(selected, world.Each<TargetGameEntityId>().ToList().Select(request => world.Get<SelectedWeaponGroupData>(request).Id));
        Assert.Equal(range, world.Get<RotationData>(battle.ItemsOf(ship)[0]).RotationRange);
        Assert.All(battle.ItemsOf(ship), item => Assert.Equal(player == 0, world.Has<LocalTag>(item)));
    }

    [Fact]
    public void A_ship_of_the_port_keeps_its_berth_and_leaves_no_request_behind()
    {
        using var port = new BattleWorld('M');
        var request = DefaultLoadout.Of(ShipRoster.Require("tarrick"), 0);
        request.ApplyStartVelocities = true;
        request.Linear = new Vector3(0, 0, 2);
        // The request is created by hand so that the berth can sit on the same entity, from which
        // the ship has to take it over.
        port.World.Add(port.World.Create(request), new SpawnPointData { PointType = SpawnPointType.Owned, Index = 2 });
        port.Step();

        var ship = port.World.MainPawnOf(0);
        Assert.Equal(2, port.World.Get<SpawnPointData>(ship).Index);
        Assert.Equal(10, port.Health(ship).MaxHealth);
        Assert.Equal(request.Linear, port.World.Get<BodyVelocity>(ship).Linear);
        Assert.NotEmpty(port.ItemsOf(ship));
        Assert.False(port.World.Any<AbilityTag>() || port.World.Any<SpawnAbilityIntention>() || port.World.Any<SpawnIntention>());
    }

    [Fact]
    public void A_bad_record_costs_only_itself()
    {
        using var battle = new BattleWorld();
        string gun = Weapons.First().Id;
        // The bad ship waits ahead of the good one, so an error that stopped the spawner would
        // cost the good ship as well.
        battle.World.Create(new SpawnIntention { ItemId = "no_such_ship" });
        var ship = battle.Spawn(change: request =>
        {
            // The one usable gun stands last, behind an unknown item and a socket that does not
            // exist, so it is built only if the loop goes on after a failure.
            request.EquippedSockets = [Socket(0, 0, "no_such_gun"), Socket(1, 1, gun), Socket(99, 1, gun), Socket(2, 2, gun)];
            request.EquippedAbilities = [new(7, 0, 0, "no_such_ability"), request.EquippedAbilities[0]];
        });
        // A failed record that was tried again would log again during these steps and push the
        // count past four.
        battle.Step(3);

        // One error each for the ship, the gun, socket 99 and the ability.
        Assert.Equal(4, battle.Log.Errors.Count);
        // Groups 0 and 1 end up without a gun and must not remain as empty groups.
        Assert.Equal(2, battle.World.Get<SocketGroupId>(Assert.Single(battle.GroupsOf(ship))).Id);
        Assert.Equal(
            (1, 1, 1), (battle.World.Count<SocketGroupId>(), battle.World.Count<WeaponMagasinData>(), battle.World.Count<AbilityTag>()));
    }

    [Fact]
    public void A_weapon_in_another_model_leaves_that_model_as_it_was()
    {
        using var battle = new BattleWorld();
        var world = battle.World;
        var launchers = Weapons.Where(weapon => weapon.Mechanism.Type == WeaponKind.RocketLauncher).ToList();
        var model = launchers.First(weapon => weapon.Mechanism.LaunchType != RocketLaunchType.GasDynamic);
        var own = launchers.First(weapon => weapon.Mechanism.Projectile != model.Mechanism.Projectile);

        // The weapon with the borrowed model comes first, and the second has that model as its
        // own. A value written into the shared model for the first would therefore show up in the
        // second.
        var items = battle.ItemsOf(battle.Spawn(change: request =>
            request.EquippedSockets = [Socket(0, 0, own.Id, model.Id), Socket(1, 1, model.Id)]));

        Assert.Equal(ViewIds.Of(model.Id), world.Get<View>(items[0]).ViewId);
        Assert.Equal(ViewIds.Of(own.Id), world.Get<SourceItemView>(items[0]).ViewId);
        Assert.Equal(RocketLaunchType.GasDynamic, world.Get<RocketLaunchData>(items[0]).LaunchType);
        Assert.Equal(model.Mechanism.LaunchType, world.Get<RocketLaunchData>(items[1]).LaunchType);
        // The projectile follows the weapon and not the model it is shown in, so the first item
        // fires that of its own record.
        Assert.Equal(
            [.. new[] { own, model }.Select(weapon => world.Prototypes.Get(PrefabPaths.Projectiles + weapon.Mechanism.Projectile))],
            items.Select(item => world.Get<FiredProjectileData>(item).ProjectileEntity));
    }

    [Fact]
    public void A_gun_built_into_the_hull_lends_its_muzzles_and_joints()
    {
        using var battle = new BattleWorld();
        var world = battle.World;
        var muzzle = world.Create();
        var builtIn = world.Create(new RotationData { RotationRange = 77 });
        world.AddBuffer<ShootPivotElement>(builtIn).Add(new() { Entity = muzzle });
        // The override goes into the prototype's first entry, so it applies to socket 0 of a ship
        // spawned afterwards.
        world.Buffer<SocketOverrideElement>(world.Prototypes.Get(PrefabPaths.Ships + ShipRoster.Require("tarrick").Id))[0].Entity = builtIn;

        // A turret with elevation is needed here: the built-in gun has a rotation joint alone, and
        // the check for missing ElevationData would prove nothing for a weapon that never had any.
        string turret = Weapons.First(weapon => weapon.Mechanism.Elevation is not null).Id;
        var item = battle.ItemsOf(battle.Spawn(change: request => request.EquippedSockets = [Socket(0, 0, turret)])).Single();
        battle.Step();

        Assert.Equal(muzzle, world.Buffer<ShootPivotElement>(item).Single().Entity);
        Assert.Equal(item, world.OwnerOf(muzzle));
        // The joint is moved and not copied: the item now has the range of 77, and the built-in
        // gun must have lost its RotationData.
        Assert.Equal(77, world.Get<RotationData>(item).RotationRange);
        Assert.True(world.Has<HideWeaponViewTag>(item));
        Assert.False(world.Has<ElevationData>(item) || world.Has<RotationData>(builtIn) || world.Any<ShootPivotData>());
    }

    [Fact]
    public void Only_enemies_that_are_there_at_the_start_leave_a_ghost()
    {
        using var battle = new BattleWorld();
        battle.World.Create(new LocalPlayerData());
        List<Entity> ships = [battle.Spawn(), battle.Spawn(player: 1)];
        battle.World.Create(new GameInProgressTag());
        battle.Step();
        // This enemy arrives after the game has begun, which is the sole reason it is expected to
        // have no ghost.
        ships.Add(battle.Spawn(player: 3));

        Assert.Equal([false, true, false], ships.Select(battle.World.Has<LocalGhostData>));
    }

    [Fact]
    public void A_revived_ship_returns_once_under_its_players_control()
    {
        uint id = DefaultLoadout.ShipId(1);
        string gun = Weapons.First().Id;
        using var battle = new BattleWorld(register: battle =>
        {
            RegisterMatch(battle, id, gun);
            battle.Add(new SpawnPointsProvider { DefaultSpawnSet = new([new([new MapPlace(new Vector2(40, 0))])]) });
            // Group and point are beyond the end of the scene's lists, and therefore start again at the first.
            battle.Load(new SpawnService()).ReceiveSnapshotDataUpdate([new() { GameId = id, SpawnGroup = 1, SpawnPoint = 3 }], 0);
        });
        var spawns = battle.Listen<SpawnSignal>();
        var handOvers = battle.Listen<ChangeControlIntentionSignal>();

        // Player 9 is not in the match. The request stands first to show that its error does not
        // hold up the one for player 1.
        battle.World.Create(new RespawnIntention { ShortPlayerId = 9 });
        battle.World.Create(new RespawnIntention { ShortPlayerId = 1 });
        battle.Step(3);

        // Three steps have run, so a request that was not used up would have spawned a second
        // ship.
        var spawn = Assert.Single(spawns);
        Assert.Equal((id, 1), (spawn.GameId, spawn.TeamId));
        Assert.Equal(40, battle.World.Get<TransformData>(spawn.Entity).Position.X, 0.1f);
        Assert.Equal(gun, battle.World.Get<ItemIdData>(battle.ItemsOf(spawn.Entity).Single()).ItemId);
        Assert.Equal([new(id, 0, 1)], handOvers);
        Assert.Contains("Player 9", Assert.Single(battle.Log.Errors));
    }

    [Fact]
    public void A_ship_is_announced_with_its_muzzles_so_that_a_shot_that_arrives_before_the_next_frame_is_seen()
    {
        using var battle = new BattleWorld(area: "Zeph.Weapons.Firing");
        int muzzles = 0;
        // The muzzles are counted inside the callback, at the moment of the announcement. Counting
        // after Spawn returns would also accept muzzles that were added too late.
        battle.Bus.Subscribe<SpawnSignal>(spawn => muzzles = battle.World.Buffer<PawnShootPivotSource>(spawn.Entity).Count, this);

        battle.Spawn();

        Assert.NotEqual(0, muzzles);
    }

    /// <summary>A match of a bot and the local player, who is player 1 and has a ship with one gun.</summary>
    static void RegisterMatch(BattleWorld battle, uint id, string gun)
    {
        string me = Guid.Empty.ToString();
        // The gun's id is the ship's plus one, and the weapon config below has to repeat it for
        // the socket to find its gun.
        List<EquippedSocketInfo> sockets = [new() { GameId = id + 1, SocketType = EquippedSocketType.Weapon, SocketName = "" }];
        // The bot takes place 0, which makes the local player number 1, the number used by the
        // respawn request.
        battle.Add(new PlayerConfigs { Players = [new() { Id = "bot", IsBot = true }, new() { Id = me, Team = 1, Ships = [id] }] });
        var ship = new BaseShipInfo { GameId = id, ShipItemId = ShipRoster.Require("tarrick").Id, ShipSockets = sockets };
        // A blank ship stands first, so code that simply took the first entry would miss the
        // player's ship.
        battle.Add(new ShipConfigs { Ships = [new(), ship] });
        battle.Add(new WeaponConfigs { Weapons = [new() { GameId = id + 1, WeaponItemId = gun }] });
        battle.Add(new AccountInfoService());
        battle.Load(new PlayerIdsService());
        battle.Load(new TeamService());
        battle.Load(new EquippedSocketService());
        battle.Add(new MatchmakerMatchInfo());
        battle.Add(new GameModeConfig());
    }
}
