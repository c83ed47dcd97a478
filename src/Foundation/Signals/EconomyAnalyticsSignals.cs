using TamberLib.Fleet.Upgrades;
using TamberLib.Trade.Shop;

namespace Zeph.Signals;

/// <summary>An item of any shop has been opened or bought; <c>Value</c> is its price in <c>Currency</c>.</summary>
public sealed record AnalyticsShopActionSignal(
    AnalyticsShopType ShopType, AnalyticsAction Action, AnalyticsShopCategory Category, string ItemId, string Currency, int Value)
{
    public override string ToString() => $"{ShopType} {Action} {Category} {ItemId} {Currency} {Value}";
}

/// <summary>Hard currency has been gained (positive) or paid (negative).</summary>
public sealed record HardCurrencySignal(CurrencyCategory CurrencyCategory, string ItemId, int Value)
{
    public override string ToString() => $"hard_currency {CurrencyCategory} {ItemId} {Value}";
}

/// <summary>Soft currency has been gained (positive) or paid (negative).</summary>
public sealed record SoftCurrencySignal(CurrencyCategory CurrencyCategory, string ItemId, int Value)
{
    public override string ToString() => $"soft_currency {CurrencyCategory} {ItemId} {Value}";
}

/// <summary>A ship or an item has been viewed, equipped or upgraded.</summary>
public sealed record AnalyticsInventoryActionSignal(
    string ShipItemId, int ShipRank, InventoryActionType InventoryActionType, string EquipId, string InventoryActionEquipType, int Rarity,
    int EquipLevel, string Currency, int Value);

/// <summary>A purchase has given the player a ship.</summary>
public readonly record struct AnalyticsShipPurchasedSignal(string ShipItemId, int ShipRank, string ShipType, int BattlesCount);

/// <summary>The store has completed a purchase.</summary>
public readonly record struct AnalyticsIAPCompleteSignal;

/// <summary>A purchase for real money has been granted. Not sent for payments that the provider marks as tests.</summary>
public sealed record AnalyticsPaymentSignal(string ProductId, decimal Price, string IsoCode, bool IsWebPayment = false)
{
    /// <summary>The price as it was shown to the player.</summary>
    public string PriceText { get => field ?? PlainPrice; init; }

    public string PlainPrice => FormattableString.Invariant($"{Price}");
}

/// <summary>The window of an offer has been shown, or closed with or without a purchase after <c>ShowDuration</c> whole seconds.</summary>
public readonly record struct AnalyticsOfferSignal(
    OfferActionType ActionType, string OfferSource, string OfferContent, string OfferId, string OfferPurchaseType, string OfferIapId,
    int ShowDuration)
{
    public AnalyticsOfferSignal(
        OfferActionType actionType, OfferSourceType source, string offerId, PreparedShopDef offer, OfferPurchaseType purchaseType,
        string iapId, int showDuration)
        : this(actionType, source.ToString(), DescribeContent(offer), offerId, purchaseType.ToString(), iapId, showDuration)
    {
    }

    static string DescribeContent(PreparedShopDef offer) => string.Join('/', offer.PackDefs.Select(pack => $"{pack.ItemId}_{pack.Count}"));
}

/// <summary>The price optimizer has returned this strategy; empty for none.</summary>
public readonly record struct AnalyticsPriceOptimizerSetPricingStrategySignal(string StrategyId);

/// <summary>The merge screen has opened.</summary>
public readonly record struct AnalyticsMenuMergeWindowOpened;

/// <summary>A merge has made an item of this template.</summary>
public readonly record struct AnalyticsMenuMergeCompleted(string ItemId);

/// <summary>An upgrade has been attempted; levels count from 1.</summary>
public readonly record struct AnalyticsMenuUpgradeAttempt(
    string ItemId, string StatId, bool IsMergeableItem, int TargetLevel, UpgradeResult AttemptUpgradeResult, bool MaxLevelAchieved);

/// <summary>The player has raised the chance of the next upgrade.</summary>
public readonly record struct AnalyticsMenuUpgradeProbabilityBoosted(string ItemId, string StatId, bool IsMergeableItem, int TargetLevel);

/// <summary>The standard or the classified roulette has been spun.</summary>
public readonly record struct AnalyticsDropRouletteRollSignal(bool Classified, int RollCount);

/// <summary>A spin has won a slot that can be won only a limited number of times.</summary>
public readonly record struct AnalyticsDropRouletteLimitedItemSignal(
    string ItemTemplateId, int ItemCount, bool Classified, string SlotId, int PickUpCount, int TakenCount, int RollCount);

/// <summary>The roulette screen has gone to its shop tab.</summary>
public readonly record struct AnalyticsDropRouletteShopClick;
