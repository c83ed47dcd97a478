using System.Globalization;
using Quill.Protocol;
using Quill.Protocol.Snapshots;
using Quill.Signals;
using Zeph.Contexts;
using Zeph.Hud.Desk;
using Zeph.Hud.Widgets;
using Zeph.Localization;
using Zeph.Match;
using Zeph.Net;

namespace Zeph.Hud;

/// <summary>
/// Says that the others are still loading, counts down to the start of the match once the camera has begun to show the map, and announces
/// the start.
/// </summary>
public sealed class TimerStartMatch : Component, ISceneSetting, IDisposable
{
    const string Format = @"mm\:ss";

    [Dependency] readonly TimeSynchronizationService _TimeSynchronizationService = null!;
    [Dependency] readonly SignalBus _SignalBus = null!;
    [Dependency] readonly GameStateService _GameStateService = null!;
    [Dependency] readonly GameStartParameters _GameStartParameters = null!;

    bool _Counting, _CameraCut, _Started;
    int? _ShownSeconds;

    public TimerStartMatch(IElement panel)
    {
        var container = panel.Column(across: Align.Center).At(Anchor.Top, 0, 120);
        Heading = container.SeaLabel("", TextStyle.PanelTitle).Says("Game/Hud/WaitsForPlayers");
        TimeText = container.SeaLabel("", TextStyle.Showpiece with { Tabular = true });
        Goal = container.SeaLabel("", TextStyle.PanelTitle).Says("Game/Hud/Goal").Shown(false);
        ControlsList.BuildShort(panel);
        panel.Add(this);
    }

    public Text Heading { get; }
    public Text TimeText { get; }
    public Text Goal { get; }

    public void Init()
    {
        ContainerHolder.Container.Inject(this);
        _SignalBus.Subscribe<StateChangedSignal>(OnStateChanged, this);
        _SignalBus.Subscribe<CameraCutStartSignal>(_ => _CameraCut = true, this);
        _Counting = true;
    }

    public void Dispose() => _SignalBus?.UnSubscribeFromAll(this);

    protected override void OnDestroyed() => Dispose();

    protected override void OnFrame()
    {
        if (!_Counting || !_CameraCut || _GameStateService.StartGameTimeStamp is not { } start)
            return;

        // Rounded up, since with the last second gone the battle has begun.
        int seconds = Maths.CeilToInt(Maths.TicksBetween(_TimeSynchronizationService.CurrentServerTimestamp, start) / 1000f);
        if (seconds <= 0 || seconds == _ShownSeconds)
            return;
        _ShownSeconds = seconds;
        _SignalBus.FireSignal(new UpdateTimerSignal());
        Heading.Says("Game/Hud/BeginsIn").Shown(true);
        Goal.Shown(_GameStartParameters.GameModeIndex == GameMode.TestGameMode);
        TimeText.Value = TimeSpan.FromSeconds(seconds).ToString(Format, CultureInfo.InvariantCulture);
    }

    void OnStateChanged(StateChangedSignal signal)
    {
        // The heading of the countdown comes and goes with its number.
        Heading.Shown(signal.NewState is GameState.WaitingForPlayers);
        Goal.Shown(false);
        _Counting = signal.NewState is GameState.Preparation;
        if (_Counting)
            return;

        TimeText.Value = "";
        _ShownSeconds = null;
        if (signal.NewState is not GameState.InProgress || _Started)
            return;
        _Started = true;
        _SignalBus.FireSignal(new StartMatchSignal(IsNow: signal.PreviousState is GameState.Preparation));
    }
}
