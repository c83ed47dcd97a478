/*
 * Follows the road from the port through search, countdown and battle to the result and back,
 * mostly by running a whole game and waiting for signals or states. Some tests begin in a battle,
 * others press the battle button and watch the screens on the way. Two rebuild the match
 * description from altered matchmaking data, and the last two cover the command line. Limits on
 * the waits are part of what is tested, since a step that comes too late fails as well.
 */
using System.Diagnostics;
using Quill.Protocol.Configs;
using Quill.Protocol.Snapshots;
using TamberLib.Progress.Players;
using Vantor.Controls;
using Vantor.Drawing.Effects;
using Vantor.Drawing.Outdoors;
using Vantor.Interface;
using VantorDI;
using Zeph.Contexts;
using Zeph.Contexts.Transitions;
using Zeph.Core;
using Zeph.Hud;
using Zeph.Lifecycle;
using Zeph.Match;
using Zeph.Matchmaking;
using Zeph.Net;
using Zeph.Net.Pawns;
using Zeph.Online.Backend;
using Zeph.Online.Matchmaking;
using Zeph.Presentation.Ships;
using Zeph.Shell.Port;
using Zeph.Signals;
using Zeph.Startup;
using Zeph.UI;

namespace Zeph.Tests.Battle;

public sealed class BattleRoadTests
{
    [Fact]
    public void A_team_battle_has_ten_ships_and_ends_when_a_team_is_sunk()
    {
        using var battle = TestBattle.TeamBattle();
        var players = battle.Get<PlayerConfigs>().Players;
        byte ownTeam = players[battle.OwnPlayer].Team;
        Assert.Equal(10, battle.World.Count<MainPawnTag>());
        Assert.Equal(10, players.DistinctBy(player => player.Nickname).Count());
        Assert.Equal(10, battle.App.Stage.FindAll<PennantView>().DistinctBy(view => view.Model.Pennant).Count());
        Assert.Equal(5, players.Count(player => player.Team == ownTeam));
        Assert.True(battle.World.Has<LocalPlayerControlTag>(battle.OwnShip));

        // Index pairs each player with the position in the list, which is the number that Hurt
        // takes.
        foreach (var (index, _) in players.Index().Where(player => player.Item.Team != ownTeam))
            battle.Hurt(index);
        battle.RunUntil(() => battle.State == GameState.Finished, limitSeconds: 3);
        Assert.Equal(ownTeam, battle.Get<GameStateService>().WinnerTeam);
        battle.ReturnToPort();
        Assert.Empty(battle.Log.Warnings);
    }

    [Fact]
    public void No_smoke_of_a_battle_hangs_over_the_port()
    {
        using var battle = new TestBattle(
            new StartOptions(FirstContext.TeamBattle), new AppOptions { HasScenery = true },
            new PlacedShip("tarrick", 0, -260), new PlacedShip("tarrick", 60, -220, Team: 1));
        battle.Hurt(1);
        battle.RunUntil(IsSmoking);
        battle.ReturnToPort();
        Assert.False(IsSmoking());

        // More than 30 particles are asked for, so a few stray ones do not count as smoke. The
        // same test is used before and after the return, which shows that there was smoke to clear
        // away.
        bool IsSmoking() => battle.App.Stage.FindAll<ParticleSystem>().Exists(system => system is { Object.Name: "Smoke", Count: > 30 });
    }

    [Fact]
    public void A_match_with_an_eleventh_player_is_refused_since_nobody_could_see_that_one()
    {
        using var battle = TestBattle.TeamBattle();
        var players = battle.Get<MatchmakerMatchInfo>().Players;
        // The last player is entered a second time in the live match's own list, which makes
        // eleven. The description below is created and injected by hand, so that it is worked out
        // from the changed list.
        players.Add(players[^1]);
        var description = new ClientConfigsServiceImplementation();
        battle.Get<Container>().Inject(description);

        var refusal = Assert.Throws<PlainException>(() => description.Configs);
        Assert.Equal("A battle takes 10 players, not 11.", refusal.Message);
    }

    [Fact]
    public void No_bot_has_the_name_of_the_player()
    {
        using var battle = TestBattle.TeamBattle();
        var players = battle.Get<MatchmakerMatchInfo>().Players;
        // The only entry that is not a bot is the player's own. It is replaced by one with the
        // same id and ships, and a name that differs from the bot's only in case.
        int own = players.FindIndex(player => !player.IsBot);
        players[own] = new MatchPlayerData { Id = players[own].Id, Nickname = "RIPTIDE", Ships = players[own].Ships };
        var description = new ClientConfigsServiceImplementation();
        // The child container offers a single bot name and leaves everything else to its parent.
        // With no other name to choose from, a clash would be certain if the player's name were
        // not taken into account.
        new Container { ParentContainer = battle.Get<Container>() }
            .RegisterInstance(new List<BotNicknameDef> { new() { Nickname = "Riptide" } }).Inject(description);

        var named = description.Configs.OfType<PlayerConfigs>().Single().Players;
        Assert.Single(named, player => player.Nickname.Equals("Riptide", StringComparison.OrdinalIgnoreCase));
    }

    [Fact]
    public void From_the_battle_button_the_places_fill_up_and_the_countdown_shows_within_five_seconds()
    {
        using var game = new BootedGame();
        var progress = game.Collect<MatchSearchProgressSignal>();
        var states = game.Collect<StateChangedSignal>();
        double pressed = game.App.Clock.RealTime;
        game.Get<MainPanel>().PlayButton.Click();

        // Stopping at the fourth signal catches the search halfway, when the screen has to read "4
        // / 10".
        game.RunUntil(() => progress.Count == 4);
        var screen = game.App.Stage.Find<MatchmakingScreen>()!;
        Assert.Equal("4 / 10", screen.Found.Value);
        Assert.Equal("Searching for players", game.App.Stage.Find<MatchmakerStatusController>()!.StatusText.Value);
        game.RunUntil(() => screen.Allies.Places[0].Name.Value == game.Get<AccountInfoService>().Nickname, limitSeconds: 2);
        Assert.Contains("Tarrick", screen.Allies.Places[0].Ship.Value);

        // The search is over once a state change has come and no cover is left to see. All is also
        // true when there is no cover at all, so the state change has to be asked for too.
        game.RunUntil(() => states.Count > 0 && game.App.Stage.FindAll<CoverScreen>().All(cover => cover.Fraction == 0));
        Assert.Equal(GameState.Preparation, states.Single().NewState);
        // One signal for each place, from 1 to 10, with none left out, repeated or out of order.
        Assert.Equal(Enumerable.Range(1, 10), progress.Select(step => step.PlayersInRoom));

        // This clock counts only the waits; the rest of the five seconds is left for the work of loading.
        Assert.InRange(game.App.Clock.RealTime - pressed, 0, 4.2);
    }

    [Fact]
    public void Who_fights_can_be_read_until_the_battle_is_ready_and_for_at_least_two_and_a_half_seconds()
    {
        // Steady runs do not wait for a reader.
        using var game = new BootedGame(options: new AppOptions { FrameSeconds = null }).CloseWindows();
        game.Get<MainPanel>().PlayButton.Click();
        // The pattern is also false while there is no screen yet, so this waits for the screen and
        // for the first name on it. Only then is there something to read, and the stopwatch
        // starts.
        game.RunUntil(() => game.App.Stage.Find<MatchmakingScreen>()?.Allies.Places[0].Name.Value is { Length: > 0 });
        var shown = Stopwatch.StartNew();
        var page = game.App.Stage.Find<MatchmakingScreen>()!;
        var cover = game.Get<WhiteFadeScreen>();

        // Two waits are needed: the cover first has to close completely, and only from then on
        // does its leaving mark the end of the reading time.
        game.RunUntil(() => cover.Fraction == 1);
        game.RunUntil(() => cover.IsLeaving || !page.IsAlive());
        // The tenth of a second below two and a half allows for the name being noticed somewhat
        // after it appeared.
        Assert.InRange(shown.Elapsed.TotalSeconds, 2.4, double.PositiveInfinity);
        // The page must lie above the cover, or nobody could read it while the cover is closed.
        Assert.True(page.IsAlive() && page.Object.Get<Canvas>()!.Order > ScreenOrder.Cover);
        Assert.Equal(GameState.Preparation, game.Get<GameStateService>().CurrentGameState);

        game.Settle();
        Assert.False(page.IsAlive());
    }

    [Fact]
    public void An_order_to_the_engine_in_the_last_second_of_the_countdown_counts_from_the_first_of_the_battle()
    {
        using var game = new BootedGame(new StartOptions(FirstContext.TeamBattle));
        string Countdown() => game.App.Stage.Find<TimerStartMatch>()!.TimeText.Value;
        game.RunUntil(() => Countdown() == "00:01");
        // Both taps follow each other without a wait, so that they still fall into the last second
        // of the countdown.
        foreach (int _ in (int[])[1, 2])
            game.Tap(Key.W, thenWait: 0);

        game.RunUntil(() => Countdown() != "00:01");
        Assert.Equal(GameState.InProgress, game.Get<GameStateService>().CurrentGameState);
        // Two frames after the start the order must already have reached the ship's movement as
        // full ahead, which is 1.
        game.App.Step(2);
        Assert.Equal(1, game.World.Get<MoveData>(game.World.First<LocalPlayerControlTag>()).Value.Y);
    }

    [Theory, InlineData(true), InlineData(false)]
    public void A_key_that_is_held_since_the_search_or_the_countdown_orders_full_ahead(bool sinceSearch)
    {
        using var game = new BootedGame().CloseWindows();
        var states = game.Collect<StateChangedSignal>();
        game.Get<MainPanel>().PlayButton.Click();
        // Waits for the moment to press: either the search screen is there, or exactly one state
        // change has come and it was to the countdown. The key is then never released.
        game.RunUntil(() => sinceSearch ? game.App.Stage.Find<MatchmakingScreen>() is not null : states is [{ NewState: GameState.Preparation }]);
        game.App.Input[Key.W].Press();
        // The second state change ends the countdown, so the gear is read when the ship can first
        // obey.
        game.RunUntil(() => states.Count > 1);
        Assert.Equal(2, game.World.EngineOf(game.World.First<LocalPlayerControlTag>()).SelectedGear);
    }

    [Theory]
    [InlineData(7)]
    [InlineData(40 * 24 * 3600)]
    public void A_pause_of_the_whole_process_is_one_long_frame_to_the_match(double seconds)
    {
        using var battle = TestBattle.TeamBattle();
        var time = battle.Get<TimeSynchronizationService>();
        int before = time.CurrentRoomTimestamp;

        // The clock leaps without any frame in between. Forty days are 3,456,000,000 milliseconds,
        // more than the int of the room's timestamp can hold, while seven seconds fit easily.
        battle.App.Clock.Advance(seconds);
        battle.Wait(2);
        // Two seconds of play may add 2000 to 2400 to the timestamp, so of the whole pause at most
        // 400 may show.
        Assert.InRange(time.CurrentRoomTimestamp - before, 2000, 2400);
        Assert.Equal(GameState.InProgress, battle.State);

        // Damage from a bot counts only while the room considers this client its owner.
        battle.Hurt(battle.OwnPlayer);
        battle.Wait(0.5);
        Assert.Equal(0, battle.HealthOf(battle.OwnPlayer));

        battle.ReturnToPort();
        // In port there is no match to shield from the pause, and real time has to show it in
        // full.
        double inPort = battle.App.Clock.RealTime;
        battle.App.Clock.Advance(seconds);
        Assert.Equal(seconds, battle.App.Clock.RealTime - inPort, 0.001);
    }

    [Fact]
    public void A_sunk_player_watches_the_end_and_goes_on_to_the_next_battle()
    {
        // Player 0 is the own ship, 1 an ally and 2 the enemy. The ally keeps the battle going
        // after the own ship has sunk, which is what gives the player something to watch.
        using var battle = TestBattle.TeamBattle(new("tarrick", 0, -260), new("velnar", 40, -260), new("velnar", 0, 260, Team: 1));
        battle.Hurt(0);
        battle.RunUntil(battle.Get<UIPanelService>().IsCurrentState<ObserverUIState>, limitSeconds: 8);
        Assert.False(battle.Get<LocalPlayerControlProvider>().TryGetLocalControlEntity(out _));

        // With the ally gone nobody of team 0 is left, and team 1 wins.
        battle.Hurt(1);
        battle.RunUntil(() => battle.State == GameState.Finished, limitSeconds: 3);
        Assert.Equal(1, battle.Get<GameStateService>().WinnerTeam);

        // The next battle is started straight from the finished one, without the port in between,
        // so whatever the old one left behind would show here.
        battle.Get<GameStartService>()
            .StartGame(GameStartParameters.AnyTeam, battle.Scene, forceScene: false, botOnly: false, default);
        battle.Settle();
        battle.RunUntil(() => battle.State == GameState.InProgress, limitSeconds: 6);
        Assert.True(battle.Get<LocalPlayerControlProvider>().TryGetLocalControlEntity(out var ship));
        // Control must be back, and over the new battle's own ship.
        Assert.Equal(battle.OwnShip, ship);
    }

    [Theory]
    [InlineData("--battle undrelle --map nordic --weather storm", "map_3_nordic", "undrelle")]
    [InlineData("--battle --map map_2_coastal --autopilot", "map_2_coastal", "tarrick")]
    public void The_command_line_chooses_ship_and_map(string line, string map, string ship)
    {
        // Covers short names and defaults: "nordic" finds map_3_nordic, and --battle without a
        // ship gives the tarrick.
        using var battle = new TestBattle(StartOptions.From(new CommandLine(line.Split(' '))));
        Assert.Equal(map, battle.Scene);
        Assert.EndsWith(ship, battle.World.Get<ItemIdData>(battle.OwnShip).ItemId);
        Assert.Equal(line.Contains("--autopilot"), battle.Get<GameStartParameters>().Autopilot);
        // The comparison runs both ways: with "storm" in the line the sea must have that mood, and
        // without it some other.
        Assert.Equal(line.Contains("storm"), Seascape.Current!.Mood == Mood.Load("storm"));
    }

    /// <summary>
    /// The refusal comes from reading the line, before any battle is started. The message has to
    /// offer something that would have worked, as "halloween" for the unknown weather "hail", or
    /// name the option that is lacking.
    /// </summary>
    [Theory]
    [InlineData("--battle --weather hail", "halloween")]
    [InlineData("--battle --map atlantis", "map_1_archipelago")]
    [InlineData("--battle nautilus", "Tarrick")]
    [InlineData("--autopilot", "need --battle")]
    [InlineData("--context test-drive --weather dusk", "needs --battle or --test-sail")]
    public void A_wrong_wish_is_refused_with_what_there_is(string line, string hint) =>
        Assert.Contains(hint, Assert.Throws<PlainException>(() => StartOptions.From(new CommandLine(line.Split(' ')))).Message);
}
