using Quill.Net;
using Quill.Protocol.Configs;
using Quill.Protocol.Snapshots;
using Quill.Tests;
using Quill.UI.Windows;
using Vantor.Bodies;
using Vantor.Entities;
using Zeph.Bots;
using Zeph.CameraControl;
using Zeph.Core;
using Zeph.Core.Worlds;
using Zeph.Items;
using Zeph.Lifecycle;
using Zeph.Match;
using Zeph.Net;
using Zeph.Startup;
using Zeph.UI.Windows;
using static Zeph.Tests.Online.OnlinePlayer;

namespace Zeph.Tests.Online;

/// <summary>Two whole games, real servers and real sockets. They run in real time, so everything is tested in one battle.</summary>
public sealed class OnlineBattleTests : IDisposable
{
    const float Near = 2, Sailed = 3, SlowAhead = 0.5f;

    readonly TestServers _Servers = new("--gather", "3");
    readonly Barrier _Party = new(2), _Alone = new(1);
    readonly string _Folder = Directory.CreateTempSubdirectory("zeph-").FullName;
    readonly StartOptions _Start = new(FirstContext.TeamBattle) { Autopilot = true };
    readonly OnlinePlayer[] _Players;

    public OnlineBattleTests() => _Players =
    [
        new(_Servers.Address, _Start, _Party, dataPath: _Folder),
        new(_Servers.Address, _Start with { Ship = ShipRoster.Require("velnar").Id }, _Party),
    ];

    public void Dispose()
    {
        Array.ForEach(_Players, player => player.Dispose());
        _Servers.Dispose();
        _Party.Dispose();
        _Alone.Dispose();
        Directory.Delete(_Folder, recursive: true);
    }

    [Fact]
    public void Two_friends_share_a_battle_through_a_cut_line_and_get_the_same_result()
    {
        Array.ForEach(_Players, player => player.AwaitBattle());
        var host = _Players.Single(player => player.Ask(ShipsRunHere) == 9);
        var guest = _Players.Single(player => player.Ask(ShipsRunHere) == 1);
        Assert.Equal(host.Ask(Roster), guest.Ask(Roster));
        Assert.Single(_Players.SelectMany(player => player.Ask(SkillOfBots)).Distinct());
        AwaitSeenSailing(host, guest, host.Player);
        AwaitSeenSailing(guest, host, guest.Player);

        host.Line.Loss = 1;
        host.Await("the window opened", ShowsWarning);
        guest.Await("all ships came to the guest", () => ShipsRunHere() == 10);
        AwaitSailing(guest, host.Player);

        host.Line.Loss = 0;
        host.Await("the window closed", () => !ShowsWarning());
        host.Await("the bots were given up", () => ShipsRunHere() == 1);
        guest.Await("the ship was handed back", () => ShipsRunHere() == 9);
        AwaitSeenSailing(host, guest, host.Player);

        byte winner = guest.Ask(RoomDamage.SinkEnemies);
        foreach (var player in _Players)
        {
            player.Await("the battle ended", () => player.State is GameState.Finished);
            Assert.Equal(winner, player.Ask(() => Get<GameStateService>().WinnerTeam));
        }

        guest.Line.Loss = 1;
        guest.Await("the line was lost again", () => Get<PhotonVantorClient>().ReconnectInProgress);
        Assert.False(guest.Ask(() => Get<ReconnectCallbacksService>().ConnectionProblemWindowOpened));
        Assert.All(_Players, player => Assert.Empty(player.Errors));
    }

    [Fact]
    public void A_player_who_closes_the_game_comes_back_to_the_ship_that_a_friends_game_has_sailed_on()
    {
        Array.ForEach(_Players, player => player.AwaitBattle());
        byte leaver = _Players[0].Player;
        var friend = _Players[1];
        _Players[0].Dispose();
        friend.Await("all ships came to the friend", () => ShipsRunHere() == 10);
        AwaitSailing(friend, leaver);

        float speedWhenSeen = 0;
        var back = new OnlinePlayer(_Servers.Address, _Start, _Alone, beforeTask: Observe, dataPath: _Folder);
        _Players[0] = back;
        back.AwaitBattle();
        Assert.True(speedWhenSeen > SlowAhead, $"The ship had lost its way, but for {speedWhenSeen} m/s.");
        friend.Await("the ship was handed back", () => ShipsRunHere() == 9);
        AwaitSeenSailing(back, friend, leaver);
        AwaitSeenSailing(friend, back, friend.Player);
        Assert.All(_Players, player => Assert.Empty(player.Errors));

        new BackendCaller(_Servers.Address) { DeviceId = back.Ask(() => App.Current.Device.Id) }.LogIn();
        friend.Await("a game whose account was opened elsewhere gave up its ship", () => ShipsRunHere() == 10);

        void Observe(Quill.Tasks.Task task)
        {
            // Without pictures, the battle can load between two messages about the ship.
            if (task is WaitForEntityDatabaseTask)
                AwaitSailing(friend, leaver);
            else if (task is WarmUpPicturesTask)
                speedWhenSeen = OnlinePlayer.World.Get<BodyVelocity>(OnlinePlayer.World.MainPawnOf(leaver)).Linear.Length();
        }
    }

    static int ShipsRunHere() => OnlinePlayer.World.Count(Query.All<MainPawnTag, LocalTag>());

    static bool ShowsWarning() => Get<IWindowsService>().IsWindowActive(typeof(ForceWarningWindow));

    static float[] SkillOfBots() => Array.ConvertAll<byte, float>([0, 1], Get<AIOverMindService>().GetAggression);

    static string Roster() => string.Join(' ', Get<ShipConfigs>().Ships.Select(ship => ship.ShipItemId));

    static Vector3 PlaceOf(byte player) => OnlinePlayer.World.Get<TransformData>(OnlinePlayer.World.MainPawnOf(player)).Position;

    static void AwaitSailing(OnlinePlayer game, byte player)
    {
        var start = game.Ask(() => PlaceOf(player));
        game.Await("the ship got under way", () => Vector3.Distance(start, PlaceOf(player)) > Sailed);
    }

    static void AwaitSeenSailing(OnlinePlayer owner, OnlinePlayer watcher, byte player)
    {
        AwaitSailing(owner, player);
        watcher.Await("the ship was seen where it is", () => Vector3.Distance(PlaceOf(player), owner.Ask(() => PlaceOf(player))) < Near);
    }
}
