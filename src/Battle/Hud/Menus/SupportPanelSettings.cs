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

    /// <summary>Its key is the back key, which works on every screen and so is no shortcut of the button.</summary>
    public static Button BuildMenuButton(IElement panel)
    {
        var button = panel.IconButton("menu").At(Anchor.TopLeft, 40, 24).WithKey("Esc");
        button.Navigable = false;
        return button;
    }
}
