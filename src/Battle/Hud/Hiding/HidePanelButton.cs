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

    public HidePanelButton(Button button, params CanvasGroup[] groups)
    {
        SelfCanvasGroup = button.Add(new CanvasGroup());
        Button = button;
        ControllableGroups = groups;
        button.Add(this);
    }

    public Button Button { get; }
    public CanvasGroup SelfCanvasGroup { get; }

    /// <summary>The groups that the button hides. Hidden, they let the pointer through, but their keys go on working.</summary>
    public IReadOnlyList<CanvasGroup> ControllableGroups { get; }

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
    public GameHidePanelSettings(IElement panel)
    {
        panel.Box("hiding").Stretch().Add(this);
        Button = this.ActionButton("hide_hud", BattleActions.HideInterface).At(Anchor.TopLeft, 106, 24);
    }

    public Button Button { get; }
}
