using Quill.Protocol.Snapshots;
using Quill.Services;
using Quill.Signals;
using Zeph.Net;
using Zeph.Net.Pawns;

namespace Zeph.Match;

/// <summary>Settles the battle for the local player, once: when the match ends, they lose their ship, or they leave.</summary>
public abstract class BaseMatchResultService : ILoadableService
{
    [Dependency] protected readonly SignalBus SignalBus = null!;
    [Dependency] protected readonly PlayerIdsService PlayerIdsService = null!;
    [Dependency] protected readonly GameStateService GameStateService = null!;
    [Dependency] readonly TeamService _TeamService = null!;
    [Dependency] readonly PlayersGameStatesService _PlayersGameStates = null!;

    public virtual void Load()
    {
        SignalBus.Subscribe<StateChangedSignal>(OnGameStateChanged, this);
        SignalBus.Subscribe<PlayerLoseSignal>(OnPlayerLose, this);
        SignalBus.Subscribe<PlayerLeaveSignal>(OnPlayerLeave, this);
    }

    protected abstract void SetLeaveResult();

    /// <param name="reason">None for a player who has lost while the match goes on.</param>
    protected abstract void SetResult(MatchResult result, EndReason reason);

    /// <summary>Must be called before a result is set: not even one that fails halfway may be paid a second time.</summary>
    protected void StopListening() => SignalBus.UnSubscribeFromAll(this);

    void OnGameStateChanged(StateChangedSignal change)
    {
        if (change.NewState is not GameState.Finished)
            return;

        StopListening();
        var reason = GameStateService.EndReason;
        byte localTeam = _TeamService.GetPlayerTeam(PlayerIdsService.LocalShortPlayerId);
        Log.Info($"set result::endReason: {reason} winnerTeam: {GameStateService.WinnerTeam} localTeam: {localTeam}");
        if (reason is EndReason.None)
            Log.Error("Some server error. Match finished, but we dont have concrete end reason ");
        else if (_PlayersGameStates.GetPlayerState(PlayerIdsService.LocalShortPlayerId).Lose)
            SetLoss();
        else
            SetResult(GameStateService.ResultFor(localTeam), reason);
    }

    void OnPlayerLose(PlayerLoseSignal loss)
    {
        if (!PlayerIdsService.IsLocal(loss.ShortPlayerId))
            return;

        StopListening();
        SetLoss();
    }

    /// <summary>Settles a loss, also for a player who was sunk while away and learns of it only now that the match is over.</summary>
    void SetLoss() => SetResult(MatchResult.Defeat, EndReason.None);

    void OnPlayerLeave(PlayerLeaveSignal leave)
    {
        if (!PlayerIdsService.IsLocal(leave.ShortPlayerId))
            return;

        StopListening();
        SetLeaveResult();
    }
}
