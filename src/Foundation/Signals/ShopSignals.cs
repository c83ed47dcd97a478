using TamberLib.Fleet.Equipment;
using TamberLib.Trade.Shop;
using Zeph.Localization;

namespace Zeph.Signals;

/// <summary>Requests the shop, on this tab or, without one, on the last tab shown.</summary>
public readonly record struct OpenShopSignal(string? TabId)
{
    /// <summary>The tab that sells this currency.</summary>
    public static string GetShopTabId(string? currencyId) => currencyId switch
    {
        Constants.Currency.CurrencyHard => "HardShop",
        Constants.Currency.CurrencySoft => "SoftShop",
        Constants.Currency.CurrencyUpgrade or Constants.Currency.CurrencyUpgradeBoost => "UpgradeShop",
        _ => "DailyShop",
    };
}

/// <summary>The item shop is to show what fits this slot type, and to call back with the next item bought.</summary>
public readonly record struct SetItemShopContextSignal(EquipmentSlotType SlotType, Action<string> ItemBoughtCallback);

/// <summary>A purchase has been refused because the item is not available; carries the reason.</summary>
public readonly record struct RequirementsNotPassSignal(string Requirement);

/// <summary>An item of this template has been bought, alone or in a pack, on whatever screen.</summary>
public readonly record struct ItemBoughtInShopSignal(string ShopItemId);

/// <summary>A pack has been bought and these items received.</summary>
public readonly record struct ShopItemPurchasedSignal(string PackId, IReadOnlyList<(string ItemId, int Count)> Items);

/// <summary>The reward window of a bought pack has been closed.</summary>
public readonly record struct ItemBoughtSignal(string ShopItemId);

/// <summary>A slot of the daily shop has been bought.</summary>
public readonly record struct SuccessDailyBoughtSignal(string SlotId, string CurrencyItemId);

/// <summary>The shop has rebuilt its offers, daily and currency sections.</summary>
public readonly record struct ShopItemRefreshedSignal;

/// <summary>The rotating shop has new items, or one of its items is no longer available.</summary>
public readonly record struct RotatableShopRefreshSignal;

/// <summary>A purchase for real money is complete.</summary>
public readonly record struct IapPurchasedSignal(string PurchaseId, string IAPId, bool IsTest, PurchaseResult Result);

/// <summary>The price optimizer has said which store products replace which others.</summary>
public readonly record struct PriceOptimizerIapMapInitSignal(IReadOnlyDictionary<string, string>? RemapedIaps);

/// <summary>A promo code has not been applied; carries the text to show.</summary>
public readonly record struct ErrorPromoCodeSignal(string Message);
