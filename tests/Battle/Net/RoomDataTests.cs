/*
 * Tests what is remembered of a battle so that a player can return to it. Enter builds a container
 * for one battle, loads RoomDataService and fires SetRoomDataSignal, upon which the match is kept
 * in the App's preferences; KeptMatch reads it back for one server, or for battles inside the game
 * when its server is null. The constructor has already entered "room" on the server, so each test
 * starts with a battle that can be returned to.
 */
using Quill.Net;
using Quill.Protocol;
using Quill.Signals;
using VantorDI;
using Zeph.Contexts;
using Zeph.Hosting;
using Zeph.Net;
using Zeph.Online;
using Zeph.Online.Matchmaking;
using Zeph.Signals;

namespace Zeph.Tests.Net;

public sealed class RoomDataTests : IDisposable
{
    static readonly ServerAddress _Harbour = new("harbour.example"), _Elsewhere = new("elsewhere.example");

    readonly App _App = new();
    readonly SignalBus _Battle;
    /// <summary>
    /// Both are made before the constructor enters the battle and still see it, so they read the
    /// preferences when asked, not when made.
    /// </summary>
    readonly KeptMatch _Kept = new(_Harbour), _Inside = new(server: null);

    public RoomDataTests() => _Battle = Enter("room", OnServer());

    public void Dispose() => _App.Dispose();

    [Fact]
    public void A_battle_can_be_returned_to_on_its_own_server_until_it_has_ended()
    {
        Assert.Equal(("room", 7), (_Kept.RoomName, _Kept.Match?.Rank));
        // Matches are kept per server, so another server knows nothing of this one.
        Assert.Null(new KeptMatch(_Elsewhere).RoomName);
        _Battle.FireSignal(new FinishBattleSignal());
        Assert.Null(_Kept.RoomName);
    }

    [Fact]
    public void The_way_back_survives_an_accidental_exit_but_not_a_battle_that_is_given_up_or_gone()
    {
        Action<SignalBus>[] ends =
        [
            bus => bus.FireSignal(new PlayerLeaveSignal()), bus => bus.FireSignal(new ClearRoomDataSignal()),
            bus => bus.FireSignal(new GameEndSignal()),
        ];
        Assert.All(ends, end =>
        {
            var cutOff = OnServer();
            Enter("room", cutOff);
            // Unloading without any closing signal is the accidental exit: the room must still be
            // known afterwards.
            cutOff.Require<RoomDataService>().Unload();
            Assert.Equal("room", _Kept.RoomName);
            // The battle is entered anew, because the service that was unloaded no longer listens
            // to signals.
            end(Enter("room", OnServer()));
            Assert.Null(_Kept.RoomName);
        });
    }

    [Fact]
    public void A_battle_inside_the_game_is_remembered_until_it_has_ended_but_not_returned_to()
    {
        var battle = Enter("room inside the game", new Container());
        // Such a battle counts as cut off but offers no room name, and the one on the server stays
        // untouched beside it.
        Assert.Equal((true, null, "room"), (_Inside.WasCutOff, _Inside.RoomName, _Kept.RoomName));
        battle.FireSignal(new FinishBattleSignal());
        Assert.Equal((false, "room"), (_Inside.WasCutOff, _Kept.RoomName));
    }

    [Theory]
    [InlineData(GameMode.TestDriveMode)]
    [InlineData(GameMode.TutorialGameMode)]
    public void A_test_drive_or_lesson_is_not_remembered_and_leaves_the_battle_before_it_alone(byte mode)
    {
        var testDrive = Enter("room inside the game", new Container(), mode);
        Assert.Equal((false, "room"), (_Inside.WasCutOff, _Kept.RoomName));
        // Its end must not clear anything either, or a test drive would cost the player the way
        // back to the real battle.
        testDrive.FireSignal(new FinishBattleSignal());
        Assert.Equal("room", _Kept.RoomName);
    }

    [Theory]
    [InlineData("{ not json")]
    [InlineData("[]")]
    [InlineData("""{ "Players": null }""")]
    public void An_unreadable_match_leads_into_a_new_battle(string kept)
    {
        // Overwrites what the constructor has stored, under the key that carries the server's
        // name. Each of these texts must read as no match at all, without an exception.
        App.Current.Preferences.SetString($"CurrentMatch@{_Harbour}", kept);
        Assert.Null(_Kept.RoomName);
    }

    [Fact]
    public void A_lesson_that_an_earlier_version_has_kept_is_not_a_lost_battle()
    {
        // These keys carry no server's name.
        _App.Preferences.SetString("CurrentRoomName", "Tutorial_game");
        _App.Preferences.SetString("CurrentMatch", "{}");
        Assert.False(_Inside.WasCutOff);
    }

    /// <summary>
    /// The client in the container is what sets a battle on the server apart from one inside the
    /// game, which gets an empty container.
    /// </summary>
    static Container OnServer() => new Container().RegisterInstance(new PhotonVantorClient());

    static SignalBus Enter(string room, Container battle, byte mode = GameMode.TestGameMode)
    {
        var bus = new SignalBus();
        // The service is loaded last, since it needs the others, and the signal is fired after
        // that, as a bus does not repeat it for a later listener.
        battle
            .RegisterInstance(bus)
            .RegisterInstance(new OnlineSession(_Harbour))
            .RegisterInstance(new GameStartParameters { GameModeIndex = mode })
            .RegisterInstance(new MatchmakerMatchInfo { RoomName = room, Rank = 7 })
            .RegisterAndLoadNewService<RoomDataService>();
        bus.FireSignal(new SetRoomDataSignal(room));
        return bus;
    }
}
