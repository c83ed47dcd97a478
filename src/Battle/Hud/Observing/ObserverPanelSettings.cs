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
    bool? _IsForGamepad;

    /// <summary>Everything that disappears while the interface is hidden.</summary>
    public required CanvasGroup Content { get; init; }
    public required Text Hint { get; init; }
    public required RectTransform ButtonsContainer { get; init; }
    public required Button ViewResultButton { get; init; }
    public required Button OpenMenuButton { get; init; }
    public required Button HideButton { get; init; }

    public static ObserverPanelSettings Build(IElement panel)
    {
        var content = panel.Box("content").Stretch();
        var list = content.Column(8, across: Align.Start).At(Anchor.BottomLeft, 40, 40);
        list.SeaLabel("", TextStyle.ScreenTitle).Says("Game/Observer/Title");
        var hint = list.Row(8);
        hint.KeyCap(BattleActions.Left);
        hint.KeyCap(BattleActions.Right);
        var result = content.Button("", kind: ButtonKind.Primary, height: 64).Says("Game/Observer/ViewResult");
        return panel.Add(new ObserverPanelSettings
        {
            Content = content.Add(new CanvasGroup()),
            Hint = hint.SeaLabel(""),
            ButtonsContainer = list,
            ViewResultButton = result.WithKey(BattleActions.ViewResult).ClickedBy(BattleActions.ViewResult).At(Anchor.BottomRight, 40, 40),
            OpenMenuButton = SupportPanelSettings.BuildMenuButton(content),
            HideButton = panel.ActionButton("hide_hud", BattleActions.HideInterface).At(Anchor.TopLeft, 106, 24),
        });
    }

    protected override void OnFrame()
    {
        if (_IsForGamepad == App.Input.UsesGamepad)
            return;
        _IsForGamepad = App.Input.UsesGamepad;
        Hint.Says(App.Input.UsesGamepad ? "Game/Observer/Hint/Gamepad" : "Game/Observer/Hint");
    }
}
