using Quill.Protocol;
using Vantor.Entities;
using Zeph.Items.Records;
using Zeph.Lifecycle.Spawning;
using Zeph.Net;

namespace Zeph.Tests.Lifecycle;

/// <summary>Which pawns this client simulates, and what keeps them in step with the other clients.</summary>
public sealed class PawnNetworkTests : IDisposable
{
    const byte OwnBot = 2;

    readonly BattleWorld _Battle = new(register: battle =>
    {
        battle.Add<IPawnNetwork>(new Network());
        battle.Add<IBotControl>(new Network());
    });

    World World => _Battle.World;

    public void Dispose()
    {
        _Battle.Dispose();
        Assert.Empty(_Battle.Log.Errors);
    }

    [Fact]
    public void Every_ship_and_vehicle_gets_the_controller_of_its_kind()
    {
        var ships = ItemCatalogue.Shipped.All<ShipItem>()
            .Select(ship => (ship.Id, ship.Stats.PawnSubtype == PawnSubtype.Submarine ? "Submarine" : "Ship"));
        var vehicles = ItemCatalogue.Shipped.All<UnitItem>()
            .Select(unit => (unit.Id, unit.Stats.PawnType == PawnType.Satellite ? "Ship" : unit.Stats.PawnType.ToString()));
        foreach (var (itemId, kind) in ships.Concat(vehicles))
        {
            World.Create(new SpawnIntention { ItemId = itemId, GameId = DefaultLoadout.ShipId(0) });
            _Battle.Step();
            var pawn = World.Find<GameEntityId>(DefaultLoadout.ShipId(0));
            Assert.Equal((itemId, kind), (itemId, ControllerOf(pawn).Kind));
            World.Destroy(pawn);
        }
    }

    [Theory]
    [InlineData(0, false, true)]
    [InlineData(1, true, false)]
    [InlineData(OwnBot, true, true)]
    [InlineData(OwnBot, false, false)]
    public void The_own_ship_and_the_own_bots_are_local_and_a_wreck_is_nobodys(byte player, bool isBot, bool isLocal)
    {
        var ship = _Battle.Spawn(player: player, change: request => request.IsBot = isBot);
        var weapons = _Battle.ItemsOf(ship).FindAll(item => !World.Has<PawnLauncher>(item));
        List<Entity> parts = [ship, .. _Battle.GroupsOf(ship), .. weapons];
        Assert.Equal(isLocal, ControllerOf(ship).IsLocal);
        Assert.All(weapons, weapon => Assert.True(World.Has<WeaponNetworkController>(weapon)));
        Assert.All(parts, part => Assert.Equal((isLocal, !isLocal), (World.Has<LocalTag>(part), World.Has<RemoteTag>(part))));

        World.Add<KilledTag>(ship);
        _Battle.Step();
        Assert.DoesNotContain(parts, part => World.Has<ShipNetworkController>(part) || World.Has<WeaponNetworkController>(part));
        Assert.DoesNotContain(parts, part => World.Has<LocalTag>(part) || World.Has<RemoteTag>(part));
        Assert.All(parts, part => Assert.Equal(isLocal, World.Has<AfterDeathLocalTag>(part)));
    }

    Controller ControllerOf(Entity pawn) => (Controller)World.Get<ShipNetworkController>(pawn);

    sealed class Controller(string kind, bool isLocal) : ShipNetworkController
    {
        public string Kind => kind;
        public bool IsLocal => isLocal;
    }

    sealed class Network : IPawnNetwork, IBotControl
    {
        public ShipNetworkController GetShipNetwork(uint id, string player, bool isLocal) => new Controller("Ship", isLocal);
        public ShipNetworkController GetSubmarineNetwork(uint id, string player, bool isLocal) => new Controller("Submarine", isLocal);
        public ShipNetworkController GetHelicopterNetwork(uint id, string player, bool isLocal) => new Controller("Helicopter", isLocal);
        public ShipNetworkController GetAirplaneNetwork(uint id, string player, bool isLocal) => new Controller("Airplane", isLocal);
        public ShipNetworkController GetLandingVehicleNetwork(uint id, string player, bool isLocal) => new Controller("Landing", isLocal);
        public WeaponNetworkController GetWeaponNetwork(uint weaponId, uint pawnId) => new();
        public WeaponNetworkController GetHelicopterLandingLauncherNetwork(uint launcherId, uint pawnId) => new();
        public bool IsControlledByLocalPlayer(byte bot) => bot == OwnBot;
    }
}
