/*
 * Validates the item templates, and each row that hands items out at the start or as compensation.
 * InventoryRules.Check goes through the named templates, all templates, the start items and the
 * compensations in turn. Both gift checks rely on GiftRules.NeedGift, an extension that the rules
 * of other features call too. Its result only tells whether the item exists, which is what callers
 * must know before they look the item up by its id.
 */
using TamberLib.Constants;
using TamberLib.Defs;
using TamberLib.Shop;

namespace TamberLib.Inventory;

/// <summary>What the inventory demands of item templates.</summary>
sealed class InventoryRules : IDefinitionRules
{
    /// <summary>The templates that rules name, with the type that each must have.</summary>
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

    /// <summary>Ranks multiply rewards, and some challenges count each whole one.</summary>
    const float HighestRank = 20;

    public void Check(Definitions defs, DefinitionsCheck check)
    {
        foreach (var (id, type) in _Named)
        {
            // A missing template has no row to blame, so it is reported against the page, and the
            // check of its type is skipped because there is no item to read.
            var item = defs.InventoryItemDefDict.GetValueOrDefault(id);
            if (check.NeedOfPage(item is not null, "InventoryItems", $"the rules need an item '{id}'"))
                check.Need(item!.Type == type.ToString() && item.Stackable, item, $"must be a stackable {type}");
        }

        // A negative MaxCount stands for no limit, so for a stack even a large positive one is
        // refused.
        foreach (var item in defs.InventoryItemDefs)
            check.Need(!item.Stackable || item.UnlimitedCount, item, "a stack must have no maxCount, or offers of it never appear");
        // Both ends are allowed, so 0 and 20 pass.
        foreach (var item in defs.ZephInventoryItemDefs)
            check.Need(item.SourceRank is >= 0 and <= HighestRank, item, $"a rank lies between 0 and {HighestRank}");
        foreach (var gift in defs.StartItemsDefs)
            CheckStartItem(gift, defs, check);
        foreach (var compensation in defs.ItemCompensationDefs)
            CheckCompensation(compensation, defs, check);
    }

    static void CheckStartItem(StartItemsDef gift, Definitions defs, DefinitionsCheck check)
    {
        // Without this exit the dictionary lookup below would throw for an unknown item.
        if (!check.NeedGift(defs, gift, gift.Id, gift.Amount))
            return;
        check.Need(defs.InventoryItemDefDict[gift.Id].Type != ItemConstants.ShipType, gift, "the first ship is the player's choice");
        check.Need(gift.Id != CurrencyConstants.NormalRouletteKeyId, gift, "these keys would lapse as the first season begins");
    }

    static void CheckCompensation(ItemCompensationDef compensation, Definitions defs, DefinitionsCheck check)
    {
        // The compensation is itself a gift, so it must meet the general demands before this one.
        if (check.NeedGift(defs, compensation, compensation.CompensationId, compensation.CompensationCount))
            check.Need(defs.InventoryItemDefDict[compensation.CompensationId].Stackable, compensation, "a compensation must stack");
        // The amounts can be compared only when the item is sold for the same currency that the
        // compensation pays. At a price of 100, a compensation of 99 passes and one of 100 fails.
        // Items that are not in the shop, or are sold for something else, are not compared.
        if (defs.ShopItemDefDict.GetValueOrDefault(compensation.Id) is { } sold && sold.PriceItemId == compensation.CompensationId)
            check.Need(compensation.CompensationCount < sold.PriceItemCount, compensation, "the compensation must be less than the price");
    }
}

/// <summary>The rule for every row, of whatever feature, that hands something to the player.</summary>
public static class GiftRules
{
    /// <summary>The item exists, all of the count arrives, and it arrives whatever the player owns and whatever the date.</summary>
    /// <returns>Whether the item exists.</returns>
    public static bool NeedGift(this DefinitionsCheck check, Definitions defs, object row, string itemId, int count)
    {
        // Later checks read the item, so an unknown id ends the method here.
        if (!check.Follow(row, itemId, defs.InventoryItemDefDict, out var item))
            return false;

        check.Need(count >= 1, row, $"gives {count} of '{itemId}'");
        // A count of 3 is fine for a stack, but three copies of anything else need three rows.
        check.Need(item.Stackable || count <= 1, row, $"'{itemId}' does not stack: each copy takes a row");
        // Any one of three things is enough: the item stacks, its copies have no limit, or a
        // compensation is defined for it.
        bool alwaysArrives = item.Stackable || item.UnlimitedCount || defs.ItemCompensationDefDict.ContainsKey(itemId);
        check.Need(alwaysArrives, row, $"a player who has '{itemId}' already would get nothing: it needs a compensation");
        check.Need(itemId != CurrencyConstants.HolidayCurrencyItemId, row, $"'{itemId}' arrives only during an event");
        check.Need(item.Type != nameof(InventoryItemType.RotateShop), row, $"'{itemId}' works only when it is bought");
        // True even when a demand above failed, because the item was found.
        return true;
    }
}
