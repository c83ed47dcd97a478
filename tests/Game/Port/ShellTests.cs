/*
 * Sails a booted game through its screens with clicks and keys, then reads back the lit tab, the
 * current screen, the keyboard focus and the header. A test runs on its own game, whose greeting
 * windows are closed before the first step, so a key press reaches the screen and not a window.
 * Header, Tab and Counters look the panels up anew at each use, which lets an assertion after a
 * step see the state of that moment. Header changes are also sent as signals, to imitate a window
 * without opening one.
 */
using Quill.Signals;
using TamberLib.Tables;
using Vantor.Controls;
using Vantor.Interface;
using Zeph.Hangar;
using Zeph.Shell;
using Zeph.Shell.Header;
using Zeph.Shell.Port;
using Zeph.Shop;
using Zeph.Signals;
using Zeph.Social.Profiles;
using Zeph.UI;

namespace Zeph.Tests.Port;

/// <summary>Going from screen to screen in the port, and the header on the way.</summary>
public sealed class ShellTests : IDisposable
{
    readonly BootedGame _Game = new BootedGame().CloseWindows();

    HeaderPanel Header => _Game.Get<HeaderPanel>();
    string? Tab => _Game.Get<MenuSwitcherPanel>().TabSwitcher.SelectedTabId;
    /// <summary>
    /// Joins the ids of the currencies whose counter is active, in the order in which Currencies
    /// yields them, so the expected strings below depend on that order too.
    /// </summary>
    string Counters => string.Join(" ", Header.Currencies.Where(each => each.Value.Object.Active).Select(each => each.Key));

    public void Dispose() => _Game.Dispose();

    [Fact]
    public void Tabs_switch_once_and_the_way_back_has_no_circles()
    {
        var switches = _Game.Collect<SwitchUIStateCompletedSignal>();
        foreach (string tab in new[] { "ShipChoose", "ItemShop", "Shop", "ItemShop", "ItemShop" })
            _Game.Click(_Game.Get<MenuSwitcherPanel>().TabSwitcher[tab]);
        // Five clicks make four switches, because the last one hits the tab that is already open.
        Assert.Equal(4, switches.Count);

        // The visits were ShipChoose, ItemShop, Shop, ItemShop. Going back from the second
        // ItemShop must skip the loop through Shop and land on ShipChoose.
        _Game.Tap(Key.Escape);
        Assert.Equal(("ShipChoose", typeof(ShipChooseUIState)), (Tab, _Game.Screen!.GetType()));
        _Game.Click(Header.ReturnButton);
        // The return button has already led to the port, so this Escape has nowhere to go: four
        // switches plus two steps back stay at six.
        _Game.Tap(Key.Escape);
        Assert.Equal(("Port", 6), (Tab, switches.Count));
    }

    [Fact]
    public void The_fleets_tab_is_lit_around_a_ship_and_leads_back_to_the_fleet()
    {
        var fleet = _Game.Get<MenuSwitcherPanel>().TabSwitcher["ShipChoose"];
        _Game.Open<ShipManageUIState>();
        Assert.True(fleet.Selected);
        // The tab is lit already, yet the click must still change the screen, unlike a second
        // click on the tab of the screen that is open.
        _Game.Click(fleet);
        Assert.Equal((true, typeof(ShipChooseUIState)), (fleet.Selected, _Game.Screen!.GetType()));
        _Game.Open<ItemShopUIState>();
        Assert.False(fleet.Selected);
    }

    [Fact]
    public void The_ring_skips_a_header_that_comes_with_a_screen_and_returns_to_its_button_on_the_way_back()
    {
        var focus = _Game.App.Interface.Focus;
        _Game.Tap(Key.Tab);
        Header.SettingsButton.Select();
        _Game.Tap(Key.Enter);
        _Game.Open<MainProfileUIState>();
        // Asks which panel surrounds the selected control, so the test holds whichever control of
        // the screen gets the focus.
        Assert.Same(_Game.Get<MainProfilePanel>(), focus.Selected!.Object.Find<MenuPanel>(Scope.Ancestors));

        _Game.Open<PortUIState>();
        Header.ShopButton.Select();
        _Game.Tap(Key.Enter);
        Assert.Same(_Game.Get<ShopPanel>(), focus.Selected!.Object.Find<MenuPanel>(Scope.Ancestors));
        _Game.Tap(Key.Escape);
        Assert.Same(Header.ShopButton, focus.Selected);
    }

    [Fact]
    public void The_plus_beside_a_currency_leads_to_its_packs_whatever_was_bought_before()
    {
        PressPlus(CurrencyConstants.HardCurrencyItemId);
        _Game.Tap(Key.DownArrow);
        _Game.Tap(Key.Escape);
        // The first visit left the shop at the hard currency. The second must scroll to the
        // upgrade packs and not stay at the remembered place.
        PressPlus(CurrencyConstants.UpgradeCurrencyItemId);
        _Game.Wait(1);
        Assert.Equal("UpgradeShop", _Game.Get<ShopPanel>().ScrollTabGroup.SelectedTabId);

        void PressPlus(string currencyId)
        {
            _Game.Tap(Key.Tab);
            Header.Currencies[currencyId].Button.Select();
            _Game.Tap(Key.Enter);
        }
    }

    [Fact]
    public void The_links_beside_the_titles_of_fleet_equipment_and_shipyard_are_in_the_same_place()
    {
        _Game.Open<ShipChooseUIState>();
        float fleet = LeftOf(_Game.Get<ShipChoosePanel>().ShopButton);
        _Game.Open<ShipManageUIState>();
        float equipment = LeftOf(_Game.Get<ShipManagePanel>().FleetButton);
        _Game.Open<ShipsUIState>();
        // Compares both links with the fleet's in one assertion. The floats must be equal exactly,
        // with no tolerance.
        Assert.Equal((fleet, fleet), (equipment, LeftOf(_Game.Get<ShipShopPanel>().FleetButton)));

        static float LeftOf(Button link) => link.RectTransform.WorldRect.Min.X;
    }

    [Fact]
    public void A_window_has_the_header_until_it_closes_whatever_screen_comes_below_it()
    {
        Assert.Equal("currency_soft currency_hard currency_upgrade", Counters);
        Assert.False(Header.ReturnButton.Object.Active);
        // Only the currencies are filled in: one counter, highlighted. The other parts of the
        // header state keep their defaults.
        var asked = new HeaderState(default, default, new CurrenciesState(true, new HashSet<string> { "currency_upgrade" }), default);
        _Game.Get<SignalBus>().FireSignal(new ChangeHeaderSignal(HeaderStatePriority.Window, Remove: false, asked));

        _Game.Open<ItemShopUIState>();
        Assert.Equal(
            ("currency_upgrade", true, UIThemeType.Light),
            (Counters, Header.CurrencyGroup.Highlight, Header.ThemeControllerGroup.CurrentTheme));

        // The removal carries a default state, so the priority is what tells which request to
        // drop. The title, the two counters and the dark theme of the item shop then show,
        // although that screen opened while the window's request stood.
        _Game.Get<SignalBus>().FireSignal(new ChangeHeaderSignal(HeaderStatePriority.Window, Remove: true, default));
        Assert.Equal(
            ("currency_soft currency_hard", false, "Armoury", UIThemeType.Dark),
            (Counters, Header.CurrencyGroup.Highlight, Header.HeaderText.Value, Header.ThemeControllerGroup.CurrentTheme));
    }
}
