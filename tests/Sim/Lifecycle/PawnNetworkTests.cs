using Quill.Protocol;
using Vantor.Entities;
using Zeph.Items.Records;
using Zeph.Lifecycle.Spawning;
using Zeph.Net;
using Zeph.Net.Movement;
using Zeph.Online.Rooms;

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
            Assert.StartsWith($"{itemId} {kind}", $"{itemId} {World.Get<NetworkController>(pawn).GetType().Name}");
            World.Destroy(pawn);
        }
    }

    [Theory]
    [InlineData(0, true)]
    [InlineData(1, false)]
    [InlineData(OwnBot, true)]
    public void The_own_ship_and_the_own_bots_are_local_and_a_wreck_is_nobodys(byte player, bool isLocal)
    {
        var ship = _Battle.Spawn(player: player);
        var weapons = _Battle.ItemsOf(ship).FindAll(item => !World.Has<PawnLauncher>(item));
        List<Entity> parts = [ship, .. _Battle.GroupsOf(ship), .. weapons];
        Assert.Equal(isLocal, World.Get<NetworkController>(ship).Written);
        Assert.All(weapons, weapon => Assert.IsType<WeaponNetworkController>(World.Get<NetworkController>(weapon)));
        Assert.All(parts, part => Assert.Equal((isLocal, !isLocal), (World.Has<LocalTag>(part), World.Has<RemoteTag>(part))));

        World.Add<KilledTag>(ship);
        _Battle.Step();
        Assert.DoesNotContain(parts, World.Has<NetworkController>);
        Assert.DoesNotContain(parts, part => World.Has<LocalTag>(part) || World.Has<RemoteTag>(part));
        Assert.All(parts, part => Assert.Equal(isLocal, World.Has<AfterDeathLocalTag>(part)));
    }

    sealed class Network : IPawnNetwork, IBotControl
    {
        readonly SphereDistributionConfig _Directions = SphereDistributionGenerator.Generate();

        public ShipNetworkController GetShipNetwork(uint id) => new();
        public SubmarineNetworkController GetSubmarineNetwork(uint id) => new();
        public HelicopterNetworkController GetHelicopterNetwork(uint id) => new();
        public AirplaneNetworkController GetAirplaneNetwork(uint id) => new();
        public LandingVehicleNetworkController GetLandingVehicleNetwork(uint id) => new();
        public WeaponNetworkController GetWeaponNetwork(uint weaponId, uint pawnId) => new(_Directions);
        public HelicopterLandingLauncherNetworkController GetHelicopterLandingLauncherNetwork(uint launcherId, uint pawnId) => new();
        public bool IsControlledByLocalPlayer(byte bot) => bot == OwnBot;
    }
}
