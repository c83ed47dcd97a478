/*
 * Holds the tabs of the roulette screen: one page for each of the two roulettes and one for the
 * key shop. Build creates the pages, ties them to the tab strip and lays a click-catching lock
 * over them for the time of a spin. The spin itself is run by MenuDropRouletteService, which calls
 * ShowSpinning and Refresh here and whose AnimationActive decides what keys do and whether key
 * badges may change.
 */
using Quill.UI.Tabs;
using TamberLib.Trade.Roulettes;
using Zeph.Devices;
using Zeph.Shell;
using Zeph.Shell.Header;
using static Zeph.Localization.Constants;

namespace Zeph.Events.Roulettes;

public sealed class DropRouletteUIState() : UIState(typeof(HeaderPanel), typeof(DropRoulettePanel)), ICoveringUIState;

/// <summary>The screen of the two roulettes and of the keys that are for sale.</summary>
public sealed class DropRoulettePanel : MenuPanel
{
    [Dependency] readonly MenuDropRouletteService _MenuDropRouletteService = null!;
    [Dependency] readonly DropRouletteService _Roulettes = null!;
    [Dependency] readonly InputService _InputService = null!;

    readonly Dictionary<RouletteType, Badge> _KeyBadges = [];
    Button _LockScreen = null!;

    /// <summary>
    /// Null until Build has run, like the three pages below; MenuDropRouletteService calls
    /// EnsureBuilt before it touches them.
    /// </summary>
    public TabGroup TabSwitcher { get; private set; } = null!;
    public DropRouletteView StandartDropRouletteView { get; private set; } = null!;
    public DropRouletteView ClassifiedDropRouletteView { get; private set; } = null!;
    public ShopRouletteView ShopRouletteView { get; private set; } = null!;

    /// <summary>
    /// Any type other than Premium gets the normal page.
    /// </summary>
    public DropRouletteView ViewOf(RouletteType type) =>
        type == RouletteType.Premium ? ClassifiedDropRouletteView : StandartDropRouletteView;

    /// <summary>While a spin is played back, a click anywhere skips it and reaches nothing else.</summary>
    public void ShowSpinning(bool spinning)
    {
        _LockScreen.Shown(spinning);
        StandartDropRouletteView.ShowSpinning(spinning);
        ClassifiedDropRouletteView.ShowSpinning(spinning);
    }

    protected override void Build(RectTransform body)
    {
        StandartDropRouletteView = new DropRouletteView(body, RouletteType.Normal);
        ClassifiedDropRouletteView = new DropRouletteView(body, RouletteType.Premium);
        ShopRouletteView = new ShopRouletteView(body).Stretch(BelowHeader);

        string[] tabs = [DropRouletteSwitcher.StandartDrop, DropRouletteSwitcher.ClassifiedDrop, DropRouletteSwitcher.Shop];
        TabSwitcher = body.TabStrip("Menu/DropRoulette/Tab/", tabs).At(Anchor.TopLeft, HeaderPanel.TitleLeft, 28);
        _KeyBadges[RouletteType.Normal] = KeyBadge(DropRouletteSwitcher.StandartDrop);
        _KeyBadges[RouletteType.Premium] = KeyBadge(DropRouletteSwitcher.ClassifiedDrop);
        TabSwitcher.Page(DropRouletteSwitcher.StandartDrop, StandartDropRouletteView);
        TabSwitcher.Page(DropRouletteSwitcher.ClassifiedDrop, ClassifiedDropRouletteView);
        TabSwitcher.Page(DropRouletteSwitcher.Shop, ShopRouletteView);
        // The service then cancels a running playback and refreshes this panel, so a spin does not
        // go on behind another tab.
        TabSwitcher.OnTabChanged += _ => _MenuDropRouletteService.OnSwitcherTabChanged();

        _LockScreen = Lock(body).Add(new Button { Navigable = false });
        _LockScreen.Clicked += _MenuDropRouletteService.SkipDropAnimation;
        Listen<CurrencyChangesSignal>(_ => CountKeys());
        Listen<ForceUpdateCurrenciesSignal>(_ => CountKeys());

        // It ends with its tab, so that a long number does not reach the next one.
        Badge KeyBadge(string tab) => TabSwitcher[tab].Badge(0).At(Anchor.TopRight, pivot: Anchor.Right);
    }

    protected override void OnShown() => Refresh();

    /// <summary>
    /// Leaving the screen in the middle of a spin costs no prize, since prizes are granted before
    /// the playback starts.
    /// </summary>
    protected override void OnHidden() => _MenuDropRouletteService.CancelRotation();

    protected override void ReadKeys()
    {
        var keys = _InputService.Interface;
        // During a spin a key press can do no more than skip. Returning here keeps that same press
        // from also changing the tab or starting another spin.
        if (_MenuDropRouletteService.AnimationActive)
        {
            if (keys.PressesAnything || keys.Back.WasPressed)
                _MenuDropRouletteService.SkipDropAnimation();
            return;
        }

        TabSwitcher.Step(keys.Step);
        if (!keys.WantsToGoOn)
            return;
        Button[] spins = [StandartDropRouletteView.OneUnlockButton, ClassifiedDropRouletteView.OneUnlockButton];
        // Takes the first of the two that is reachable, and does nothing if neither is, as on the
        // shop tab.
        Array.Find(spins, button => button.IsReachable)?.Click();
    }

    public void Refresh()
    {
        StandartDropRouletteView.Refresh();
        ClassifiedDropRouletteView.Refresh();
        CountKeys();
    }

    /// <summary>Waits for the end of a spin, whose prize may be keys.</summary>
    void CountKeys()
    {
        // The badges keep their old figures for now. EndPresentation clears the presentation first
        // and then fires ForceUpdateCurrenciesSignal, which leads back here and passes this test.
        if (_MenuDropRouletteService.AnimationActive)
            return;
        foreach (var (type, badge) in _KeyBadges)
            badge.Count = _Roulettes.CountKeys(type);
    }
}
