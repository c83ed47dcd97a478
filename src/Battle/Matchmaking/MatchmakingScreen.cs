using Quill.Signals;
using Vantor.Interface;
using VantorDI;
using Zeph.Localization;
using Zeph.Signals;

namespace Zeph.Matchmaking;

/// <summary>What the player reads while a battle is prepared: how long it has taken, and the stage it has reached.</summary>
public sealed class MatchmakingScreen : Widget
{
    [Dependency] readonly SignalBus _SignalBus = null!;

    double _Start;
    int _ShownSeconds = -1;

    public required Text Elapsed { get; init; }
    public required Text Status { get; init; }

    public static MatchmakingScreen Build(SceneObject parent)
    {
        var screen = Ui.Screen("Matchmaking", parent: parent);
        screen.EdgeShade(Anchor.Bottom, depth: 460, opacity: 0.9f);
        var column = screen.Column(16, across: Align.Center).At(Anchor.Bottom, 0, 72);
        column.Label("", TextStyle.Headline).Says("Matchmaking/Title").Rimmed();
        var row = column.Panel().AsRow(16, new Insets(24, 16));
        row.Spinner(28, Palette.Signal);
        var status = row.Label("", TextStyle.PanelTitle).Says("Matchmaking/Preparing").Sized(340, 0);
        var elapsed = row.Label("", TextStyle.Figure(32), Palette.Signal);
        return screen.Add(new MatchmakingScreen { Elapsed = elapsed, Status = status });
    }

    protected override void OnCreated()
    {
        ContainerHolder.Container.Inject(this);
        _Start = App.Clock.RealTime;
        ShowOn<ConnectingToGameServerStatusSignal>();
        ShowOn<InitializingPlayersSearchStatusSignal>();
        ShowOn<SearchingForPlayersStatusSignal>();
        ShowOn<ConnectingToBattleStatusSignal>();
        ShowOn<LoadingTheBattleStatusSignal>();
    }

    protected override void OnFrame()
    {
        int seconds = (int)(App.Clock.RealTime - _Start);
        if (seconds != _ShownSeconds)
            (_ShownSeconds, Elapsed.Value) = (seconds, $"{seconds / 60:00}:{seconds % 60:00}");
    }

    protected override void OnDestroyed() => _SignalBus.UnSubscribeFromAll(this);

    void ShowOn<TSignal>() where TSignal : IPrepareGameStatus =>
        _SignalBus.Subscribe<TSignal>(stage => Status.Says(stage.Key), this);
}
