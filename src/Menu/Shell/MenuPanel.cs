using Quill.Composition;
using Quill.UI.Windows;
using Zeph.Shell.Header;

namespace Zeph.Shell;

/// <summary>
/// A panel of the port. It gets its dependencies and builds its contents when it is first needed, and they cost nothing while it is hidden.
/// Services get it as a dependency, by its class.
/// </summary>
public abstract class MenuPanel : UIPanel, ISceneSetting
{
    public const float Margin = 40;
    public const float HeaderHeight = 104;
    public const float TabBarHeight = 92;

    [Dependency] protected readonly UIPanelService _UIPanelService = null!;
    [Dependency] readonly IWindowsService _UIWindowsService = null!;
    [Dependency] readonly CompositionRoot _CompositionRoot = null!;

    RectTransform? _Body;

    /// <summary>What the header and the tab bar leave free.</summary>
    public static Insets BetweenBars => new(Margin, HeaderHeight, Margin, TabBarHeight + 12);

    /// <summary>What the header leaves free on a screen without the tab bar.</summary>
    public static Insets BelowHeader => new(Margin, HeaderHeight, Margin, 24);

    public bool IsBuilt => _Body is not null;

    /// <summary>Whether shortcuts work: the panel is shown, nothing lies over it, and no text is being typed.</summary>
    public bool TakesKeys =>
        IsShown && !_CompositionRoot.SwitchInProgress && !_UIWindowsService.AnyWindow && !_UIPanelService.ShortcutsLocked
        && Layer.Focus.Selected is not TextField;

    /// <summary>Does nothing yet, since a screen connects when it is built.</summary>
    public sealed override void Attach() { }

    /// <summary>For a service that needs the contents before the panel has been shown.</summary>
    public void EnsureBuilt()
    {
        if (_Body is not null)
            return;
        _Body = this.Box("body").Stretch();
        Connect();
    }

    public sealed override void SetActive(bool isActive, bool immediate = false)
    {
        bool wasShown = IsShown;
        base.SetActive(isActive, immediate);
        if (isActive)
        {
            EnsureBuilt();
            _Body!.Shown(true);
            OnShown();
        }
        else if (wasShown)
        {
            OnHidden();
        }
    }

    /// <summary>Runs once, when the dependencies are set. Also the place to subscribe to signals.</summary>
    protected abstract void Build(RectTransform body);

    /// <summary>Runs at each switch to a screen with this panel, before that screen is the current one.</summary>
    protected virtual void OnShown() { }

    protected virtual void OnHidden() { }

    /// <summary>Runs every frame while <see cref="TakesKeys"/>.</summary>
    protected virtual void ReadKeys() { }

    /// <summary>Runs every frame while the panel is shown.</summary>
    protected virtual void OnShownFrame() { }

    /// <summary>For a screen without the shared header: a row with the back button, to which the title is added.</summary>
    protected RectTransform OwnHeader(IElement body)
    {
        var row = body.Row(20).At(Anchor.TopLeft, Margin, 24).Sized(0, 56);
        BackButton(row).Clicked += () => _UIPanelService.BackToPreviousState();
        return row;
    }

    /// <summary>For a screen under the shared header that writes its title itself.</summary>
    protected static Text OwnTitle(IElement body) =>
        body.Label("", TextStyle.ScreenTitle).Rimmed().At(Anchor.TopLeft, HeaderPanel.TitleLeft, 24).Sized(0, 56);

    /// <summary>While this sheet is shown, clicks reach neither the screen nor the header and the tab bar, only windows.</summary>
    protected static RectTransform Lock(IElement body)
    {
        const int OverTabBar = 40;
        var sheet = body.Box("lock").Stretch().CatchingPointer().Shown(false);
        sheet.Add(new Canvas { Order = OverTabBar });
        return sheet;
    }

    protected static Button BackButton(IElement parent) => parent.IconButton("arrow_left").WithKey("Esc").WithHint("Port/Back");

    protected sealed override void OnConnected() => Build(_Body!);

    protected sealed override void OnFrame()
    {
        if (!IsShown)
        {
            if (_Body is { Object.Active: true } && RectTransform.Opacity <= 0)
                _Body.Shown(false);
            return;
        }

        if (TakesKeys)
            ReadKeys();
        OnShownFrame();
    }
}
