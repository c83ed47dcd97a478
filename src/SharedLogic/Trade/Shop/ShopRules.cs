/*
 * Checks the shop tables against each other and reports each broken rule with the row or page that
 * it concerns. Check first looks at single rows (prices, pack lines, requirements) and then at
 * what only shows across tables: unlock order, circles of exchange, the rows of the currency shop
 * and the pools of the daily shop. Nothing is changed or repaired, and a failed check does not
 * stop the later ones, so these must cope with rows that are already known to be wrong. FindSold
 * stands apart from this and gathers the ids that screens sell.
 */
using System.Globalization;
using TamberLib.Fleet.Upgrades;
using TamberLib.Progress.BattlePass;
using TamberLib.Tables;
using TamberLib.Tables.Defs;

namespace TamberLib.Trade.Shop;

/// <summary>Checks the goods of the shops.</summary>
sealed class ShopRules : DefinitionRules
{
    /// <summary>How many cards fit in a row with their ribbons, in every language and in a window 1024 pixels wide.</summary>
    const int MaxPacks = 5, MaxPacksOfKeys = 3;

    /// <summary>The shop items that screens refer to by name.</summary>
    static readonly string[] _Named =
    [
        RotatableShopModule.RotateItemId, BattlePassModule.RefreshItemId, BattlePassModule.SkipChallengeItemId,
        ItemConstants.TokenBattlePassId, ItemConstants.TokenBattlePassEliteId, ItemConstants.BattlePassSeasonEndId,
        CurrencyConstants.BattlePassExperienceSmallPack, CurrencyConstants.BattlePassExperienceMediumPack,
        CurrencyConstants.BattlePassExperienceBigPack,
    ];

    /// <summary>Each of these has a row of cards in a shop.</summary>
    static readonly string[] _SoldCurrencies =
    [
        CurrencyConstants.HardCurrencyItemId, CurrencyConstants.SoftCurrencyItemId, CurrencyConstants.UpgradeCurrencyItemId,
        CurrencyConstants.CurrencyUpgradeBoostItemId, CurrencyConstants.NormalRouletteKeyId, CurrencyConstants.PremiumRouletteKey,
    ];

    /// <summary>The keys of the roulettes are sold on a page of their own, with a row for each kind.</summary>
    static readonly string[] _Keys = [CurrencyConstants.NormalRouletteKeyId, CurrencyConstants.PremiumRouletteKey];

    /// <summary>
    /// Decided by the two ids alone: an item without a currency is free even if its PriceItemCount
    /// is above 0.
    /// </summary>
    public static bool IsFree(ShopItemDef item) => item is { IAPId: "", PriceItemId: "" };

    /// <summary>
    /// The shop items that some screen sells. Promo codes can give others as well, so not every shop item has to be among them.
    /// </summary>
    [UnusedByGame]
    public static HashSet<string> FindSold(Definitions defs) =>
    [
        .. _Named,
        .. defs.EquipmentItemDefs.Select(item => item.Id),
        .. defs.PawnTypeDefs.Select(ship => ship.Id),
        .. defs.IAPShopItemDefs.Select(card => card.Id),
        .. defs.RotatableShopSlotPoolDefs.Select(entry => entry.ShopItemId),
        .. defs.OfferContentDefs.Select(content => content.ShopId),
        .. defs.StartShipDefs.Select(ship => ship.PremiumPackId),
        .. defs.MergeLevelDefs.Select(tier => ItemMergeModule.GetMergePriceId(tier.MergeTier)),
        .. defs.ShopItemPackDefs.Where(line => line.ItemId == RotatableShopModule.RotateItemId).Select(line => line.PackId),
    ];

    protected override void Check()
    {
        // A lookup keeps the order of the table, so the first line of a pack here is also its
        // first row there.
        var packs = Defs.ShopItemPackDefs.ToLookup(line => line.PackId);
        foreach (string id in _Named)
            NeedOfPage(Defs.ShopItemDefDict.ContainsKey(id), "ShopItems", $"the game needs a shop item '{id}'");
        foreach (var item in Defs.ShopItemDefs)
            CheckPrice(item);
        // First() cannot fail, as the pack contains at least the line being checked.
        foreach (var line in Defs.ShopItemPackDefs)
            CheckPackLine(line, packs[line.PackId].First());
        foreach (var requirement in Defs.ItemBuyRequirementDefs)
            CheckRequirement(requirement);
        CheckFirstShips();

        CheckExchanges();
        CheckCurrencyShop(packs);
        CheckDailyShop();
    }

    /// <summary>
    /// An item falls into one of three cases: real money, free, or a price in a currency. One with
    /// a currency and a count of 0 fails the third case, and its currency is then not looked up.
    /// </summary>
    void CheckPrice(ShopItemDef item)
    {
        if (item.IAPId.Length > 0)
        {
            Need(item.PriceItemId.Length == 0, item, "costs real money, so it cannot have another price");
            Follow(item, item.IAPId, Defs.IapRealPointsDefDict, out _);
        }
        else if (IsFree(item))
        {
            CheckGift(item);
        }
        else if (Need(item.PriceItemCount > 0, item, "is free, so it cannot name a currency")
            && Follow(item, item.PriceItemId, Defs.InventoryItemDefDict, out var currency))
        {
            // A purchase compares the price with the count of a single inventory entry, so what is
            // paid with has to stack.
            Need(currency is { Type: ItemConstants.CurrencyType, Stackable: true }, item, $"'{currency.Id}' is not a currency");
        }
    }

    /// <summary>Only the daily shop and the currency shop count what they give away.</summary>
    void CheckGift(ShopItemDef item)
    {
        // ShopModule refuses a free item that neither of these shops has.
        bool isCounted = Defs.IAPShopItemDefDict.ContainsKey(item.Id) || Defs.RotatableShopSlotPoolDefs.Exists(entry => entry.ShopItemId == item.Id);
        Need(isCounted, item, "is free, but no shop that gives it once a day has it");
        // The twin has an id of its own, so the listing of the original does not cover it.
        Need(!Defs.GenerateShopItemDefs.Exists(twin => twin.OriginShopItemId == item.Id), item,
            "is free, so nothing would ever give its twin");
    }

    /// <summary>
    /// The line is compared with the first of its pack by reference, so a holiday line fails when
    /// it is the first row itself, not when it merely looks the same.
    /// </summary>
    void CheckPackLine(ShopItemPackDef line, ShopItemPackDef firstOfPack)
    {
        Follow(line, line.PackId, Defs.ShopItemDefDict, out _);
        if (line.ItemId == RotatableShopModule.RotateItemId)
            Need(line.Count == 1, line, "one rotation uses up all of these that the player has");
        else if (line.ItemId == CurrencyConstants.HolidayCurrencyItemId)
            Need(line.Count > 0 && line != firstOfPack, line, "holiday tokens can only be a bonus to something else");
        else
            NeedGift(line, line.ItemId, line.Count);
    }

    void CheckRequirement(ItemBuyRequirementDef requirement)
    {
        Follow(requirement, requirement.TemplateId, Defs.InventoryItemDefDict, out _);
        // The value of a lock is the name of a text, so only levels are parsed.
        if (requirement.RequirementType != RequirementType.AvailabilityLevel)
            return;
        // Accounts begin at level 1 and each row leads to the next, so 3 rows allow levels up to
        // 4.
        int highestLevel = Defs.PlayerLevelDefs.Count + 1;
        bool isLevel = int.TryParse(requirement.Value, CultureInfo.InvariantCulture, out int level) && level <= highestLevel;
        Need(isLevel, requirement, $"'{requirement.Value}' is not a level that an account can reach");
    }

    /// <summary>Equipment must not be offered before the first ship that can carry it.</summary>
    void CheckFirstShips()
    {
        // For each type of slot, the sold ship with an unlocked slot that has the lowest level.
        // Locked ships count as int.MaxValue, so one is chosen only if there is no other.
        var firstShips = Defs.EquipmentSlotDefs
            .Where(slot => !slot.Lock && Defs.ShopItemDefDict.ContainsKey(slot.PawnId))
            .GroupBy(slot => slot.SlotType, slot => slot.PawnId)
            .ToDictionary(kind => kind.Key, kind => kind.MinBy(LevelOf)!);
        foreach (var item in Defs.EquipmentItemDefs)
        {
            // No ship in the shops can carry this type, so there is no level to compare with.
            if (!firstShips.TryGetValue(item.EquipmentSlotType, out string? ship))
                continue;
            int level = LevelOf(ship);
            // If even the first ship is locked, the equipment passes only when it is locked too.
            Need(LevelOf(item.Id) >= level, item, $"unlocks before '{ship}', the first ship with a slot for it, at level {level}");
        }
    }

    /// <summary>The account level from which a template is sold; higher than any level for a locked one.</summary>
    int LevelOf(string templateId)
    {
        // A lock outweighs all levels. Otherwise the strictest level counts, so requirements of 5
        // and 8 give 8, and a template without any gives 1.
        var requirements = Defs.ItemBuyRequirementDefs.FindAll(requirement => requirement.TemplateId == templateId);
        if (requirements.Exists(requirement => requirement.RequirementType == RequirementType.Lock))
            return int.MaxValue;
        return requirements.Select(each => int.TryParse(each.Value, CultureInfo.InvariantCulture, out int level) ? level : 1)
            .DefaultIfEmpty(1).Max();
    }

    /// <summary>
    /// Currencies can be exchanged in one direction only, so that no series of purchases ends with more than it began with.
    /// </summary>
    void CheckExchanges()
    {
        // Groups what can be bought by the currency that pays for it. Packs that are free, cost
        // real money or have no shop item land under the empty key, which the loop skips.
        var bought = Defs.ShopItemPackDefs.ToLookup(line => Defs.ShopItemDefDict.GetValueOrDefault(line.PackId)?.PriceItemId ?? "");
        foreach (var currency in bought.Where(lines => lines.Key.Length > 0))
        {
            foreach (var line in currency)
                Need(!LeadsTo(line.ItemId, currency.Key, []), line, $"'{line.ItemId}' can be changed back into '{currency.Key}'");
        }

        // Follows purchases from one item to the next. If A buys B and B buys A, the search from B
        // meets A and both lines are reported. The visited set ends the search in circles that do
        // not contain the target.
        bool LeadsTo(string from, string to, HashSet<string> visited) =>
            from == to || visited.Add(from) && bought[from].Any(line => LeadsTo(line.ItemId, to, visited));
    }

    void CheckCurrencyShop(ILookup<string, ShopItemPackDef> packs)
    {
        foreach (var card in Defs.IAPShopItemDefs)
        {
            // Skipping empty packs here keeps First() below from throwing.
            if (!Need(packs.Contains(card.Id), card, "is not a shop item with something in it"))
                continue;
            // The first line of a pack decides in which row its card appears.
            string first = packs[card.Id].First().ItemId;
            Need(_SoldCurrencies.Contains(first), card, $"would not be shown anywhere: no shop has a row of cards for '{first}'");
        }

        foreach (string currency in _SoldCurrencies)
        {
            // Empty packs are still among the cards here, hence FirstOrDefault.
            bool isSold = Defs.IAPShopItemDefs.Exists(card => packs[card.Id].FirstOrDefault()?.ItemId == currency);
            NeedOfPage(isSold, "CurrencyShopItems", $"no pack begins with '{currency}'");
            var (page, room) = _Keys.Contains(currency) ? ("the page of the roulettes", MaxPacksOfKeys) : ("the shop", MaxPacks);
            // Cards count in table order, and each one past the limit is reported: with 7 packs of
            // one currency in the shop, the sixth and seventh.
            foreach (var card in Defs.IAPShopItemDefs.Where(card => packs[card.Id].FirstOrDefault()?.ItemId == currency).Skip(room))
                Need(false, card, $"{page} has room for {room} packs of '{currency}'");
        }

        // Shared by all cards, since it remembers the rates it has worked out.
        var rates = new ShopRates(Defs);
        foreach (var card in Defs.IAPShopItemDefs.Where(card => card.Best))
        {
            if (Defs.ShopItemDefDict.GetValueOrDefault(card.Id) is { } item)
                Need(rates.IsBest(item), card, "another pack has more for the money, so it is not the best");
        }

        foreach (var twin in Defs.GenerateShopItemDefs)
        {
            Follow(twin, twin.OriginShopItemId, Defs.ShopItemDefDict, out _);
            // Generated items share one catalogue with those of the table, so their ids must
            // differ.
            string twinId = twin.OriginShopItemId + GenerateShopItemsDoubleRewardProcessor.Suffix;
            Need(!Defs.ShopItemDefDict.ContainsKey(twinId), twin, $"there is a shop item '{twinId}' already");
        }
    }

    void CheckDailyShop()
    {
        // Entries that are switched off are checked as well.
        foreach (var entry in Defs.RotatableShopSlotPoolDefs)
        {
            Follow(entry, entry.ShopItemId, Defs.ShopItemDefDict, out _);
            Need(entry is { Weight: > 0, MaxPurchaseCount: > 0 }, entry, "needs a weight and a maxPurchaseCount above 0");
            Need(Defs.RotatableShopSlotDefs.Exists(slot => slot.PoolId == entry.PoolId), entry, $"no slot shows '{entry.PoolId}'");
            Need(entry.ConditionId.Length == 0 || Defs.ConditionDefs.Exists(row => row.ConditionId == entry.ConditionId), entry,
                $"there is no condition '{entry.ConditionId}'");
        }

        // Any requirement counts, whatever its level, and one restricted line is enough to rule
        // out the whole pack.
        var restricted = Defs.ItemBuyRequirementDefs.Select(requirement => requirement.TemplateId).ToHashSet();
        var restrictedPacks = Defs.ShopItemPackDefs.Where(line => restricted.Contains(line.ItemId)).Select(line => line.PackId).ToHashSet();
        foreach (var slots in Defs.RotatableShopSlotDefs.GroupBy(slot => slot.PoolId))
        {
            // Counts the entries that a new player can get without meeting any condition or
            // requirement. A pool shown by 3 slots needs at least 3 of them; with 2, the last of
            // its slots is reported.
            int openToAll = Defs.RotatableShopSlotPoolDefs.Count(entry =>
                entry is { Enable: true, ConditionId: "" } && entry.PoolId == slots.Key && !restrictedPacks.Contains(entry.ShopItemId));
            Need(openToAll >= slots.Count(), slots.Last(), $"would stay empty for a new player: '{slots.Key}' has too little");
        }
    }
}
