namespace Quill.Referee.Flow;

/// <summary>Checks the rules of the game mode while the match runs, and stores the result when it is over.</summary>
public abstract class GameEndService : IService, ISnapshotDataProvider<GameEndSnapshot>
{
    /// <summary>The winner of a draw, and of a match that has not ended.</summary>
    public const byte NoWinner = 255;

    [Dependency] readonly Container _Container = null!;
    [Dependency] readonly ITimerProvider _TimerProvider = null!;
    [Dependency] readonly SignalBus _SignalBus = null!;
    [Dependency] readonly SynchronizationConfig _SynchronizationConfig = null!;

    EndReason _EndReason;
    byte _WinnerTeam = NoWinner;
    object? _UpdateTimer;
    List<GameEndRule> _GameEndRules = [];

    public delegate void EndGame(EndReason endReason, byte winnerTeam);

    public GameEndSnapshot SnapshotData => new() { EndReason = _EndReason, WinnerTeam = _WinnerTeam };

    /// <summary>New rules on each read. If two rules end the match in the same check, the later one counts.</summary>
    protected abstract List<GameEndRule> GameEndRules { get; }

    public void Initialize()
    {
        _GameEndRules = GameEndRules;
        _GameEndRules.ForEach(_Container.Inject);
        _SignalBus.Subscribe<StartGameSignal>(_ => StartRules(), this);
    }

    protected void SetEndGame(EndReason endReason, byte winnerTeam)
    {
        _EndReason = endReason;
        _WinnerTeam = winnerTeam;
        _TimerProvider.StopTimer(ref _UpdateTimer);
        _SignalBus.FireSignal(new GameEndRuleSignal());
    }

    void StartRules()
    {
        if (_GameEndRules.Count == 0)
            return;

        int period = _SynchronizationConfig.SyncRateMs;
        _UpdateTimer ??= _TimerProvider.CreateTimer(() => _GameEndRules.ForEach(rule => rule.Update()), period, period);
    }
}

/// <summary>Team battles and test drives end when the time is up or a team is sunk.</summary>
public sealed class TeamDeathMatchEndService : GameEndService
{
    protected override List<GameEndRule> GameEndRules => [new TimeEndRule(SetEndGame), new TeamDeadRule(SetEndGame)];
}

/// <summary>The tutorial's own steps end it, never the room.</summary>
public sealed class TutorialEndService : GameEndService
{
    protected override List<GameEndRule> GameEndRules => [];
}
