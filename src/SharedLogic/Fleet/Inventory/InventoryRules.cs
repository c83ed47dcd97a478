/*
 * Validates the loaded definition tables, so that code which refers to items by fixed id or hands
 * them out can rely on them. Check is the entry point: it tests the named items first, then sweeps
 * the item tables, and passes start gifts and compensations to one helper each. The helpers mix
 * lookups that may fail with rules that use the item found, so the order inside them matters. The
 * class only reads Defs and reports through the Need methods that it inherits.
 */
using TamberLib.Fleet.Ships;
using TamberLib.Tables;
using TamberLib.Tables.Defs;
using TamberLib.Trade.Shop;

namespace TamberLib.Fleet.Inventory;

/// <summary>Checks item templates for the inventory.</summary>
sealed class InventoryRules : DefinitionRules
{
    /// <summary>The templates that the rules refer to by name, with the type that each must have.</summary>
    static readonly (string Id, InventoryItemType Type)[] _Named =
    [
        (CurrencyConstants.SoftCurrencyItemId, InventoryItemType.Currency),
        (CurrencyConstants.HardCurrencyItemId, InventoryItemType.Currency),
        (CurrencyConstants.UpgradeCurrencyItemId, InventoryItemType.Currency),
        (CurrencyConstants.CurrencyUpgradeBoostItemId, InventoryItemType.Currency),
        (CurrencyConstants.HolidayCurrencyItemId, InventoryItemType.Currency),
        (CurrencyConstants.NormalRouletteKeyId, InventoryItemType.Currency),
        (CurrencyConstants.PremiumRouletteKey, InventoryItemType.Currency),
        (CurrencyConstants.BattlePassExperienceItemId, InventoryItemType.BattlePassExperience),
        (ExperienceConstants.ExperienceItemId, InventoryItemType.Experience),
        (ItemConstants.TokenBattlePassId, InventoryItemType.BattlePass),
        (ItemConstants.TokenBattlePassEliteId, InventoryItemType.BattlePassElite),
        (RotatableShopModule.RotateItemId, InventoryItemType.RotateShop),
    ];

    /// <summary>Ranks multiply rewards, and some challenges count one step for each whole rank.</summary>
    const float MaxRank = 20;

    protected override void Check()
    {
        foreach (var (id, type) in _Named)
        {
            // A missing id gives null here and is reported by the next test; item is dereferenced
            // only when that test holds.
            var item = Defs.InventoryItemDefDict.GetValueOrDefault(id);
            if (NeedOfPage(item is not null, "InventoryItems", $"the rules need an item '{id}'"))
                Need(item!.Type == type.ToString() && item.Stackable, item, $"must be a stackable {type}");
        }

        foreach (var item in Defs.InventoryItemDefs)
            Need(!item.Stackable || item.UnlimitedCount, item, "a stack must have no maxCount, or offers of it never appear");
        // Both ends are allowed: 0 and 20 pass, while -0.5 and 20.5 fail.
        foreach (var item in Defs.ZephInventoryItemDefs)
            Need(item.SourceRank is >= 0 and <= MaxRank, item, $"a rank must be between 0 and {MaxRank}");
        foreach (var gift in Defs.StartItemsDefs)
            CheckStartItem(gift);
        foreach (var compensation in Defs.ItemCompensationDefs)
            CheckCompensation(compensation);
    }

    void CheckStartItem(StartItemsDef gift)
    {
        // The indexer below throws on an unknown id, so the rules that read the template run only
        // after NeedGift has accepted the gift.
        if (!NeedGift(gift, gift.Id, gift.Amount))
            return;
        Need(Defs.InventoryItemDefDict[gift.Id].Type != ItemConstants.ShipType, gift, "the first ship is the player's choice");
        Need(gift.Id != CurrencyConstants.NormalRouletteKeyId, gift, "these keys would expire when the first season begins");
    }

    void CheckCompensation(ItemCompensationDef compensation)
    {
        if (Follow(compensation, compensation.Id, Defs.InventoryItemDefDict, out var item))
            Need(ShipModule.IsShipItemDef(item), compensation, "only ships are paid out, so this does not need a compensation");
        if (NeedGift(compensation, compensation.CompensationId, compensation.CompensationCount))
            Need(Defs.InventoryItemDefDict[compensation.CompensationId].Stackable, compensation, "a compensation must stack");
        // Amounts are compared only if the item is sold for the same currency that the
        // compensation pays. With a price of 500, a compensation of 499 passes and one of 500
        // fails.
        if (Defs.ShopItemDefDict.GetValueOrDefault(compensation.Id) is { } sold && sold.PriceItemId == compensation.CompensationId)
            Need(compensation.CompensationCount < sold.PriceItemCount, compensation, "the compensation must be less than the price");
    }
}
