using Quill.Composition;
using Quill.UI.Windows;
using TamberLib;
using Zeph.Shell;

namespace Zeph.FirstShip;

public sealed class StartShipsListUIState() : UIState(typeof(ShipListPanel));

public sealed class ApplySelectedShipUIState() : UIState(typeof(ApplySelectedShipPanel));

/// <summary>The two screens of the first-ship scene: all ships, and one from close by.</summary>
public sealed class StartShipUIService : UIPanelService
{
    [Dependency] readonly IWindowsService _UIWindowsService = null!;
    [Dependency] readonly ILocalization _Localization = null!;
    [Dependency] readonly CompositionRoot _CompositionRoot = null!;

    public StartShipUIService() => AddCallbackToState<StartShipsListUIState>(CallbackType.Enter, StateHistory.Clear);

    public override IReadOnlyList<UIState> States { get; } = [new StartShipsListUIState(), new ApplySelectedShipUIState()];

    /// <summary>From the list of ships the only way back is out of the game.</summary>
    public override void BackToPreviousState()
    {
        if (!IsCurrentState<StartShipsListUIState>())
            base.BackToPreviousState();
        else if (!_CompositionRoot.SwitchInProgress)
            QuitQuestion.Ask(_UIWindowsService, _Localization);
    }

    /// <summary>Adds their panels to a scene.</summary>
    public static void BuildPanels(SceneObject parent)
    {
        var behind = Ui.Screen("StartShipBackdrop", parent: parent);
        behind.EdgeShade(Anchor.Top, 240, 0.55f);
        behind.EdgeShade(Anchor.Bottom, 380, 0.85f);

        var canvas = Ui.Screen("StartShip", order: 1, parent);
        canvas.MaxWidth = Metrics.MaxCanvasWidth;
        UIPanel.Build<ShipListPanel>(canvas);
        UIPanel.Build<ApplySelectedShipPanel>(canvas);
        canvas.Add(new PanelSettings());
    }
}
