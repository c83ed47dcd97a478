/*
 * Builds the widgets of the observer's screen once, in the constructor, and exposes them for other
 * classes to fill, show and wire up. What hangs under the content box disappears with Content,
 * while the hide button hangs on the panel itself. After that, the only work done here is in
 * OnFrame, which keeps the key hint in step with the input device.
 */
using Zeph.Hud.Desk;
using Zeph.Hud.Menus;
using Zeph.Hud.Widgets;
using Zeph.Localization;

namespace Zeph.Hud.Observing;

/// <summary>
/// The observer's screen: the allies at the left, the button to the result, and the buttons that stay while all else is hidden.
/// </summary>
public sealed class ObserverPanelSettings : Widget, ISceneSetting
{
    /// <summary>
    /// The device for which the hint was last written. It starts as null, which equals neither true
    /// nor false, so the first frame always writes the text.
    /// </summary>
    bool? _IsForGamepad;

    public ObserverPanelSettings(IElement panel)
    {
        panel.Add(this);
        var content = panel.Box("content").Stretch();
        ButtonsContainer = content.Column(8, across: Align.Start).At(Anchor.BottomLeft, 40, 40);
        ButtonsContainer.SeaLabel("", TextStyle.ScreenTitle).Says("Game/Observer/Title");
        var hint = ButtonsContainer.Row(8);
        hint.KeyCap(BattleActions.Left);
        hint.KeyCap(BattleActions.Right);
        var result = content.Button("", kind: ButtonKind.Primary, height: 64).Says("Game/Observer/ViewResult");
        Content = content.Add(new CanvasGroup());
        Hint = hint.SeaLabel("");
        ViewResultButton = result.WithKey(BattleActions.ViewResult).ClickedBy(BattleActions.ViewResult).At(Anchor.BottomRight, 40, 40);
        OpenMenuButton = SupportPanelSettings.BuildMenuButton(content);
        // Added to the panel and not to the content box; otherwise it would vanish with the
        // interface and could not bring it back.
        HideButton = panel.ActionButton("hide_hud", BattleActions.HideInterface).At(Anchor.TopLeft, 106, 24);
    }

    /// <summary>Everything that disappears while the interface is hidden.</summary>
    public CanvasGroup Content { get; }
    public Text Hint { get; }
    public RectTransform ButtonsContainer { get; }
    public Button ViewResultButton { get; }
    public Button OpenMenuButton { get; }
    public Button HideButton { get; }

    protected override void OnFrame()
    {
        if (_IsForGamepad == App.Input.UsesGamepad)
            return;
        _IsForGamepad = App.Input.UsesGamepad;
        Hint.Says(App.Input.UsesGamepad ? "Game/Observer/Hint/Gamepad" : "Game/Observer/Hint");
    }
}
