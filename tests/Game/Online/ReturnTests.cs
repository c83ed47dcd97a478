using Quill.Net;
using Quill.Online.Rooms;
using Quill.Protocol.Configs;
using Quill.Protocol.Messages;
using Quill.Referee.Landing;
using Quill.Tests;
using Vantor.Controls;
using Vantor.Entities;
using Zeph.Air;
using Zeph.Bots;
using Zeph.Contexts;
using Zeph.Core;
using Zeph.Core.Lookup;
using Zeph.Hud.Achievements;
using Zeph.Lifecycle;
using Zeph.Match;
using Zeph.Net;
using Zeph.Net.Pawns;
using Zeph.Online.Backend;
using Zeph.Online.Matchmaking;
using Zeph.Rendering.Cameras;
using Zeph.Shell.Port;
using Zeph.Startup;
using Zeph.UI;
using Zeph.Weapons;
using static Zeph.Tests.Online.OnlinePlayer;
using RoomPositions = Quill.Referee.Pawns.PositionService;

namespace Zeph.Tests.Online;

/// <summary>A game that is closed in the middle of an online battle, and started again.</summary>
public sealed class ReturnTests : IDisposable
{
    const float Sailed = 50, Near = 40, Scratch = 100;

    readonly TestServers _Servers = new("--gather", "1");
    readonly Barrier _Party = new(1);
    readonly string _Folder = Directory.CreateTempSubdirectory("zeph-").FullName;

    public void Dispose()
    {
        _Servers.Dispose();
        _Party.Dispose();
        Directory.Delete(_Folder, recursive: true);
    }

    [Fact]
    public void A_closed_game_returns_to_its_battle_as_that_has_gone_on()
    {
        (string Room, Vector3 Place, float Health, float Seconds) left;
        using (var first = Join())
        {
            var start = first.Ask(OwnPlace);
            first.Await("the ship got under way", () => Vector3.Distance(start, OwnPlace()) > Sailed);
            first.Do(() => Hit(by: OwnShip, Enemies[0], amount: 1e6f));
            first.Do(() => Hit(by: Enemies[1], OwnShip, Scratch));
            first.Await("the room agreed", () => !Lives(Enemies[0]) && Ships.GetHealth(OwnShip) <= Ships.GetMaxHealth(OwnShip) - Scratch);
            left = first.Ask(() => (Get<IGameServer>().CurrentRoomName, OwnPlace(), Ships.GetHealth(OwnShip), SecondsFought()));
        }

        using var second = Join();
        Assert.NotEqual("0", second.Ask(ShownDamage));
        Assert.Equal(left.Room, second.Ask(() => Get<IGameServer>().CurrentRoomName));
        Assert.InRange(second.Ask(() => Vector3.Distance(left.Place, OwnPlace())), 0, Near);
        Assert.True(second.Ask(SecondsFought) > left.Seconds);
        Assert.True(second.Ask(() => Get<UIPanelService>().IsCurrentState<ShipUIState>()));
        second.Await("the ship is as it was", () => Ships.GetHealth(OwnShip) is > 0 and var health && health <= left.Health);
        second.Await("the sunk enemy stays down", () => !Lives(Enemies[0]) && Lives(Enemies[1]));

        var back = second.Ask(OwnPlace);
        second.Await("the ship sailed on", () => Vector3.Distance(back, OwnPlace()) > Sailed);
        second.Do(() => Array.ForEach(Enemies, enemy => Hit(by: OwnShip, enemy, amount: 1e6f)));
        second.Await("the battle was won and paid", () => Get<AccountInfoService>().BattlesCount == 1);
        Assert.Null(second.Ask(() => new KeptMatch().RoomName));
        Assert.Empty(second.Errors);
    }

    [Fact]
    public void Helicopters_and_troops_that_were_out_are_found_where_they_were()
    {
        (Vector3 Helicopter, Vector3 Craft) left;
        using (var first = JoinAtBeach())
        {
            OnlineArmsTests.Launch<StraightLandingTag, LandingVehicleTag>(first);
            first.Await("the craft had landed", () => OnlinePlayer.World.Any<LandingReady>());
            OnlineArmsTests.Launch<LandingMotherShipPawnLauncher, HelicopterMovementData>(first);
            first.Await("the player had the helicopter", () => OnlinePlayer.World.Has<HelicopterTag>(Controlled));
            first.Do(() =>
            {
                Get<IActiveCameraArm>().ActiveCameraArm!.ApplyCameraData(-OwnPlace().WithY(0).Normalized(), 0);
                App.Current.Input[Key.W].Press();
            });
            first.Await("it was far off", () => Vector3.Distance(OwnPlace(), PlaceOf<HelicopterMovementData>()) > 2 * Near);
            first.Await("the room knew where they were", () => IsPlaceKnown<HelicopterMovementData>() && IsPlaceKnown<LandingVehicleTag>());
            left = first.Ask(() => (PlaceOf<HelicopterMovementData>(), PlaceOf<LandingVehicleTag>()));
        }

        using var second = Join(autopilot: false);
        second.Await("the helicopter was there", () => OnlinePlayer.World.Any<HelicopterMovementData>());
        Assert.InRange(second.Ask(() => Vector3.Distance(left.Helicopter, PlaceOf<HelicopterMovementData>())), 0, Near);
        second.Await("the troops were ready to fight", () => OnlinePlayer.World.Any<LandingReady>());
        Assert.InRange(second.Ask(() => Vector3.Distance(left.Craft, PlaceOf<LandingVehicleTag>())), 0, 2);
        Assert.Empty(second.Errors);
    }

    [Fact]
    public void Aircraft_whose_ship_has_been_sunk_are_found_where_they_were()
    {
        const byte Friend = 2;
        Vector3 left;
        using (var first = JoinAtBeach())
        {
            first.Do(() => Get<IMessageSender>().SendMessage(
                new SpawnSquadronMessage
                {
                    AuthorId = Friend,
                    SquadronToSpawn = Get<SquadronConfig>().Squadrons.First(squadron => squadron.OwnerGameId == ShipOf(Friend)).GameId,
                },
                reliable: true));
            first.Await("the friend's helicopter was on its way", () => OnlinePlayer.World.Any<HelicopterMovementData>()
                && Vector3.Distance(PlaceOf<HelicopterMovementData>(), PlaceOf(ShipOf(Friend))) > Near / 2);
            first.Do(() => Hit(by: Enemies[0], ShipOf(Friend), amount: 1e6f));
            first.Await("the friend was sunk", () => !Lives(ShipOf(Friend)));
            first.Await("the room knew where it was", IsPlaceKnown<HelicopterMovementData>);
            left = first.Ask(PlaceOf<HelicopterMovementData>);
        }

        using var second = Join(autopilot: false);
        second.Await("the helicopter was there", () => OnlinePlayer.World.Any<HelicopterMovementData>());
        Assert.InRange(second.Ask(() => Vector3.Distance(left, PlaceOf<HelicopterMovementData>())), 0, Near);
        double back = second.Ask(() => App.Current.Clock.GameTime);
        second.Await("it had had the time to fall", () => App.Current.Clock.GameTime > back + 2);
        Assert.True(second.Ask(() => OnlinePlayer.World.IsLiving(OnlinePlayer.World.First<HelicopterMovementData>())));
        Assert.Empty(second.Errors);
    }

    [Fact]
    public void Transports_that_had_claimed_a_landing_point_land_there_and_come_home_whenever_their_player_leaves()
    {
        LandingPointData claimed;
        using (var first = JoinAtBeach())
        {
            OnlineArmsTests.Launch<LandingMotherShipPawnLauncher, HelicopterMovementData>(first);
            first.Await("the player had the helicopter", () => OnlinePlayer.World.Has<HelicopterTag>(Controlled));
            first.Do(() => App.Current.Input[Key.W].Press());
            first.Await("a point was in sight", () =>
            {
                OnlineArmsTests.LookAtZone(Controlled);
                return OnlinePlayer.World.GetEntitiesData<TargetData>().Exists(aim => OnlinePlayer.World.Has<LandingPointData>(aim.Target));
            });
            first.Do(() => App.Current.Input[Key.Space].Press());
            first.Await("the helicopter went to land", () => OnlinePlayer.World.Any<OnLandingTask>());
            first.Await("the room had granted the point", () => HeldPoint() is { SquadronId: not 0 and var holder }
                && _Servers.InRoom(room => room.Require<LandingService>().SnapshotData.Exists(point => point.SquadronId == holder)));
            first.Await("the room knew where it was", IsPlaceKnown<HelicopterMovementData>);
            claimed = first.Ask(HeldPoint);
            Assert.False(first.Ask(() => OnlinePlayer.World.Any<LandingVehicleTag>()));
        }

        using (var second = Join(autopilot: false))
        {
            second.Await("the troops were ashore", () => OnlinePlayer.World.Any<ReturnAfterLandingTag>());
            Assert.Equal(claimed, second.Ask(HeldPoint));
            Assert.Empty(second.Errors);
        }

        using var third = Join(autopilot: false);
        third.Await("the helicopters were there", () => OnlinePlayer.World.Any<HelicopterMovementData>());
        Assert.Equal(claimed, third.Ask(HeldPoint));
        third.Await("they were back on board", () => !OnlinePlayer.World.Any<HelicopterMovementData>());
        Assert.Empty(third.Errors);
    }

    [Fact]
    public void The_port_says_that_its_button_leads_back_until_that_battle_must_be_over()
    {
        using (BootedGame.Joining(_Servers.Address, _Folder))
            new KeptMatch().Keep("room", new MatchmakerMatchInfo());
        using var port = BootedGame.Joining(_Servers.Address, _Folder).WithoutWindows();
        Assert.Equal("Back to your last battle", port.Get<MainPanel>().PlayText.Value);
        port.AdvanceDate(TimeSpan.FromMinutes(22));
        Assert.Equal("Team battle 5 v 5", port.Get<MainPanel>().PlayText.Value);
    }

    static uint OwnShip => ShipOf(Get<PlayerIdsService>().LocalShortPlayerId);

    static uint[] Enemies
    {
        get
        {
            var players = Get<PlayerConfigs>().Players;
            byte own = players[Get<PlayerIdsService>().LocalShortPlayerId].Team;
            return [.. players.Where(player => player.Team != own).Select(player => player.Ships[0])];
        }
    }

    static uint ShipOf(byte player) => Get<PlayerConfigs>().Players[player].Ships[0];

    static Vector3 OwnPlace() =>
        OnlinePlayer.World.Get<TransformData>(OnlinePlayer.World.MainPawnOf(Get<PlayerIdsService>().LocalShortPlayerId)).Position;

    static Entity Controlled => OnlinePlayer.World.First<LocalPlayerControlTag>();

    static Vector3 PlaceOf(uint ship) => OnlinePlayer.World.Get<TransformData>(OnlinePlayer.World.Find<GameEntityId>(ship)).Position;

    /// <summary>Of the squadron's first.</summary>
    static uint IdOf<T>() where T : IEntityData =>
        OnlinePlayer.World.Each<T, GameEntityId>().ToList().Min(unit => OnlinePlayer.World.Get<GameEntityId>(unit).Id);

    static Vector3 PlaceOf<T>() where T : IEntityData => PlaceOf(IdOf<T>());

    static LandingPointData HeldPoint() => OnlinePlayer.World.GetEntitiesData<LandingPointData>().Find(point => point.SquadronId != 0);

    static string ShownDamage() => Get<AchievementPanelSettings>().TotalDamage.TotalDamageText.Value;

    static float SecondsFought() => Get<GameStateService>().GetTimeWithStartGameInProgress();

    static HealthService Ships => Get<HealthService>();

    static bool Lives(uint ship) => Ships.IsAlive(ship);

    static void Hit(uint by, uint ship, float amount) => Get<IMessageSender>().SendMessage(
        new DamageDataMessage { SourceId = by, VictimId = ship, DamageAmount = amount }, reliable: true);

    /// <summary>Whether the room has heard, as it does once a second, where the squadron's first is: no more of it outlasts the game.</summary>
    bool IsPlaceKnown<T>() where T : IEntityData
    {
        uint id = IdOf<T>();
        return _Servers.InRoom(room => room.Require<RoomPositions>().GetPosition(id)) is { } known
            && Vector3.Distance(known.Position, PlaceOf(id)) < Near / 4;
    }

    /// <summary>With a landing ship close to a zone, and an enemy and a friend far out.</summary>
    OnlinePlayer JoinAtBeach()
    {
        var fleet = new StagedFleet(
            OnlineArmsTests.Offshore("farrowmar", 0, 48), OnlineArmsTests.Offshore("velnar", 60, 200) with { Team = 1 },
            OnlineArmsTests.Offshore("perrenax", -60, 200));
        var player = Join(autopilot: false, fleet.BeforeTask);
        player.Do(() => Get<AIService>().BlockAttack = true);
        return player;
    }

    OnlinePlayer Join(bool autopilot = true, Action<Quill.Tasks.Task>? beforeTask = null)
    {
        var player = new OnlinePlayer(
            _Servers, new StartOptions(FirstContext.TeamBattle) { Map = Scenes.map_1_archipelago, Autopilot = autopilot }, _Party,
            beforeTask: beforeTask, dataPath: _Folder);
        player.AwaitBattle();
        return player;
    }
}
