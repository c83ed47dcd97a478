using Quill.Net;
using Quill.Online.Rooms;
using Quill.Protocol.Configs;
using Quill.Protocol.Messages;
using Quill.Tests;
using Vantor.Controls;
using Vantor.Entities;
using Zeph.Air;
using Zeph.Bots;
using Zeph.Contexts;
using Zeph.Core;
using Zeph.Hud.Achievements;
using Zeph.Lifecycle;
using Zeph.Net;
using Zeph.Net.Pawns;
using Zeph.Online.Backend;
using Zeph.Online.Matchmaking;
using Zeph.Rendering.Cameras;
using Zeph.Shell.Port;
using Zeph.Startup;
using Zeph.UI;
using static Zeph.Tests.Online.OnlinePlayer;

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
        (string Room, Vector3 Place, float Health) left;
        using (var first = Join())
        {
            var start = first.Ask(OwnPlace);
            first.Await("the ship got under way", () => Vector3.Distance(start, OwnPlace()) > Sailed);
            first.Do(() => Hit(by: OwnShip, Enemies[0], amount: 1e6f));
            first.Do(() => Hit(by: Enemies[1], OwnShip, Scratch));
            first.Await("the room agreed", () => !Lives(Enemies[0]) && Ships.GetHealth(OwnShip) <= Ships.GetMaxHealth(OwnShip) - Scratch);
            left = first.Ask(() => (Get<IGameServer>().CurrentRoomName, OwnPlace(), Ships.GetHealth(OwnShip)));
        }

        using var second = Join();
        Assert.NotEqual("0", second.Ask(ShownDamage));
        Assert.Equal(left.Room, second.Ask(() => Get<IGameServer>().CurrentRoomName));
        Assert.InRange(second.Ask(() => Vector3.Distance(left.Place, OwnPlace())), 0, Near);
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
        var fleet = new StagedFleet(
            OnlineArmsTests.Offshore("farrowmar", 0, 48), OnlineArmsTests.Offshore("velnar", 60, 200) with { Team = 1 });
        (Vector3 Helicopter, Vector3 Craft) left;
        using (var first = Join(autopilot: false, fleet.BeforeTask))
        {
            first.Do(() => Get<AIService>().BlockAttack = true);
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
            Thread.Sleep(2000);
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

    /// <summary>Of the squadron's first.</summary>
    static Vector3 PlaceOf<T>() where T : IEntityData
    {
        var unit = OnlinePlayer.World.Each<T, GameEntityId>().ToList().MinBy(unit => OnlinePlayer.World.Get<GameEntityId>(unit).Id);
        return OnlinePlayer.World.Get<TransformData>(unit).Position;
    }

    static string ShownDamage() => Get<AchievementPanelSettings>().TotalDamage.TotalDamageText.Value;

    static HealthService Ships => Get<HealthService>();

    static bool Lives(uint ship) => Ships.IsAlive(ship);

    static void Hit(uint by, uint ship, float amount) => Get<IMessageSender>().SendMessage(
        new DamageDataMessage { SourceId = by, VictimId = ship, DamageAmount = amount }, reliable: true);

    OnlinePlayer Join(bool autopilot = true, Action<Quill.Tasks.Task>? beforeTask = null)
    {
        var player = new OnlinePlayer(
            _Servers, new StartOptions(FirstContext.TeamBattle) { Map = Scenes.map_1_archipelago, Autopilot = autopilot }, _Party,
            beforeTask: beforeTask, dataPath: _Folder);
        player.AwaitBattle();
        return player;
    }
}
