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

    readonly BattleWorld _Battle = new(area: "Zeph.Net.Movement", register: battle =>
    {
        battle.Add<IPawnNetwork>(new Network());
        battle.Add<IBotControl>(new Network());
    });

    World World => _Battle.World;

    public void Dispose() => _Battle.Dispose();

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
        _Battle.Step();
        Assert.Equal(isLocal, World.Get<NetworkController>(ship).Written);
        Assert.All(weapons, weapon => Assert.IsType<WeaponNetworkController>(World.Get<NetworkController>(weapon)));
        Assert.All(parts, part => Assert.Equal((isLocal, !isLocal), (World.Has<LocalTag>(part), World.Has<RemoteTag>(part))));

        World.Add<KilledTag>(ship);
        _Battle.Step();
        Assert.DoesNotContain(parts, World.Has<NetworkController>);
        Assert.DoesNotContain(parts, part => World.Has<LocalTag>(part) || World.Has<RemoteTag>(part));
        Assert.All(parts, part => Assert.Equal(isLocal, World.Has<AfterDeathLocalTag>(part)));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(40)]
    public void A_remote_ship_comes_to_its_owners_place_and_heading_from_near_or_far(float metresOff)
    {
        var ship = _Battle.Spawn(player: 1);
        var place = World.Get<TransformData>(ship).Position.WithY(0) + new Vector3(metresOff + 3, 0, 0);
        for (int state = 0; state < 25; state++)
        {
            ViewOf(ship).Receive(ShipState(heading: 190, place.X, place.Z), Clock.Current.TickCount);
            _Battle.Step(6);
        }

        var pose = World.Get<TransformData>(ship);
        Assert.InRange(Vector3.Distance(place, pose.Position.WithY(0)), 0, 0.5f);
        Assert.InRange(Maths.DeltaAngle(190, pose.Rotation.ToEuler().Y), -3, 3);
    }

    [Fact]
    public void A_state_that_is_cut_off_or_not_a_number_is_ignored()
    {
        var view = new NetworkView(new ShipNetworkController());
        byte[][] spoilt = [[], ShipState(0, 1, 1)[..^1], ShipState(float.NaN, 1, 1), ShipState(0, 1e30f, 1)];
        Array.ForEach(spoilt, state => view.Receive(state, Clock.Current.TickCount));
        Assert.True(view.Pawn.Lag);

        view.Receive([.. ShipState(0, 1, 1), 200, 200], Clock.Current.TickCount - 2000);
        Assert.True(view.Pawn.Lag);
        view.Receive([.. ShipState(0, 1, 1), 200, 200], Clock.Current.TickCount - 1999);
        Assert.False(view.Pawn.Lag);
    }

    [Fact]
    public void An_own_ship_that_another_client_has_sailed_goes_on_from_where_that_left_it()
    {
        var ship = _Battle.Spawn(player: 0);
        ViewOf(ship).Receive(ShipState(heading: 90, 70, -30), Clock.Current.TickCount);
        _Battle.Step(2);
        Assert.InRange(Vector3.Distance(new Vector3(70, 0, -30), World.Get<TransformData>(ship).Position.WithY(0)), 0, 0.1f);
    }

    [Fact]
    public void A_submarine_has_the_same_air_and_order_for_those_who_watch_her_and_for_whoever_takes_her_over()
    {
        // With so little, one that has come up may not dive yet.
        const float Left = 20;
        Entity[] boats = [.. new byte[] { 0, 1, OwnBot }.Select(player => _Battle.Spawn("khelmarrow", player))];
        _Battle.Step(2);
        World.Get<OxygenData>(boats[0]).CurrentOxygen = Left;
        World.Get<ShipDiveData>(boats[0]).Dive = true;
        _Battle.Step(1);
        byte[] state = ViewOf(boats[0]).TakeNews().ToArray();
        Array.ForEach(boats[1..], boat =>
        {
            // Here she had seemed to be out of air.
            World.Get<OxygenData>(boat).CurrentOxygen = 0;
            World.Enable<LockDiveTag>(boat);
            ViewOf(boat).Receive(state, Clock.Current.TickCount);
        });
        _Battle.Step(2);
        Assert.All(boats, boat => Assert.InRange(World.Get<OxygenData>(boat).CurrentOxygen, Left - 2, Left + 2));
        Assert.All(boats, boat => Assert.True(World.Get<ShipDiveData>(boat).Dive && !World.IsEnabled<LockDiveTag>(boat)));
    }

    /// <summary>The state of a ship that lies still.</summary>
    static byte[] ShipState(float heading, float x, float z) => [.. new[] { heading, x, z, 0, 0, 0 }.SelectMany(BitConverter.GetBytes)];

    NetworkView ViewOf(Entity pawn) => new((PawnNetworkController)World.Get<NetworkController>(pawn));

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
