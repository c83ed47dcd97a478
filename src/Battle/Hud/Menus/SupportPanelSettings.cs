namespace Zeph.Hud.Menus;

/// <summary>The button that opens the battle's menu.</summary>
public sealed class SupportPanelSettings : Widget, ISceneSetting
{
    public SupportPanelSettings(IElement panel)
    {
        panel.Add(this);
        OpenMenuButton = BuildMenuButton(panel);
    }

    public Button OpenMenuButton { get; }

    /// <summary>The button names the back key but does not listen to it, since that key works on every screen.</summary>
    public static Button BuildMenuButton(IElement panel)
    {
        var button = panel.IconButton("menu").At(Anchor.TopLeft, 40, 24).WithKey("Esc");
        button.Navigable = false;
        return button;
    }
}
