/*
 * Connects the header's buttons to screen changes and tells the header what to show on each
 * screen. Every entered state passes through OnEnterPanel, which sets the backdrop and fires a
 * header signal. GetChangeHeaderSignal builds that signal from the strategy registered for the
 * class of the screen, or from the default one. Load calls OnEnterPanel once by hand, so a current
 * state must exist by then.
 */
using Quill.Services;
using Quill.Signals;
using TamberLib;
using Zeph.Contexts;
using Zeph.Shell.Header;
using Zeph.Shell.Settings;
using Zeph.Shop;

namespace Zeph.Shell;

/// <summary>Wires the buttons between the screens, requests each screen's header, and reports when the port has loaded.</summary>
public sealed class MenuNavigationService : ILoadableService, IUnloadableService
{
    [Dependency] readonly MenuScreens _Screens = null!;
    [Dependency] readonly HeaderPanel _Header = null!;
    [Dependency] readonly ILocalization _Localization = null!;
    [Dependency] readonly UIPanelService _UIPanelService = null!;
    [Dependency] readonly SignalBus _SignalBus = null!;

    /// <summary>
    /// Each strategy needs a StrategyType of its own, since ToDictionary throws on a duplicate key.
    /// </summary>
    readonly Dictionary<Type, HeaderDisplayPanelStrategy> _Strategies =
        HeaderDisplayPanelStrategy.All.ToDictionary(each => each.StrategyType);

    public void Load()
    {
        _UIPanelService.AddAllCallbacksToState(UIPanelService.CallbackType.Enter, OnEnterPanel);
        _Header.ReturnButton.Clicked += BackToPreviousState;
        _Header.SettingsButton.Clicked += OpenSetting;
        _Header.ShopButton.Clicked += OpenShop;

        // The port was entered before this service loaded.
        OnEnterPanel(_UIPanelService.CurrentState!);
    }

    public void Unload()
    {
        _Header.ReturnButton.Clicked -= BackToPreviousState;
        _Header.SettingsButton.Clicked -= OpenSetting;
        _Header.ShopButton.Clicked -= OpenShop;
    }

    /// <summary>
    /// The current screen is put in the history, so that the return button can lead back to it.
    /// </summary>
    public void OpenSetting() => _UIPanelService.SwitchToState<SettingsUIState>(needSaveHistory: true);

    public void OpenShop() => _UIPanelService.SwitchToState<ShopUIState>(needSaveHistory: true);

    public void BackToPreviousState() => _UIPanelService.BackToPreviousState();

    public void OnLoadPortTrigger() => _SignalBus.FireSignal(new MenuLoadTriggerSignal());

    public void OnLoadMenu() => _SignalBus.FireSignal(new SceneLoadEndSignal(Scenes.Menu));

    /// <param name="type">The class of a screen or a window.</param>
    public ChangeHeaderSignal GetChangeHeaderSignal(Type type)
    {
        // A screen or window without a strategy of its own gets DefaultStrategy, whose entry must
        // therefore be in HeaderDisplayPanelStrategy.All.
        var strategy = _Strategies.GetValueOrDefault(type) ?? _Strategies[typeof(DefaultStrategy)];
        // ScreenName derives the translation key from the class name, so renaming a screen class
        // also changes the key looked up. Cleared sends a text state holding null, while any other
        // value sends the default state.
        var title = strategy.Title switch
        {
            HeaderTitle.ScreenName => new HeaderTextState(_Localization.Get(Constants.MenuStringKeys.GetPanelNameKey(type.Name))),
            HeaderTitle.Cleared => new HeaderTextState(null),
            _ => default,
        };
        var currencies = new CurrenciesState(strategy.HighlightCurrencies, strategy.CurrenciesDisplayed.ToHashSet());
        var buttons = new ButtonsState(strategy.ShowBack, strategy.ShowShop);
        return new ChangeHeaderSignal(strategy.Priority, Remove: false, new HeaderState(strategy.UITheme, title, currencies, buttons));
    }

    void OnEnterPanel(UIState state)
    {
        // ICoveringUIState extends IShadedUIState, so this one test brings up the backdrop for
        // both kinds of screen.
        _Screens.CoverHarbour(state is IShadedUIState);
        _SignalBus.FireSignal(GetChangeHeaderSignal(state.GetType()));
    }
}
