using System.Globalization;
using TamberLib.Constants;
using TamberLib.Defs;
using TamberLib.Inventory;

namespace TamberLib.Shop;

/// <summary>What the shops demand of their goods.</summary>
sealed class ShopRules : IDefinitionRules
{
    /// <summary>The shop items that screens ask for by name.</summary>
    static readonly string[] _Named =
    [
        RotatableShopModule.RotateItemId, "refresh_daily_challenges", "skip_daily_challenge", ItemConstants.TokenBattlePassId,
        ItemConstants.TokenBattlePassEliteId, ItemConstants.BattlePassSeasonEndId, CurrencyConstants.BattlePassExperienceSmallPack,
        CurrencyConstants.BattlePassExperienceMediumPack, CurrencyConstants.BattlePassExperienceBigPack,
    ];

    /// <summary>Each has a row of cards in a shop.</summary>
    static readonly string[] _SoldCurrencies =
    [
        CurrencyConstants.HardCurrencyItemId, CurrencyConstants.SoftCurrencyItemId, CurrencyConstants.UpgradeCurrencyItemId,
        CurrencyConstants.CurrencyUpgradeBoostItemId, CurrencyConstants.NormalRouletteKeyId, CurrencyConstants.PremiumRouletteKey,
    ];

    public void Check(Definitions defs, DefinitionsCheck check)
    {
        var packs = defs.ShopItemPackDefs.ToLookup(line => line.PackId);
        foreach (string id in _Named)
            check.NeedOfPage(defs.ShopItemDefDict.ContainsKey(id), "ShopItems", $"the game needs a shop item '{id}'");
        foreach (var item in defs.ShopItemDefs)
            CheckPrice(item, defs, check);
        foreach (var line in defs.ShopItemPackDefs)
            CheckPackLine(line, packs[line.PackId].First(), defs, check);
        foreach (var requirement in defs.ItemBuyRequirementDefs)
            CheckRequirement(requirement, defs, check);

        CheckExchanges(defs, check);
        CheckCurrencyShop(packs, defs, check);
        CheckDailyShop(defs, check);
    }

    static void CheckPrice(ShopItemDef item, Definitions defs, DefinitionsCheck check)
    {
        if (item.IAPId.Length > 0)
        {
            check.Need(item.PriceItemId.Length == 0, item, "costs real money, so it can have no other price");
            check.Follow(item, item.IAPId, defs.IapRealPointsDefDict, out _);
        }
        else if (check.Need(item.PriceItemId.Length > 0 && item.PriceItemCount > 0, item, "is free, and could be taken without end")
            && check.Follow(item, item.PriceItemId, defs.InventoryItemDefDict, out var currency))
        {
            check.Need(currency is { Type: ItemConstants.CurrencyType, Stackable: true }, item, $"'{currency.Id}' is no currency");
        }
    }

    static void CheckPackLine(ShopItemPackDef line, ShopItemPackDef firstOfPack, Definitions defs, DefinitionsCheck check)
    {
        check.Follow(line, line.PackId, defs.ShopItemDefDict, out _);
        if (line.ItemId == RotatableShopModule.RotateItemId)
            check.Need(line.Count == 1, line, "one rotation uses up all of these that the player has");
        else if (line.ItemId == CurrencyConstants.HolidayCurrencyItemId)
            check.Need(line.Count > 0 && line != firstOfPack, line, "event tokens are only ever a bonus to something else");
        else
            check.NeedGift(defs, line, line.ItemId, line.Count);
    }

    static void CheckRequirement(ItemBuyRequirementDef requirement, Definitions defs, DefinitionsCheck check)
    {
        check.Follow(requirement, requirement.TemplateId, defs.InventoryItemDefDict, out _);
        if (requirement.RequirementType != RequirementType.AvailabilityLevel)
            return;
        int highestLevel = defs.PlayerLevelDefs.Count + 1;
        bool isLevel = int.TryParse(requirement.Value, CultureInfo.InvariantCulture, out int level) && level <= highestLevel;
        check.Need(isLevel, requirement, $"'{requirement.Value}' is no level that an account can reach");
    }

    /// <summary>Money changes in one direction only, so that no round of purchases can end with more than it began with.</summary>
    static void CheckExchanges(Definitions defs, DefinitionsCheck check)
    {
        var bought = defs.ShopItemPackDefs.ToLookup(line => defs.ShopItemDefDict.GetValueOrDefault(line.PackId)?.PriceItemId ?? "");
        foreach (var currency in bought.Where(lines => lines.Key.Length > 0))
        {
            foreach (var line in currency)
                check.Need(!LeadsTo(line.ItemId, currency.Key, []), line, $"'{line.ItemId}' can be changed back into '{currency.Key}'");
        }

        bool LeadsTo(string from, string to, HashSet<string> visited) =>
            from == to || visited.Add(from) && bought[from].Any(line => LeadsTo(line.ItemId, to, visited));
    }

    static void CheckCurrencyShop(ILookup<string, ShopItemPackDef> packs, Definitions defs, DefinitionsCheck check)
    {
        foreach (var card in defs.IAPShopItemDefs)
            check.Need(packs.Contains(card.Id), card, "is no shop item with something in it");
        foreach (string currency in _SoldCurrencies)
        {
            bool isSold = defs.IAPShopItemDefs.Exists(card => packs[card.Id].FirstOrDefault()?.ItemId == currency);
            check.NeedOfPage(isSold, "CurrencyShopItems", $"no pack begins with '{currency}'");
        }

        foreach (var twin in defs.GenerateShopItemDefs)
        {
            check.Follow(twin, twin.OriginShopItemId, defs.ShopItemDefDict, out _);
            string twinId = twin.OriginShopItemId + GenerateShopItemsDoubleRewardProcessor.Suffix;
            check.Need(!defs.ShopItemDefDict.ContainsKey(twinId), twin, $"there is a shop item '{twinId}' already");
        }
    }

    static void CheckDailyShop(Definitions defs, DefinitionsCheck check)
    {
        foreach (var entry in defs.RotatableShopSlotPoolDefs)
        {
            check.Follow(entry, entry.ShopItemId, defs.ShopItemDefDict, out _);
            check.Need(entry is { Weight: > 0, MaxPurchaseCount: > 0 }, entry, "needs a weight and a maxPurchaseCount above 0");
            check.Need(defs.RotatableShopSlotDefs.Exists(slot => slot.PoolId == entry.PoolId), entry, $"no slot shows '{entry.PoolId}'");
        }

        var restricted = defs.ItemBuyRequirementDefs.Select(requirement => requirement.TemplateId).ToHashSet();
        var restrictedPacks = defs.ShopItemPackDefs.Where(line => restricted.Contains(line.ItemId)).Select(line => line.PackId).ToHashSet();
        foreach (var slots in defs.RotatableShopSlotDefs.GroupBy(slot => slot.PoolId))
        {
            int openToAll = defs.RotatableShopSlotPoolDefs
                .Count(entry => entry.PoolId == slots.Key && entry.Enable && !restrictedPacks.Contains(entry.ShopItemId));
            check.Need(openToAll >= slots.Count(), slots.Last(), $"would stay empty for a new player: '{slots.Key}' has too little");
        }
    }
}
