namespace Quill.Referee.Flow;

/// <summary>Leads the match from waiting for players through preparation and battle to its end.</summary>
public sealed class GameStateService : IService, ISnapshotDataProvider<GameStateSnapshot>
{
    [Dependency] readonly SignalBus _SignalBus = null!;
    [Dependency] readonly LoadingConfig _LoadingConfig = null!;
    [Dependency] readonly ITimerProvider _TimerProvider = null!;

    int _GameFinishTimestamp;
    object? _StartTimer;

    public GameState CurrentGameState { get; private set; }

    /// <summary>During the preparation for an automatic start this is the planned time.</summary>
    public int GameStartTimestamp { get; private set; }

    public GameStateSnapshot SnapshotData =>
        new() { GameState = CurrentGameState, GameFinishTimestamp = _GameFinishTimestamp, GameStartTimestamp = GameStartTimestamp };

    public void Initialize()
    {
        _SignalBus.Subscribe<AllPlayersLoadingEndSignal>(_ => Prepare(), this);
        _SignalBus.Subscribe<GameEndRuleSignal>(_ => FinishGame(), this);
        CurrentGameState = GameState.WaitingForPlayers;
    }

    /// <summary>Starts the match now, whatever was planned.</summary>
    public void StartGameSignal()
    {
        GameStartTimestamp = Clock.Current.TickCount;
        StartGame();
    }

    public void StartGame()
    {
        _TimerProvider.StopTimer(ref _StartTimer);
        CurrentGameState = GameState.InProgress;
        _SignalBus.FireSignal(new StartGameSignal());
        _SignalBus.FireSignal(new ForceSnapshotIterationSignal());
    }

    public void FinishGame()
    {
        CurrentGameState = GameState.Finished;
        _GameFinishTimestamp = Clock.Current.TickCount;
        _SignalBus.FireSignal(new FinishGameSignal());
        _SignalBus.FireSignal(new ForceSnapshotIterationSignal());
    }

    void Prepare()
    {
        CurrentGameState = GameState.Preparation;
        _SignalBus.FireSignal(new ForceSnapshotIterationSignal());
        if (_LoadingConfig.ManualStartMatch)
            return;

        GameStartTimestamp = unchecked(Clock.Current.TickCount + _LoadingConfig.StartMatchTimeoutMs);
        _StartTimer = _TimerProvider.ScheduledAction(StartGame, _LoadingConfig.StartMatchTimeoutMs);
    }
}

sealed class StartGameMessageHandler : BattleMessageHandler<StartGameMessage>
{
    [Dependency] readonly GameStateService _GameStateService = null!;

    protected override bool IsAllowed(StartGameMessage message) =>
        InTutorial && _GameStateService.CurrentGameState == GameState.Preparation;

    protected override void Handle(StartGameMessage message) => _GameStateService.StartGameSignal();
}
