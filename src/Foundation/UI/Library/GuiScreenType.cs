namespace TamberLib.UI.Library;

/// <summary>The layers of <see cref="Gui"/>; a layer with a higher order is on top.</summary>
/// <param name="AllowDuplicates">Several screens with the same name can be shown at once.</param>
/// <param name="Stackable">Its screens are added to the history.</param>
public sealed record GuiScreenType(int Order, string Name, bool AllowDuplicates, bool Stackable = false)
{
    public static GuiScreenType Background { get; } = new(100, nameof(Background), AllowDuplicates: true);
    public static GuiScreenType Screen { get; } = new(200, nameof(Screen), AllowDuplicates: false, Stackable: true);
    public static GuiScreenType InBattleScreen { get; } = new(300, nameof(InBattleScreen), AllowDuplicates: true);
    public static GuiScreenType Permanent { get; } = new(400, nameof(Permanent), AllowDuplicates: true);
    public static GuiScreenType Overlay { get; } = new(500, nameof(Overlay), AllowDuplicates: false);
    public static GuiScreenType Loading { get; } = new(600, nameof(Loading), AllowDuplicates: false);
    public static GuiScreenType Dialog { get; } = new(700, nameof(Dialog), AllowDuplicates: true);
    public static GuiScreenType Achievement { get; } = new(800, nameof(Achievement), AllowDuplicates: true);
    public static GuiScreenType ConnectionStatusOverlay { get; } = new(900, nameof(ConnectionStatusOverlay), AllowDuplicates: true);
    public static GuiScreenType ServerMessageOverlay { get; } = new(1000, nameof(ServerMessageOverlay), AllowDuplicates: true);
    public static GuiScreenType Tooltip { get; } = new(1100, nameof(Tooltip), AllowDuplicates: false);

    /// <summary>A screen of such a type replaces the previous one.</summary>
    internal bool FillsTheWindow => this == Screen || this == InBattleScreen;
}

/// <summary>A screen that has been made and not yet closed.</summary>
public sealed class GuiScreenData(string name, Component screen)
{
    /// <summary>The name of the screen's template.</summary>
    public string Name => name;
    public Component Screen => screen;
    public SceneObject SceneObject => screen.Object;
    public GuiScreenType Type { get; internal set; } = GuiScreenType.Screen;

    /// <summary>Higher for one that was shown later.</summary>
    public int SerialNumber { get; internal set; }
}

public enum ScreenEvent : byte { Show = 1, Hide, ShowPreload, HidePreload, Close }

/// <summary>For a screen that needs to be notified of its changes.</summary>
public interface IScreen
{
    void OnScreenEvent(ScreenEvent screenEvent);
}

/// <summary>For a screen that handles going back itself.</summary>
public interface IBackButtonOverride
{
    void OnBackButtonPressed();
}
