using TamberLib.Trade.Shop;
using Zeph.Signals;
using static Zeph.Signals.InitialFPSLevelSignal;

namespace Zeph.Tests.Signals;

public class SignalTests
{
    [Theory]
    [InlineData(-1, InitialFPSLevelType.Unplayable)]
    [InlineData(15, InitialFPSLevelType.Unplayable)]
    [InlineData(16, InitialFPSLevelType.Low)]
    [InlineData(25, InitialFPSLevelType.Low)]
    [InlineData(26, InitialFPSLevelType.Medium)]
    [InlineData(40, InitialFPSLevelType.Medium)]
    [InlineData(41, InitialFPSLevelType.High)]
    public void A_frame_rate_is_graded(int framesPerSecond, InitialFPSLevelType expected) =>
        Assert.Equal(expected, new InitialFPSLevelSignal(framesPerSecond).InitialFPS);

    [Theory]
    [InlineData("currency_hard", "HardShop")]
    [InlineData("currency_soft", "SoftShop")]
    [InlineData("currency_upgrade", "UpgradeShop")]
    [InlineData("currency_upgradeboost", "UpgradeShop")]
    [InlineData("currency_holiday", "DailyShop")]
    [InlineData(null, "DailyShop")]
    public void A_currency_leads_to_its_shop_tab(string? currency, string tab) => Assert.Equal(tab, OpenShopSignal.GetShopTabId(currency));

    [Theory]
    [InlineData(0, "")]
    [InlineData(1, "gold_50")]
    [InlineData(2, "gold_50/ship_1")]
    public void An_offer_is_reported_with_its_content_as_text(int packs, string content)
    {
        ShopItemPackDef[] all = [new() { ItemId = "gold", Count = 50 }, new() { ItemId = "ship", Count = 1 }];
        var offer = new PreparedShopDef(new ShopItemDef(), all[..packs]);

        var signal = new AnalyticsOfferSignal(
            OfferActionType.close, OfferSourceType.menu_widget, "offer", offer, OfferPurchaseType.offer_inapp, "product", 7);

        Assert.Equal(new AnalyticsOfferSignal(OfferActionType.close, "menu_widget", content, "offer", "offer_inapp", "product", 7), signal);
    }
}
