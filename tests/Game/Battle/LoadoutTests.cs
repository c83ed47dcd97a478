/*
 * Boots whole battles, and a bare game for bots, to check that a loadout reaches the entities with
 * the right stocks, ids and launch sockets. The battle tests place ships through `TestBattle` and
 * compare the configs that the battle holds with the components in its world. The bot test skips
 * the battle and expands generated equipment directly with `LoadoutExpansion`. The last test
 * predicts a launch and counts room snapshots until it is undone.
 */
using Quill.Composition;
using Quill.Protocol;
using Quill.Protocol.Configs;
using Quill.Referee.Pawns;
using TamberLib.Remote.Matchmaking;
using Vantor.Entities;
using Zeph.Air;
using Zeph.Core;
using Zeph.Items;
using Zeph.Items.Records;
using Zeph.Lifecycle;
using Zeph.Net;
using Zeph.Net.Pawns;
using Zeph.Profile.Inventory;
using Zeph.Signals;
using Zeph.Weapons;

namespace Zeph.Tests.Battle;

public sealed class LoadoutTests
{
    /// <summary>
    /// Batches 0, 1 and 2 of nine cover ranks 0 to 26 of the roster, so a roster longer than 27
    /// needs another batch.
    /// </summary>
    const int ShipsAtOnce = 9;

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(2)]
    public void Every_ship_comes_through_the_room_with_its_health_and_all_its_ammunition(int batch)
    {
        var ships = ShipRoster.ByRank.Skip(batch * ShipsAtOnce).Take(ShipsAtOnce).ToList();
        // Nine ships stand 40 apart from x = -160 to x = 160, on alternating teams.
        var line = ships.Select((ship, i) => new PlacedShip(ship.Id, 40 * i - 160, -300, Team: (byte)(i % 2)));
        using var battle = TestBattle.Range([.. line]);
        var world = battle.World;

        Assert.Equal(ships.Select(ship => ship.Stats.Health), ships.Select((_, i) => world.Get<HealthData>(battle.Ship(i)).MaxHealth));
        // Only weapons owned directly by a ship are compared here; those of its aircraft are left
        // out.
        var stocks = battle.Get<WeaponConfigs>().Weapons.Where(weapon => battle.Get<IPawnService>().IsShip(weapon.OwnerGameId));
        Assert.All(stocks, weapon => Assert.Equal(weapon.AmmunitionCount, RoundsOf(world.Find<GameEntityId>(weapon.GameId))));
        Assert.All(world.Each<PawnLauncher>().ToList(), launcher => Assert.NotEqual(0, RoundsOf(launcher)));
        Assert.Empty(battle.Log.Warnings);

        int RoundsOf(Entity weapon) => world.Get<AmmunitionData>(weapon).AmmunitionCount;
    }

    [Theory]
    [InlineData("pawn_fighter_varrin_1")]
    [InlineData("pawn_helicopter_brakkan_1")]
    public void A_launcher_sends_out_whole_squadrons_as_often_as_the_port_says(string id)
    {
        var unit = ItemCatalogue.Shipped.Get<UnitItem>(id);
        using var battle = TestBattle.Range(PlacedShip.Carrying(unit, 0, 0, heading: 0));
        uint member = battle.Get<VehicleConfigs>().Vehicles.First(vehicle => vehicle.VehicleItemId == id).GameId;
        uint launcher = battle.Get<ISquadronInfoService>().GetSquadronLauncherGameId(member);
        var squadrons = battle.Get<SquadronConfig>().Squadrons.FindAll(squadron => squadron.LauncherGameId == launcher);
        // Dividing a squadron's ammunition by the squadron size gives its number of launches: 6
        // aircraft in flights of 3 count as 2. The sum over the launcher's squadrons must equal
        // the item's own count.
        Assert.Equal(unit.Stats.AmmunitionCount, squadrons.Sum(squadron => squadron.AmmunitionCount / unit.Stats.SquadronSize));
    }

    [Fact]
    public void Everything_that_a_bot_can_bring_has_an_id_of_its_own_and_a_place_to_come_from()
    {
        using var game = new BootedGame();
        int airLifts = 0;
        // 200 draws over 9 ranks try each rank at least 22 times.
        foreach (int rank in Enumerable.Range(0, 200).Select(draw => draw % 9))
        {
            var (hull, equipment) = game.Get<GenerateEquipService>().GenerateBotShip(rank);
            // Each draw gets a fresh expansion, so its lists hold one ship and `Ships[0]` is the
            // ship just added.
            var fleet = new LoadoutExpansion();
            CompositionRoot.Container.Inject(fleet);
            uint shipId = Assert.Single(fleet.AddPlayer(shortPlayerId: 9, [new EquippedShip { ShipItemId = hull, Equipment = equipment }]));

            Assert.Equal(GameEntityIdExtension.GenerateGameEntityId(9, groupNumber: 1, numberInGroup: 1, 0, 0), shipId);
            // The four lists are checked as one, so a squadron sharing an id with a weapon fails
            // too.
            Assert.Distinct<uint>(
            [
                .. fleet.Health.Select(pawn => pawn.GameId), .. fleet.Squadrons.Select(squadron => squadron.GameId),
                .. fleet.Weapons.Select(weapon => weapon.GameId), .. fleet.Abilities.Select(ability => ability.GameId),
            ]);
            Assert.All(fleet.Weapons, weapon => Assert.Equal(weapon.OwnerGameId, weapon.GameId.GetPawnId()));
            // A squadron may start from a socket of the ship or of one of her vehicles, so both
            // are searched.
            var sockets = fleet.Ships[0].ShipSockets.Concat(fleet.Vehicles.SelectMany(vehicle => vehicle.Sockets)).ToList();
            Assert.All(fleet.Squadrons, squadron => Assert.Contains(sockets, socket => socket.GameId == squadron.LauncherGameId));
            airLifts += sockets.Count(socket => socket.SocketType == EquippedSocketType.HelicopterLanding);
        }

        // Without this count the test could pass on draws that never included a helicopter
        // landing.
        Assert.True(airLifts > 0, "No landing party was flown in.");
    }

    [Fact]
    public void A_launch_that_the_room_never_confirms_is_taken_back_by_its_fifth_snapshot()
    {
        using var battle = TestBattle.Range(new PlacedShip("caldreth", 0, -260), new PlacedShip("tarrick", 0, 260, Team: 1));
        var spawning = battle.Get<PawnSpawnService>();
        uint aircraft = battle.Get<SquadronConfig>().Squadrons.First(squadron => !squadron.Landing).SquadronParticipants[0];
        // Collecting begins before the launch, so the count at the end covers the prediction's
        // whole life.
        var snapshots = battle.Collect<SnapshotReceivedSignal>();

        spawning.TrySpawnPawn(aircraft, prediction: true);
        battle.App.Step(2);
        var entity = battle.World.Find<GameEntityId>(aircraft);
        Assert.InRange(Vector3.Distance(battle.PoseOf(battle.OwnShip).Position, battle.PoseOf(entity).Position), 0, 30);
        battle.RunUntil(() => !spawning.IsSpawned(aircraft), limitSeconds: 6);
        // `RunUntil` ends once the aircraft is gone, so five is the exact number of snapshots it
        // outlived.
        Assert.Equal(5, snapshots.Count);
    }
}
