using Quill.Online.Rooms;
using Quill.Protocol.Snapshots;
using Quill.Signals;
using TamberLib.Progress.Players;
using Zeph.Analytics;
using Zeph.Contexts.Difficulty;
using Zeph.Net;
using Zeph.Online.Matchmaking;
using Zeph.Profile.Inventory;
using Zeph.Signals;

namespace Zeph.Match;

/// <summary>The phase of the match and its outcome, as the room last reported them.</summary>
public sealed class GameStateService : ISnapshotDataUpdateReceiver<GameStateSnapshot>, ISnapshotDataUpdateReceiver<GameEndSnapshot>
{
    [Dependency] readonly SignalBus _SignalBus = null!;
    [Dependency] readonly BattleAnalyticsService? _BattleAnalyticsService;
    [Dependency] readonly MatchmakerMatchInfo _MatchmakerMatchInfo = null!;
    [Dependency] readonly ZephPlayerInfoModule? _ZephPlayerInfoModule;
    [Dependency] readonly BattleRankService? _BattleRankService;
    [Dependency] readonly PlayerIdsService _PlayerIdsService = null!;
    [Dependency] readonly DifficultyCapService? _DifficultyCapService;
    [Dependency] readonly ShipService? _ShipService;

    double _GameInProgressStartTime;

    /// <summary>The length of a finished match in seconds: the room's count, the same for all players.</summary>
    float? _Length;

    public GameState CurrentGameState { get; private set; }
    public EndReason EndReason { get; private set; }

    /// <summary>255 for a draw.</summary>
    public byte WinnerTeam { get; private set; }

    /// <summary>When the match starts or has started, in milliseconds of the room.</summary>
    public int? StartGameTimeStamp { get; private set; }

    /// <summary>Real seconds since the match began to run, at most up to its end.</summary>
    public float GetTimeWithStartGameInProgress() => _Length ?? (float)(Clock.Current.RealTime - _GameInProgressStartTime);

    /// <summary>The result of a finished match for a team. When time runs out nobody wins.</summary>
    public MatchResult ResultFor(byte team)
    {
        if (EndReason is not EndReason.TeamDead || WinnerTeam == Quill.Referee.Flow.GameEndService.NoWinner)
            return MatchResult.Draw;
        return WinnerTeam == team ? MatchResult.Win : MatchResult.Defeat;
    }

    public void ReceiveSnapshotDataUpdate(GameStateSnapshot data, int timestamp)
    {
        if (data.GameState is not { } state || state == CurrentGameState)
            return;
        StartGameTimeStamp = data.GameStartTimestamp;
        var previous = CurrentGameState;
        if (state is GameState.InProgress)
        {
            // The match has run for a while already when a player comes back to it.
            _GameInProgressStartTime = Clock.Current.RealTime - SecondsFought(data, until: timestamp);
            ReportStart();
        }
        else if (state is GameState.Finished)
        {
            _Length = SecondsFought(data, until: data.GameFinishTimestamp ?? timestamp);
        }

        CurrentGameState = state;
        _SignalBus.FireSignal(new StateChangedSignal(previous, state));
    }

    public void ReceiveSnapshotDataUpdate(GameEndSnapshot data, int timestamp)
    {
        EndReason = data.EndReason ?? EndReason;
        WinnerTeam = data.WinnerTeam ?? WinnerTeam;
    }

    static float SecondsFought(GameStateSnapshot match, int until) =>
        Math.Max(0, Maths.TicksBetween(match.GameStartTimestamp ?? until, until)).TicksToSeconds();

    void ReportStart()
    {
        if (_ShipService?.CurrentShipTemplateId is not { Length: > 0 } ship || _BattleRankService is null
            || _BattleAnalyticsService is not { CanSendGameEvent: true, IsStartCounted: false })
        {
            return;
        }

        _SignalBus.FireSignal(new AnalyticsMatchStartedSignal(
            MatchIndex: _ZephPlayerInfoModule?.BattlesCount ?? 0,
            ShipId: ship,
            MatchRank: _MatchmakerMatchInfo.Rank,
            LocalPlayerShipRank: (int)_BattleRankService.GetPlayerShipRank(_PlayerIdsService.LocalPlayerId),
            PlayerSkillLevel: MathF.Round(_DifficultyCapService?.GetActualSkillLevel() ?? 0, 2),
            MatchId: _MatchmakerMatchInfo.RoomName,
            MapId: _MatchmakerMatchInfo.Map,
            RealPlayersCount: _MatchmakerMatchInfo.RealPlayersCount));
    }
}
