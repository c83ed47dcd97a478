using Quill.Signals;
using Zeph.Hud.Desk;
using Zeph.Hud.Widgets;
using Zeph.UI;

namespace Zeph.Hud.Hiding;

/// <summary>Hides its groups and shows them again. A signal keeps all such buttons in step.</summary>
public sealed class HidePanelButton : ScreenWidget
{
    /// <summary>The button itself stays visible, faintly, to bring the groups back.</summary>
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

/// <summary>The place of the button in a battle; a lesson uses it to hide the button.</summary>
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
