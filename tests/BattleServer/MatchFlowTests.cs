using Quill.Referee.Pawns;
using Quill.Referee.Players;
using Quill.Room.Configuration;

namespace Quill.Tests;

public class MatchFlowTests
{
    [Fact]
    public void The_match_waits_for_every_human_and_starts_when_it_said_it_would()
    {
        using var match = new TestMatch(new SampleBattle(players: 4, humans: 2));
        match.Run(1000);
        match.Send(0, new PlayerLoaded { PlayerId = UserId(1) }, new PlayerLoaded { PlayerId = "nobody" });
        Assert.Equal(GameState.WaitingForPlayers, match.State);
        Assert.Equal([true, false, false, false], match.Rows<PlayerLoadingStatusSnapshot>().Select(row => row.Loaded));

        match.Enter(1);
        match.Run(100);
        int start = match[1].State!.GameStateSnapshot!.GameStartTimestamp!.Value;
        match.Run(start - match.Now - 10);
        Assert.Equal(GameState.Preparation, match.State);
        match.Run(20);
        Assert.Equal(GameState.InProgress, match.State);

        // The match stays decided even when the time for loading would have run out.
        match.Kill(Ship(1), Ship(3));
        match.Run(27_000);
        Assert.Equal(GameState.Finished, match.State);
    }

    [Fact]
    public void Loading_times_out_and_a_player_who_loads_after_the_end_finds_the_match_finished()
    {
        using var match = new TestMatch(new SampleBattle(players: 2, humans: 2));
        List<string>? missing = null;
        match.Get<PlayersConnectionService>().OnPlayersLoadingEnd += players => missing ??= players;
        match.Run(35_100);
        Assert.Equal([UserId(1)], missing!);

        match.Kill(Ship(1));
        match.Run(1100);
        Assert.Equal(GameState.Finished, match.State);
        match.Enter(1);
        match.Run(5200);
        Assert.Equal(GameState.Finished, match.State);
        Assert.Equal(GameState.Finished, match[1].State!.GameStateSnapshot!.GameState);
    }

    [Theory]
    [InlineData(new int[0], 2, EndReason.TimeEnd, 255)]
    [InlineData(new[] { 1, 2 }, 900, EndReason.None, 255)]
    [InlineData(new[] { 1, 3 }, 900, EndReason.TeamDead, 0)]
    [InlineData(new[] { 0, 2 }, 0, EndReason.TeamDead, 1)]
    [InlineData(new[] { 0, 1, 2, 3 }, 900, EndReason.TeamDead, 255)]
    public void The_rules_name_reason_and_winner(int[] sunk, float gameTime, EndReason reason, byte winner)
    {
        var battle = new SampleBattle(players: 4, humans: 2);
        battle.Time.GameTime = gameTime;
        using var match = TestMatch.Started(battle);
        match.Kill([.. sunk.Select(Ship)]);
        match.Run(2600);

        var state = match[1].State!;
        Assert.Equal(new GameEndSnapshot { EndReason = reason, WinnerTeam = winner }, state.GameEndSnapshot);
        Assert.Equal(reason != EndReason.None, state.GameStateSnapshot!.GameState == GameState.Finished);
        Assert.All(state.PlayerGameStateSnapshots!, row =>
        {
            Assert.Equal(sunk.Contains(row.ShortPlayerId!.Value), row.Lose);
            Assert.Equal(reason == EndReason.None && row.Lose == false, row.CanPlay);
        });
    }

    [Fact]
    public void A_player_afloat_at_the_end_has_not_lost_their_ship_when_a_late_shell_sinks_her()
    {
        using var match = TestMatch.Started(new SampleBattle(players: 4, humans: 2));
        match.Kill(Ship(1), Ship(3));
        match.Run(2600);
        match.Kill(Ship(0));
        match.Run(1100);
        Assert.Equal([false, true, false, true], match.Rows<PlayerGameStateSnapshot>()[..4].Select(row => row.Lose!.Value));
    }

    [Fact]
    public void A_player_plays_on_with_aircraft_and_is_restored_by_a_respawn()
    {
        using var match = TestMatch.Started(settings: new OfflineServerConfigsProvider());
        (bool?, bool?) LoseAndCanPlay() =>
            (match.Rows<PlayerGameStateSnapshot>()[1].Lose, match.Rows<PlayerGameStateSnapshot>()[1].CanPlay);
        match.Send(1, new SpawnSquadronMessage { AuthorId = 1, SquadronToSpawn = AirSquadron(1) }, TestMatch.Shot(Torpedoes(1) + 1));
        match.Kill(Ship(1), Member(AirSquadron(1), 1));
        Assert.Equal((true, true), LoseAndCanPlay());
        match.Kill(Member(AirSquadron(1), 2));
        Assert.Equal((true, false), LoseAndCanPlay());

        match.Send(1, new RespawnMessage { ShortPlayerId = 1 });
        Assert.Equal((false, true), LoseAndCanPlay());
        Assert.Equal((ShipHealth, 3, 4), (match.Health(Ship(1)), match.Ammunition(Torpedoes(1)), match.Ammunition(AirSquadron(1))));

        match.Kill(Ship(3));
        match.Send(1, match.Hit(Gun(1) + 1, Ship(2), 100), new RespawnAllBotsMessage());
        match.Kill(Ship(1));
        match.Run(2500);
        Assert.Equal((ShipHealth, 900, GameState.InProgress), (match.Health(Ship(3)), match.Health(Ship(2)), match.State));
    }

    [Fact]
    public void The_tutorial_is_run_by_its_steps()
    {
        using var match = TestMatch.Started(new SampleBattle(players: 4, humans: 1, GameMode.TutorialGameMode));
        Assert.Equal((GameState.Preparation, 0), (match.State, match.Part<GameStateSnapshot>().GameStartTimestamp));
        Assert.Equal([Ship(0), Ship(1)], match.Rows<SpawnShipStatusSnapshot>().Select(row => row.GameId));

        match.Send(0, new StartGameMessage(), new TutorialSpawnShipMessage { PlayerId = UserId(3) }, new TutorialSpawnShipMessage());
        match.Send(0, new TutorialKillShipMessage { TargetGameId = Ship(1) }, new TutorialKillShipMessage { TargetGameId = Ship(3) });
        match.Leave(match[0]);
        match.Run(3000);
        Assert.Equal(new() { GameId = Ship(3), SpawnGroup = 1, SpawnPoint = 1 }, match.Rows<SpawnShipStatusSnapshot>()[^1]);
        Assert.Equal((0, GameState.InProgress), (match.Health(Ship(3)), match.State));
        Assert.Equal([0, 0, 0], BotOwners(match));
    }

    [Theory]
    [InlineData(GameMode.TestGameMode, 6, "0 1 2")]
    [InlineData(GameMode.TestGameMode, 5, "0 0 1")]
    [InlineData(GameMode.TestDriveMode, 5, "0 1 2")]
    public void Every_ship_gets_a_spawn_point(byte mode, int players, string pointsOfTeam0)
    {
        using var match = TestMatch.Started(new SampleBattle(players, humans: 2, mode));
        var rows = match.Rows<SpawnShipStatusSnapshot>();
        Assert.Equal(Enumerable.Range(0, players).Select(Ship), rows.Select(row => row.GameId!.Value));
        Assert.Equal(pointsOfTeam0, string.Join(' ', rows.Where(row => row.SpawnGroup == 0).Select(row => row.SpawnPoint).Order()));
    }

    [Fact]
    public void Bots_and_the_leavers_ship_go_to_the_first_other_human_and_leave_their_last_positions()
    {
        using var match = TestMatch.Started();
        match.Send(0, new UpdatePositionMessage { GameId = Ship(2), Speed = 7 }, new UpdatePositionMessage { GameId = Gun(0) });
        Assert.Equal([0, 0], BotOwners(match));
        Assert.Empty(match.Rows<ShipPositionSnapshot>());

        match.Leave(match[0]);
        Assert.Equal([1, 1, 1], BotOwners(match));
        Assert.Equal([(Ship(2), 7)], match.Rows<ShipPositionSnapshot>().Select(row => (row.GameId!.Value, (int)row.Speed!)));

        uint launchedLater = Member(AirSquadron(0), 1);
        match.Send(1, new UpdatePositionMessage { GameId = launchedLater }, new UpdatePositionMessage { GameId = Ship(1) });
        Assert.Equal([Ship(2), launchedLater], match.Rows<ShipPositionSnapshot>().Select(row => row.GameId!.Value));
        match.Leave(match[1]);
        Assert.Equal([0, 0, 0, 0], BotOwners(match));
    }

    [Fact]
    public void Bots_skip_a_human_who_is_away_and_go_to_the_first_who_returns()
    {
        using var match = TestMatch.Started(new SampleBattle(players: 4, humans: 3));
        var bots = match.Get<Referee.Players.AIService>();
        var first = match[0];
        match.Leave(match[1]);
        match.Leave(first);
        Assert.Equal<byte>([0, 1, 3], bots.GetControlledBots(2).Order());

        match.Join(first);
        Assert.Equal<byte>([1, 3], bots.GetControlledBots(2).Order());
        match.Leave(first);
        match.Leave(match[2]);
        match.Join(1);
        Assert.Equal<byte>([0, 1, 2, 3], bots.GetControlledBots(1).Order());
    }

    [Fact]
    public void Bots_go_to_the_player_with_the_fastest_line_who_can_take_over_at_once()
    {
        using var match = TestMatch.Started(new SampleBattle(players: 6, humans: 5));
        match.Connections[1] = new(RoundTripMs: 300, SilenceMs: 0);
        match.Connections[2] = new(RoundTripMs: 1, SilenceMs: 1500);
        match.Connections[3] = new(RoundTripMs: 2, SilenceMs: 0);
        match.Get<PlayersConnectionService>().Reset(UserId(4));
        match.Leave(match[0]);
        Assert.Equal([3, 3], BotOwners(match));
    }

    [Fact]
    public void Bots_whose_owner_falls_silent_go_to_a_good_line_but_not_often_and_without_the_owners_ship()
    {
        using var match = TestMatch.Started(new SampleBattle(players: 4, humans: 3));
        var bots = match.Get<Referee.Players.AIService>();
        var owner = match[0];

        // Once the owner has been away, their own ship is on the list of bots too.
        match.Leave(match[1]);
        match.Leave(match[2]);
        match.Leave(owner);
        match.Join(owner);
        match.Join(match[1]);
        match.Join(match[2]);
        Assert.Equal<byte>([0, 3], bots.GetControlledBots(0).Order());

        ConnectionQuality good = new(RoundTripMs: 2, SilenceMs: 0), slow = new(RoundTripMs: 300, SilenceMs: 0);
        var silent = good with { SilenceMs = 1100 };
        match.Connections[0] = good with { SilenceMs = 900 };
        match.Connections[1] = slow;
        match.Run(500);
        Assert.Equal(0, bots.GetBotOwner(3));
        match.Connections[0] = silent;
        match.Run(500);
        Assert.Equal((0, 2), (bots.GetBotOwner(0), bots.GetBotOwner(3)));

        match.Connections[0] = good;
        match.Connections[2] = silent;
        match.Run(20_000);
        Assert.Equal(2, bots.GetBotOwner(3));
        match.Connections[0] = slow;
        match.Run(12_000);
        Assert.Equal(2, bots.GetBotOwner(3));
        match.Connections[0] = good;
        match.Run(500);
        Assert.Equal(0, bots.GetBotOwner(3));
    }

    [Fact]
    public void A_player_who_returns_after_a_restart_takes_over_the_ship_once_the_game_has_loaded()
    {
        using var match = TestMatch.Started();
        var bots = match.Get<Referee.Players.AIService>();
        var connections = match.Get<PlayersConnectionService>();
        match.Leave(match[1]);
        connections.Reset(UserId(1));
        match.Join(1);
        Assert.Equal((0, 1), (bots.GetBotOwner(1), connections.ConnectedPlayersIds.Count));

        match.Run(1100);
        Assert.Equal((1, 2), (bots.GetBotOwner(1), connections.ConnectedPlayersIds.Count));
        Assert.Equal(GameState.InProgress, match.State);

        // Messages that the stand-in sent before it was told are ignored without a warning.
        match.Send(0, new UpdatePositionMessage { GameId = Ship(1), Speed = 7 });
        Assert.Empty(match.Log.Lines);
        Assert.NotEqual(7, (int?)match.Get<PositionService>().GetPosition(Ship(1))?.Speed);
    }

    [Fact]
    public void Bots_do_not_wait_for_a_restarted_game_while_another_player_is_back()
    {
        using var match = TestMatch.Started();
        var friend = match[1];
        match.Leave(match[0]);
        match.Leave(friend);
        match.Get<PlayersConnectionService>().Reset(UserId(0));
        var restarted = match.Join(0);
        restarted.Stalled = true;
        Assert.Equal([0, 0, 0, 0], BotOwners(match));
        match.Join(friend);
        Assert.Equal([1, 1, 1, 1], BotOwners(match));

        restarted.Stalled = false;
        match.Run(1100);
        Assert.Equal([1, 1, 0, 1], BotOwners(match));
    }

    [Fact]
    public void A_bot_stands_in_for_a_player_who_has_not_loaded_in_time_until_they_have()
    {
        using var match = new TestMatch(new SampleBattle(players: 4, humans: 2));
        var bots = match.Get<Referee.Players.AIService>();
        match.Run(29_000);
        Assert.Equal(AiConstant.NO_OWNER, bots.GetBotOwner(1));
        match.Run(6100);
        Assert.Equal((0, GameState.InProgress), (bots.GetBotOwner(1), match.State));

        match.Enter(1);
        Assert.Equal(0, bots.GetBotOwner(1));
        match.Run(1100);
        Assert.Equal((1, GameState.InProgress), (bots.GetBotOwner(1), match.State));
    }

    [Fact]
    public void A_player_who_drops_out_while_all_are_loading_gets_the_ship_back_from_its_stand_in()
    {
        using var match = new TestMatch(new SampleBattle(players: 4, humans: 2));
        var bots = match.Get<Referee.Players.AIService>();
        match[0].Stalled = true;
        var player = match.Enter(1);
        player.Stalled = true;
        match.Run(1000);
        match.Leave(player);
        Assert.Equal(0, bots.GetBotOwner(1));

        match.Join(player);
        player.Stalled = false;
        match.Run(1100);
        Assert.Equal((1, GameState.WaitingForPlayers), (bots.GetBotOwner(1), match.State));
    }

    [Fact]
    public void After_a_long_hitch_the_only_human_gets_its_bots_back()
    {
        using var match = TestMatch.Started(new SampleBattle(players: 3, humans: 1));
        match[0].Stalled = true;
        match.Run(4500);
        Assert.Equal([0, 0], BotOwners(match));
        match.Run(1500);
        Assert.Equal([AiConstant.NO_OWNER, AiConstant.NO_OWNER], BotOwners(match));
        Assert.Empty(match.Get<IPlayersConnectionService>().ConnectedPlayersIds);

        match[0].Stalled = false;
        match.Run(1000);
        match.Send(0, match.Hit(Gun(1) + 1, Ship(0), 10));
        Assert.Equal(990, match.Health(Ship(0)));
    }

    [Fact]
    public void The_silence_of_a_broken_line_does_not_count_against_a_player_who_is_back()
    {
        using var match = TestMatch.Started();
        var bots = match.Get<Referee.Players.AIService>();
        var connections = match.Get<PlayersConnectionService>();
        var player = match[1];
        player.Stalled = true;
        match.Run(4900);
        match.Leave(player);
        match.Join(player);
        match.Run(1500);
        Assert.Equal((1, 2), (bots.GetBotOwner(1), connections.ConnectedPlayersIds.Count));
    }

    static IEnumerable<int> BotOwners(TestMatch match) => match.Rows<BotSnapshot>().Select(row => (int)row.OwnerShortPlayerId!);
}
