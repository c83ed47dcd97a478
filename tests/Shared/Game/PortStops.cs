/*
 * Pairs names with actions that open a screen, a window or a certain state of one, and resets the
 * port between them. Visit runs ClearTheWay, then the stop's action, which typically switches the
 * panel state, schedules a window or fires a signal through services from the composition root.
 * Several actions first change the player's state, such as the start time of an offer or the
 * upgrades of a ship, and ClearTheWay doesn't undo that, so a stop can find what an earlier one
 * left.
 */
using System.Collections;
using Quill.Composition;
using Quill.Signals;
using Quill.UI.Windows;
using TamberLib.Fleet.Upgrades;
using TamberLib.Serialization;
using TamberLib.State.Commands;
using TamberLib.State.Formats;
using TamberLib.State.Modules;
using TamberLib.Tables.Defs;
using TamberLib.Trade.Offers;
using TamberLib.Trade.Roulettes;
using Vantor.Devices;
using Zeph.Bundles;
using Zeph.Events;
using Zeph.Events.Daily;
using Zeph.Events.Roulettes;
using Zeph.Hangar.Upgrades;
using Zeph.Online.Backend;
using Zeph.Profile.Inventory;
using Zeph.Shell;
using Zeph.Shell.Account;
using Zeph.Shell.ChangeLog;
using Zeph.Shell.Port;
using Zeph.Shell.Review;
using Zeph.Shell.Settings;
using Zeph.Shop;
using Zeph.Signals;
using Zeph.Social.Chat;
using Zeph.Social.Profiles;
using Zeph.UI;
using Zeph.UI.Notifications;
using Zeph.UI.Windows;

namespace Zeph.Tests.Port;

/// <summary>A screen or a window of the port, and how to get there from anywhere in it.</summary>
public sealed record PortStop(string Name, Action Open)
{
    /// <summary>
    /// Yielding the nested routine holds Open back until the port is clear, given a runner that
    /// steps into nested enumerators. The routine ends right after Open, and a window opens a frame
    /// later, so the caller has to wait before it looks at one.
    /// </summary>
    public IEnumerator Visit()
    {
        yield return PortStops.ClearTheWay();
        Open();
    }
}

/// <summary>All that the port can show: the gallery opens these, and the checks of layout and speed go through them.</summary>
public static class PortStops
{
    const string UpdateLabel = "Download", Example = "An example";

    /// <summary>A day on which a holiday, a season and the roulettes are all running.</summary>
    public static DateTime Date => new(2026, 12, 26, 12, 0, 0, DateTimeKind.Utc);

    /// <summary>Words on the screens that come from a server, a store or these stops, and not from a file of texts.</summary>
    public static string[] OwnWords => [UpdateLabel, Example, LongExample, PassStops.SkippedQuest, "USD"];

    /// <summary>
    /// Built anew at each read, but the setups are lambdas that run only when a stop opens, so they
    /// see the player's state of that moment. Stops that share a window type need names of their
    /// own, hence suffixes such as "-long".
    /// </summary>
    public static IReadOnlyList<PortStop> All =>
    [
        .. MenuUIService.NewStates().Select(state => new PortStop(state.GetType().Name, () => Show(state.GetType()))),
        .. from tab in (string[])["Sound", "Display", "Account"] select new PortStop("SettingsUIState-" + tab, () => ShowSettings(tab)),
        WindowStop<MiniProfileWindow>(() => new MiniProfileSetup(Get<AccountInfoService>().PlayerIdGuid, "global")),
        WindowStop<AccountDeletionWindow>(() => new AccountDeletionWindow.SetupData(5)),
        WindowStop<SessionDublicateWindow>(() => ""),
        WindowStop<StateConflictWindow>(() => new StateConflictWindow.SetupData(OwnState, OwnState with { Local = false, Level = 3 })),
        WindowStop<NewVersionGameWindow>(() => new NewVersionGameWindow.SetupData(UpdateLabel, "")),
        WindowStop<MenuDebugSettings>(),
        WindowStop<ChangeLogWindow>(),
        WindowStop<GdprWindow>(),
        WindowStop<ChatRulesWindow>(() => new ChatRulesWindow.SetupData()),
        WindowStop<CommonAssetDownloadScreenWindow>(() => new AssetBundleCacheTask("map_3_nordic", size: 1.2f)),
        WindowStop<NecessaryAssetDownloadScreenWindow>(() => new LoadAssetsController()),
        WindowStop<RateWindow>(),
        WindowStop<RateConfirmWindow>(),
        WindowStop<RateThanksWindow>(),
        WindowStop<DialogWindow>(() => new DialogWindow.SetupData("", Example, Example)),
        WindowStop<DialogWindow>(() => new DialogWindow.SetupData("", LongExample)) with { Name = "DialogWindow-long" },
        WindowStop<ForceWarningWindow>(() => new ForceWarningWindow.SetupData("", Example, Example, ButtonType.Blue, Example)),
        WindowStop<WarningPopUpWindow>(() => new WarningPopUpWindow.SetupData(Example, Example)),
        new(nameof(TestWindow), () => Get<TestWindowService>().Open(Example)),
        new("Toast", ShowToast),
        .. PassStops.All,
        new("ShopUIState-gold", () => Get<SignalBus>().FireSignal(new OpenShopSignal(ShopPanel.HardTab))),
        new("ShopUIState-offers", ShowThreeOffers),
        new(nameof(ConfirmPurchaseItemsWindow), () => Get<ShopService>().ShowPurchaseItemWindow("start_ship_kessivar")),
        new(nameof(TestStoreWindow), () => Get<IStore>().Buy(Get<IStore>().Find("zeph.gold_2")!)),
        new(nameof(OfferWindow), () => ShowOffer("offer_silent_running")),
        new("OfferBattlePassWindow", () => ShowOffer("offer_season_pass")),
        new(nameof(AskUserEmailWindow), () =>
            Get<IWindowsService>().ScheduleWindowOpening(typeof(AskUserEmailWindow), WindowsParameters.Default, null)),
        new(nameof(RewardWindow), () => ShowRewardsOf("offer_silent_running")),
        new("RewardWindow-many", () => ShowRewardsOf("offer_first_command", "offer_flag_rank", "offer_dry_dock", "offer_silent_running")),
        new("RewardWindow-details", ShowRewardDetails),
        new("RewardWindow-owned", () => SharedLogicCommand.IAPShopModule.PurchaseIAP("offer_flag_rank", "zeph.offer_flag_rank", null)),
        new("NewItems", () => Get<MenuShopService>().BuyRotation()),
        new("OfferTile", ShowOfferTile),
        new("ClassifiedDrop", () => Get<MenuDropRouletteService>().OpenClassifiedTab()),
        new("RouletteKeys", () => Get<MenuDropRouletteService>().OpenShopTab()),
        new("DropRouletteRulesWindow", () => Get<MenuDropRouletteService>().OpenExplanationWindow(RouletteType.Normal)),
        new("DailyRewardWindow", () => Get<MenuDailyRewardService>().ShowDailyRewardWindow()),
        new("UpgradeItemWindow", UpgradeShip),
        new("UpgradeItemWindow-won", WinUpgrade),
        .. HangarStops.All,
    ];

    /// <summary>
    /// 80 lines of 10 characters and 79 line breaks, 879 characters in all. OwnWords lists it apart
    /// from Example because the joined text is a different string.
    /// </summary>
    static string LongExample => string.Join('\n', Enumerable.Repeat(Example, 80));

    static StateData OwnState =>
        StateData.Of(Serializer.Deserialize<UserProfile>(Get<ISharedLogic>().SerializedState), Get<Definitions>(), local: true);

    /// <summary>Closes every window, goes to the home screen and waits until no toast covers it.</summary>
    public static IEnumerator ClearTheWay()
    {
        var windows = Get<IWindowsService>();
        // The body runs once even with no window open, because the home screen must be shown then
        // too; the id passed is null in that case. Each pass closes just the active window and
        // waits half a second, so three stacked windows take three passes, about 1.5 seconds.
        do
        {
            windows.CloseWindow(windows.GetActiveWindow()?.Id);
            Show(typeof(PortUIState));
            yield return Wait.RealSeconds(0.5f);
        }
        while (windows.AnyWindow);
        // The loop above looks at windows only, so the toast, a widget on the stage, needs a wait
        // of its own.
        yield return Wait.Until(() => App.Current.Stage.Find<MenuNotificationWidget>() is null);
    }

    static T Get<T>() where T : class => CompositionRoot.Container.Require<T>();

    static PortStop WindowStop<T>(Func<object>? setup = null) =>
        new(typeof(T).Name, () => Get<IWindowsService>().ScheduleWindowOpening(typeof(T), WindowsParameters.Default, setup?.Invoke()));

    static void ShowToast()
    {
        ShowSettings("Account");
        Get<SignalBus>().FireSignal(new CopyToClipboardSignal());
    }

    static void ShowSettings(string tab)
    {
        // The state comes first because the tab is chosen on that screen's panel.
        Show(typeof(SettingsUIState));
        Get<SettingsPanel>().Form.Tabs.SetSelectedTab(tab, immediate: true);
    }

    /// <summary>
    /// Flattens the packs into one list of item and count pairs, in the order given, so several
    /// packs fill one window. This path makes no purchase, unlike "RewardWindow-owned", which goes
    /// through PurchaseIAP.
    /// </summary>
    static void ShowRewardsOf(params string[] packs) => Get<RewardWindowService>().ShowRewardItemTemplates(
        [.. packs.SelectMany(pack => Get<ShopService>().GetPurchaseDef(pack)!.PackDefs).Select(line => (line.ItemId, line.Count))],
        stack: false);

    static void ShowRewardDetails()
    {
        ShowRewardsOf("offer_silent_running");
        InWindow<RewardWindow>(window => window.CardViews[0].ClickCallback!());
    }

    static void ShowOfferTile()
    {
        const string OfferId = "offer_flag_rank";
        Get<ZephOffersModule>().State.OffersStates[OfferId].LastOfferStartTimeTicks = Clock.Current.UtcNow.Ticks;
        Get<OfferFeatureService>().Preview.Setup(Get<OffersService>().GetOffer(OfferId));
    }

    static void WinUpgrade()
    {
        UpgradeShip();
        // Puts the result on the dial directly, without another attempt, so the picture doesn't
        // depend on chance.
        InWindow<UpgradeItemWindow>(window => window.Dial.ShowResult(UpgradeResult.Success));
    }

    /// <summary>A window opens one frame after the request.</summary>
    static void InWindow<T>(Action<T> act) where T : WindowBase
    {
        // Returns at once and leaves the waiting to the app's routines, so act runs after the
        // stop's Open has ended. A window of type T that is already active would be taken for the
        // new one, which is why the way must be cleared first.
        App.Current.Routines.Start(OnceOpen());

        IEnumerator OnceOpen()
        {
            var windows = Get<IWindowsService>();
            yield return Wait.Until(() => windows.GetActiveWindow() is T);
            act((T)windows.GetActiveWindow()!);
        }
    }

    static void ShowThreeOffers()
    {
        var state = Get<ZephOffersModule>().State;
        // Zip ends with the shorter side: two slots would take the first two ids, and a fourth
        // slot would keep its own offer. The slots are written before the signal, so that the tab
        // opens on these offers.
        foreach (var (slot, offerId) in state.CurrentOffers.Zip(["offer_tip_of_the_spear", "offer_season_pass", "offer_foundry"]))
        {
            slot.OfferId = offerId;
            state.OffersStates[offerId].LastOfferStartTimeTicks = Clock.Current.UtcNow.Ticks;
        }

        Get<SignalBus>().FireSignal(new OpenShopSignal(ShopPanel.OffersTab));
    }

    /// <summary>The window of an offer that is not running would close at once.</summary>
    static void ShowOffer(string offerId)
    {
        Get<ZephOffersModule>().State.OffersStates[offerId].LastOfferStartTimeTicks = Clock.Current.UtcNow.Ticks;
        Get<OffersService>().ShowOfferWindow(offerId, OfferSourceType.shop);
    }

    static void UpgradeShip()
    {
        string ship = Get<ShipService>().CurrentShipId!;

        // A few steps on, an attempt can fail and a boost is offered.
        var upgrades = Get<UpgradeItemsService>();
        // Asks for the next step again after each attempt, and stops at the first that is
        // unavailable or numbered 6 or more. If the steps rise by one from 1, it makes 1 to 5 and
        // leaves 6 on offer; a later visit finds 6 and upgrades nothing.
        while (upgrades.UpgradeAvailable(ship, "Health") == UpgradeResult.Success && upgrades.GetPossibleUpgradeId(ship, "Health") < 6)
            upgrades.UpgradeItem(ship, "Health", upgrades.GetPossibleUpgradeId(ship, "Health"));
        var setup = new UpgradeItemWindow.SetupData(ship, "Health", ship);
        Get<IWindowsService>().ScheduleWindowOpening(typeof(UpgradeItemWindow), WindowsParameters.Default, setup);
    }

    static void Show(Type state) => Get<UIPanelService>().SwitchToState(state, needSaveHistory: true, removeHistoryCycles: true);
}
