/*
 * Checks the economy content in two ways. One test hands a table of deliberate mistakes, each an
 * edit to a Definitions object, to DefinitionsTests.FindsAll. The others read the shipped
 * definitions and look for priced packs with no place of sale, daily deals that are not cheaper
 * than the shop, and ships or fittings that only real money could buy. They join the tables by id:
 * a pack line's PackId is the id of a shop item, and a currency card has the id of the pack it
 * sells.
 */
using TamberLib.Fleet.Equipment;
using TamberLib.Fleet.Inventory;
using TamberLib.Fleet.Ships;
using TamberLib.Tables.Defs;
using TamberLib.Trade.Offers;
using TamberLib.Trade.Shop;
using static TamberLib.Trade.Captain;

namespace TamberLib.Trade;

public sealed class EconomyDefinitionsTests
{
    /// <summary>
    /// Edits pick rows by position or by the first match, so [^9] is the ninth row from the end and
    /// may become another row when content is added or sorted. One edit may stand twice with
    /// different reasons: featuring the offer to all must bring up both that it would come back for
    /// ever and that the port would not show it yet.
    /// </summary>
    static readonly (Action<Definitions> Slip, string File, string Reason)[] _Slips =
    [
        (defs => defs.InventoryItemDefDict[Gold].Stackable = false, "Items/currency_hard", "must be a stackable Currency"),
        (defs => defs.ItemCompensationDefDict[Tarrick].CompensationCount = 99_000, "Items/" + Tarrick, "less than the price"),
        (defs => defs.EquipmentSlotDefDict[TarrickGunSlot].DefaultItem = Helicopter, "Items/" + Tarrick, "does not fit a Turret slot"),
        (defs => defs.StartShipDefs[0].PremiumPackId = "nothing", "StartShips", "is not a shop item that contains it"),
        (defs => defs.MergeLevelDefs.RemoveAt(0), "Items/" + Helicopter, "no levels for tier 1"),
        (defs => defs.ConfigDefs.Find(row => row.Key == "UpgradeMergeableItemIntrp")!.Value = "5", "Configs", "too steep"),
        (defs => defs.ShopItemDefDict["merge_1"].PriceItemCount = 0, "ShopItems", "is free"),
        (defs => defs.ShopItemDefDict["merge_1"].PriceItemId = "", "ShopItems", "no shop that gives it once a day has it"),
        (defs => defs.ShopItemPackDefs[0].ItemId = "gold", "ShopItemPacks", "there is no InventoryItemDef 'gold'"),
        (defs => defs.ShopItemPackDefs.Find(line => defs.ShopItemDefDict[line.PackId].PriceItemId == Silver)!.ItemId = Gold, "ShopItemPacks",
            "changed back"),
        (defs => defs.ItemBuyRequirementDefs.RemoveAll(row => row.TemplateId == "weapon_missile_l_colvane"),
            "Items/weapon_missile_l_colvane", "unlocks before"),
        (GiveWhatNoShipCarries, "BattlePassRewards", "'weapon_mine_s_graspin' cannot be fitted to any ship"),
        (defs => defs.InventoryItemDefDict[Gun].Enabled = false, "Items/" + Gun, "is withdrawn"),
        (defs => defs.ItemCompensationDefDict[Velnar].Id = Gun, "Items/" + Velnar, "only ships are paid out"),
        (defs => defs.IAPShopItemDefs[0].Id = "merge_1", "CurrencyShopItems", "is not a shop item with something in it"),
        (defs => defs.IAPShopItemDefs[1].Id = Velnar, "CurrencyShopItems", "would not be shown anywhere"),
        (defs => defs.IAPShopItemDefs.Find(card => card.Id == "overdrive_1")!.Best = true, "CurrencyShopItems",
            "(overdrive_1): another pack has more for the money"),
        (defs => LastOnCard(defs, Silver).ItemId = "roulette_key_normal", "CurrencyShopItems", "the page of the roulettes has room for 3"),
        (defs => LastOnCard(defs, Overdrive).ItemId = Alloy, "CurrencyShopItems", "the shop has room for 5"),
        (defs => defs.RotatableShopSlotDefs[0].PoolId = "nothing", "RotatableShopSlots", "would stay empty"),
        (defs => defs.ConditionDefs.FindAll(row => row.Condition == "PlayerLevelMoreThan").ForEach(row => row.Argument = "0"),
            "OfferContents", "is locked at level 1"),
        (defs => defs.ConditionDefs[0].Operator = "and", "Conditions", "needs the operator"),
        (defs => defs.ConditionDefs[2].Argument = "ten", "Conditions", "'ten' is not a whole number"),
        (defs => defs.ConditionDefs[3].Condition = "LevelBelow", "Conditions", "there is no test 'LevelBelow'"),
        (defs => OfferToAll(defs).Featured = true, "Offers", "would come back for ever"),
        (defs => OfferToAll(defs).Featured = true, "Offers", "the port would not show it yet"),
        (defs => defs.OfferDefs[0].LastPriceMultiplier = 99, "Offers", "its discount can be"),
        (defs => defs.OfferDefs[^1].Priority = 500, "Offers", "no slot takes"),
        (defs => defs.ShopItemPackDefs.Find(line => line.PackId == OfferToAll(defs).Id)!.ItemId = "roulette_key_normal",
            "OfferContents", "may still be useless"),
        (defs => defs.OfferContentDefs[^1].ShopId = "nothing", "OfferContents", "there is no ShopItemDef 'nothing'"),
        (defs => defs.ShopItemPackDefs.RemoveAll(line => line.PackId == "offer_foundry"), "OfferContents", "would get nothing"),
        (defs => defs.GenerateShopItemDefs[0].OriginShopItemId = "gold", "GenerateShopItems", "there is no ShopItemDef 'gold'"),
        (defs => defs.BattleQualityDefs[0].AchievementMaxScore = 0, "BattleQualityConfigs", "must be above 0"),
        (defs => defs.DropRouletteDefs[^1].SeasonId = 0, "DropRoulettes", "seasons count from 1"),
        (defs => defs.DropRouletteDefs[0].SeasonId = 2, "DropRoulettes", "season 1 needs exactly one Normal roulette"),
        (defs => defs.DropRoulettePoolDefs[1].Amount = 2, "DropRoulettePools", "does not stack"),
        (defs => defs.DropRoulettePoolDefs[^9].ItemTypeId = defs.DailyRewardDefs[^1].ItemId, "DropRoulettePools", "among the daily gifts"),
        (defs => defs.DropRoulettePoolDefs[^7].ItemTypeId = "camo_storm_band", "DropRoulettePools", "comes with the first ship"),
        (defs => defs.HolidayRewardDefs[^2].ItemId = "weapon_missile_m_velkar", "HolidayCalendar", "must be bought on the rookie path"),
    ];

    /// <summary>What the last card of a currency sells.</summary>
    static ShopItemPackDef LastOnCard(Definitions defs, string currency) =>
        defs.ShopItemPackDefs.FindLast(line => line.ItemId == currency && defs.IAPShopItemDefDict.ContainsKey(line.PackId))!;

    /// <summary>
    /// An offer without a ConditionId has no condition to meet. The first such offer is taken, and
    /// the rows that use it need at least one to exist.
    /// </summary>
    static OfferDef OfferToAll(Definitions defs) => defs.OfferDefs.Find(offer => offer.ConditionId.Length == 0)!;

    /// <summary>
    /// Takes two edits, because the reward is a mistake only when no slot can hold it: the first
    /// reward becomes a mine, then each NavalMine slot is locked. FindAll returns the same slot
    /// objects, so the definitions themselves change.
    /// </summary>
    static void GiveWhatNoShipCarries(Definitions defs)
    {
        defs.BattlePassRewardDefs[0].ItemId = "weapon_mine_s_graspin";
        defs.EquipmentSlotDefs.FindAll(slot => slot.SlotType == EquipmentSlotType.NavalMine).ForEach(slot => slot.Lock = true);
    }

    [Fact]
    public void The_check_names_each_mistake_with_its_file() => DefinitionsTests.FindsAll(_Slips);

    /// <summary>
    /// Runs the search twice: the shipped content must give no findings, and a copy with one card
    /// taken away must give exactly one. The second run proves that the search can find something.
    /// </summary>
    [Fact]
    [Trait("Checks", "content")]
    public void Every_priced_pack_is_sold_somewhere()
    {
        const string OnlyByCode = "code_";
        Findings.AssertNone([.. FindUnsold(TestPlayer.ShippedDefinitions)]);

        // Loaded separately, because the edit below must not reach the shipped definitions that
        // the other tests read.
        var slip = Definitions.Load(ContentFiles.Shipped);
        // The id is taken before the card is removed, since LastOnCard looks only among packs that
        // have a card.
        string pack = LastOnCard(slip, Silver).PackId;
        slip.IAPShopItemDefs.RemoveAll(card => card.Id == pack);
        // The parentheses make the match exact: "(gold_1)" is not found in a message about
        // "(gold_10)".
        Assert.Contains($"({pack})", Assert.Single(FindUnsold(slip)));

        // ExceptBy drops the shop items whose ids FindSold returns. Of the rest, free ones and
        // those with the promo code prefix are allowed to have no place of sale.
        static IEnumerable<string> FindUnsold(Definitions defs) =>
            from item in defs.ShopItemDefs.ExceptBy(ShopRules.FindSold(defs), item => item.Id)
            where !ShopRules.IsFree(item) && !item.Id.StartsWith(OnlyByCode, StringComparison.Ordinal)
            select $"{defs.PlaceOf(item)} ({item.Id}): is sold nowhere: it needs a row in CurrencyShopItems, RotatableShopSlotPools or "
                + $"OfferContents, or an id that begins with {OnlyByCode} if only promo codes give it";
    }

    [Fact]
    [Trait("Checks", "content")]
    public void Every_daily_deal_asks_less_than_the_shop()
    {
        var defs = TestPlayer.ShippedDefinitions;
        // Takes the first line of each pooled pack and keeps it only if the item is also sold
        // under its own id, as that shop item supplies the usual price. Each pool entry needs a
        // pack line, or the filter would fail on null.
        var deals = defs.RotatableShopSlotPoolDefs.Select(entry => defs.ShopItemPackDefs.Find(line => line.PackId == entry.ShopItemId)!)
            .Where(line => defs.ShopItemDefDict.ContainsKey(line.ItemId)).ToList();

        // Assert.All passes on an empty list, so without this line the test would succeed with
        // nothing compared.
        Assert.NotEmpty(deals);
        Assert.All(deals, line =>
        {
            ShopItemDef deal = defs.ShopItemDefDict[line.PackId], usual = defs.ShopItemDefDict[line.ItemId];
            // Prices can be compared only in the same currency and for a single piece.
            Assert.Equal((usual.PriceItemId, 1), (deal.PriceItemId, line.Count));
            // Both ends are included: against a usual price of 100, a deal may cost 1 to 99, while
            // 0 and 100 fail.
            Assert.InRange(deal.PriceItemCount, 1, usual.PriceItemCount - 1);
        });
    }

    [Fact]
    [Trait("Checks", "content")]
    public void Every_ship_and_all_that_fits_one_can_be_had_without_real_money()
    {
        var defs = TestPlayer.ShippedDefinitions;
        // Starts from what is in packs without an IAPId; merging adds to this set below.
        var reachable = defs.ShopItemPackDefs.Where(line => defs.ShopItemDefDict[line.PackId].IAPId == "")
            .Select(line => line.ItemId).ToHashSet();
        // The filter runs lazily, so it sees results added by earlier rows. With A reachable, the
        // rows A to B and B to C add both B and C; in the opposite order C would be missed, so
        // lower tiers must come first in MergeMapDefs.
        foreach (var merge in defs.MergeMapDefs.Where(merge => reachable.Contains(merge.Source)))
            reachable.Add(merge.Result);

        // Camouflage is added by hand so that it counts even if no slot row has that type; the set
        // absorbs a duplicate. Ability is taken out, which frees such items from the demand.
        var slotTypes = defs.EquipmentSlotDefs.Select(slot => slot.SlotType).Append(EquipmentSlotType.Camouflage).ToHashSet();
        slotTypes.Remove(EquipmentSlotType.Ability);
        var wanted = defs.InventoryItemDefs
            .Where(item => item.Enabled && (ShipModule.IsShipItemDef(item) || Fits(item))).Select(item => item.Id);
        // Keeps the list of exceptions honest: an item in NeverSold that has become reachable
        // fails the test until it is taken off the list.
        Assert.DoesNotContain(TestPlayer.NeverSold, reachable.Contains);
        Findings.AssertNone(
        [
            .. from id in wanted.Except(reachable).Except(TestPlayer.NeverSold)
               select $"content/Items/{id}.json: can't be had without real money: it needs a price, or a tier that merges to it",
        ]);

        // An item without an EquipmentItemDef fits nothing and is not asked for, unless it is a
        // ship.
        bool Fits(InventoryItemDef item) =>
            defs.EquipmentItemDefDict.TryGetValue(item.Id, out var def) && slotTypes.Contains(def.EquipmentSlotType);
    }
}
