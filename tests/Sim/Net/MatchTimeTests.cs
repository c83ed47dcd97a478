/*
 * Checks the match length that GameStateService gives after snapshots of a running or finished
 * match. Hear sends a snapshot with a fixed start and finish in milliseconds, and RunFor moves the
 * local clock in between.
 */
using Quill.Protocol.Snapshots;
using Quill.Signals;
using VantorDI;
using Zeph.Match;
using Zeph.Net;
using Zeph.Online.Matchmaking;

namespace Zeph.Tests.Net;

public sealed class MatchTimeTests : IDisposable
{
    readonly App _App = new();
    readonly GameStateService _Match = new();

    public MatchTimeTests()
    {
        new Container().RegisterInstance(new SignalBus()).RegisterInstance(new MatchmakerMatchInfo()).RegisterInstance(new PlayerIdsService())
            .Inject(_Match);
        // Moves the local clock off zero, so that time since the start of the app cannot pass for
        // match time.
        _App.RunFor(5);
    }

    public void Dispose() => _App.Dispose();

    [Theory]
    [InlineData(GameState.InProgress, 70)]
    [InlineData(GameState.Finished, 50)]
    public void A_player_who_comes_back_reads_how_long_the_match_has_run(GameState state, float seconds)
    {
        // While running, 170,000 - 100,000 gives 70 seconds; once finished, the finish time
        // replaces the timestamp and gives 50.
        Hear(state, timestamp: 170_000);
        Assert.Equal(seconds, _Match.GetTimeWithStartGameInProgress(), 0.01f);
    }

    /// <summary>The length does not depend on when a client hears of the end, nor on when its player looks.</summary>
    [Fact]
    public void All_players_read_the_same_length_of_a_match_that_is_over()
    {
        Hear(GameState.InProgress, timestamp: 100_300);
        _App.RunFor(5);
        // The news comes 1.2 seconds after the finish, which must not lengthen the 50.
        Hear(GameState.Finished, timestamp: 151_200);
        _App.RunFor(5);
        Assert.Equal(50, _Match.GetTimeWithStartGameInProgress());
    }

    void Hear(GameState state, int timestamp) => _Match.ReceiveSnapshotDataUpdate(
        new GameStateSnapshot { GameState = state, GameStartTimestamp = 100_000, GameFinishTimestamp = 150_000 }, timestamp);
}
