using Quill.Protocol.Snapshots;
using Quill.Signals;
using Vantor.Interface;
using VantorDI;
using Zeph.Hud.Desk;
using Zeph.Hud.Widgets;
using Zeph.Signals;
using Zeph.UI;

namespace Zeph.Hud.Hiding;

/// <summary>Hides the groups that it is given, and shows them again. All such buttons follow each other through the signal.</summary>
public sealed class HidePanelButton : ScreenWidget
{
    /// <summary>The button itself stays, faintly, as the way back.</summary>
    const float HiddenOpacity = 0.25f;

    [Dependency] readonly SignalBus _SignalBus = null!;

    bool _IsHidden;

    public required Button Button { get; init; }
    public required CanvasGroup SelfCanvasGroup { get; init; }

    /// <summary>They let the pointer through while they are hidden, but their keys go on working.</summary>
    public required IReadOnlyList<CanvasGroup> ControllableGroups { get; init; }

    public static HidePanelButton Build(Button button, params CanvasGroup[] groups)
    {
        var fade = button.Add(new CanvasGroup());
        return button.Add(new HidePanelButton { Button = button, SelfCanvasGroup = fade, ControllableGroups = groups });
    }

    protected override void OnCreated() => Button.Clicked += () => _SignalBus.FireSignal(new HideInterfaceSignal(!_IsHidden));

    protected override void OnFirstFrame() => Connect();

    protected override void OnConnected()
    {
        Listen<HideInterfaceSignal>(signal => Switch(signal.IsHidden));
        Listen<HideButtonVisableSignal>(signal => this.Shown(signal.Visable));
        Listen<StateChangedSignal>(signal => Switch(_IsHidden && signal.NewState is not GameState.Finished));
    }

    void Switch(bool hidden)
    {
        _IsHidden = hidden;
        SelfCanvasGroup.Alpha = hidden ? HiddenOpacity : 1;
        foreach (var group in ControllableGroups)
        {
            group.Alpha = hidden ? 0 : 1;
            group.BlocksPointer = !hidden;
        }
    }
}

/// <summary>The place of the button in a battle, by which a lesson takes it away.</summary>
public sealed class GameHidePanelSettings : Widget, ISceneSetting
{
    public required Button Button { get; init; }

    public static GameHidePanelSettings Build(IElement panel)
    {
        var place = panel.Box("hiding").Stretch();
        var button = place.ActionButton("hide_hud", BattleActions.HideInterface).At(Anchor.TopLeft, 106, 24);
        return place.Add(new GameHidePanelSettings { Button = button });
    }
}
