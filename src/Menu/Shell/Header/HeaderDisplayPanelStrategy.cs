using Zeph.Events.Roulettes;
using Zeph.Hangar;
using Zeph.Hangar.Upgrades;
using Zeph.Pass;
using Zeph.Shell.Port;
using Zeph.Shell.Settings;
using Zeph.Shop;
using Zeph.Social.Chat;
using Zeph.Social.Profiles;
using static Zeph.Localization.Constants.Currency;

namespace Zeph.Shell.Header;

public enum HeaderTitle { ScreenName, Cleared, Kept }

/// <summary>What the header shows over one kind of screen or window.</summary>
public abstract record HeaderDisplayPanelStrategy(
    Type StrategyType, HeaderTitle Title, IReadOnlyList<string> CurrenciesDisplayed, bool ShowBack = true, bool ShowShop = false,
    UIThemeType UITheme = UIThemeType.Light, HeaderStatePriority Priority = HeaderStatePriority.Panel, bool HighlightCurrencies = false)
{
    public static IEnumerable<HeaderDisplayPanelStrategy> All =>
    [
        new DefaultStrategy(), new PortPanelUIStrategy(), new ShipManageUIStrategy(), new SettingsUIStrategy(), new ShopUIStrategy(),
        new ItemShopUIStrategy(), new DropRouletteWindowStrategy(), new MergePanelHeaderWindowStrategy(), new RookiePathUIStrategy(),
        new MainProfileUIStrategy(), new ChangeSlotUIStrategy(), new CommunityUIStrategy(), new UpgradeItemWindowStrategy(),
    ];

    protected static string[] Everyday => [CurrencyHard, CurrencySoft, CurrencyUpgrade];
}

/// <summary>For all screens and windows without a strategy.</summary>
sealed record DefaultStrategy() : HeaderDisplayPanelStrategy(typeof(DefaultStrategy), HeaderTitle.ScreenName, [CurrencyHard, CurrencySoft]);

sealed record PortPanelUIStrategy()
    : HeaderDisplayPanelStrategy(typeof(PortUIState), HeaderTitle.Cleared, Everyday, ShowBack: false, ShowShop: true);

sealed record ShipManageUIStrategy() : HeaderDisplayPanelStrategy(typeof(ShipManageUIState), HeaderTitle.ScreenName, Everyday);

sealed record SettingsUIStrategy() : HeaderDisplayPanelStrategy(typeof(SettingsUIState), HeaderTitle.Cleared, [], ShowBack: false);

sealed record ShopUIStrategy()
    : HeaderDisplayPanelStrategy(typeof(ShopUIState), HeaderTitle.ScreenName, AllCurrencies, UITheme: UIThemeType.Dark);

sealed record ItemShopUIStrategy()
    : HeaderDisplayPanelStrategy(typeof(ItemShopUIState), HeaderTitle.ScreenName, PayCurrencies, UITheme: UIThemeType.Dark);

sealed record DropRouletteWindowStrategy() : HeaderDisplayPanelStrategy(
    typeof(DropRouletteUIState), HeaderTitle.Cleared, [NormalRouletteKeyId, PremiumRouletteKey, CurrencySoft, CurrencyHard]);

sealed record MergePanelHeaderWindowStrategy()
    : HeaderDisplayPanelStrategy(typeof(MergeUIState), HeaderTitle.Cleared, [CurrencySoft, CurrencyUpgrade, CurrencyUpgradeBoost]);

sealed record RookiePathUIStrategy() : HeaderDisplayPanelStrategy(typeof(RookiePathUIState), HeaderTitle.Cleared, Everyday, ShowShop: true);

sealed record MainProfileUIStrategy() : HeaderDisplayPanelStrategy(typeof(MainProfileUIState), HeaderTitle.Cleared, AllCurrencies);

sealed record ChangeSlotUIStrategy() : HeaderDisplayPanelStrategy(typeof(ChangeSlotUIState), HeaderTitle.Cleared, Everyday);

sealed record CommunityUIStrategy() : HeaderDisplayPanelStrategy(typeof(CommunityUIState), HeaderTitle.Kept, [], ShowBack: false);

sealed record UpgradeItemWindowStrategy() : HeaderDisplayPanelStrategy(
    typeof(UpgradeItemWindow), HeaderTitle.Kept, [CurrencyUpgrade, CurrencyUpgradeBoost], Priority: HeaderStatePriority.Window,
    HighlightCurrencies: true);
