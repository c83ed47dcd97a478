/*
 * Checks the table of daily gifts against the way DailyRewardModule pays it. Check looks at each
 * row by itself, then at items that players could also win or buy elsewhere, and last at the first
 * gift of the start pool together with the slots of the start ships. FindCommonItems gives the
 * second part pairs of an item and its origin, and the origin becomes part of the message.
 */
using TamberLib.Fleet.Equipment;
using TamberLib.Progress.Challenges;
using TamberLib.Tables.Defs;
using TamberLib.Trade.Shop;

namespace TamberLib.Progress.DailyRewards;

/// <summary>Every step must be reachable, and the first must suit the lesson on fitting a weapon.</summary>
sealed class DailyRewardRules : DefinitionRules
{
    protected override void Check()
    {
        HashSet<(string, int)> steps = [];
        foreach (var row in Defs.DailyRewardDefs)
        {
            // The module pays the first row whose step is above LastStep, which is 0 before the
            // first claim. A row with step 0 is therefore not reached, and of two rows with step 3
            // the second is passed over once LastStep is 3. Add returns false for such a repeat.
            // The pool is part of the key, so each pool counts its own steps.
            Need(row.Step >= 1 && steps.Add((row.PoolId, row.Step)), row, "a step counts from 1 and has one row, or it is never paid");
            NeedGift(row, row.ItemId, row.ItemCount);
        }

        CheckOtherPrizes();

        // The lowest step is what a new player gets first, wherever its row stands in the table.
        var first = Defs.DailyRewardDefs.Where(row => row.PoolId == DailyRewardModule.StartDailyRewardPool).MinBy(row => row.Step);
        bool fitsTurret = Defs.EquipmentItemDefDict.GetValueOrDefault(first?.ItemId ?? "")?.EquipmentSlotType == EquipmentSlotType.Turret;
        NeedOfPage(fitsTurret,
            "DailyRewards", $"the pool '{DailyRewardModule.StartDailyRewardPool}' must begin with a weapon for a turret");
        foreach (var ship in Defs.StartShipDefs)
        {
            // One open turret slot is enough; a locked one does not count.
            bool hasTurret = Defs.EquipmentSlotDefs
                .Exists(slot => slot.PawnId == ship.Id && slot is { SlotType: EquipmentSlotType.Turret, Lock: false });
            Need(hasTurret, ship, "needs a turret slot for the first daily gift");
        }
    }

    /// <summary>What every player gets must not also be a prize of passes, roulettes or events, nor sold for real money.</summary>
    void CheckOtherPrizes()
    {
        // Only items that the inventory table knows as not stackable are compared, so stackable
        // goods may be a gift and a prize at once. An item with several origins keeps them all,
        // and the message names the first.
        var common = FindCommonItems().Where(item => Defs.InventoryItemDefDict.GetValueOrDefault(item.ItemId) is { Stackable: false })
            .ToLookup(item => item.ItemId, item => item.Origin);
        List<(object Row, string ItemId)> prizes =
        [
            .. Defs.BattlePassRewardDefs.Select(reward => (reward, reward.ItemId)),
            .. Defs.DropRoulettePoolDefs.Select(prize => (prize, prize.ItemTypeId)),
            .. Defs.HolidayRewardDefs.Select(reward => (reward, reward.ItemId)),
            .. Defs.ShopItemPackDefs.Where(IsForMoney).Select(line => (line, line.ItemId)),
        ];
        foreach (var (row, itemId) in prizes)
            Need(!common.Contains(itemId), row, $"'{itemId}' {common[itemId].FirstOrDefault()}, so every player has it");

        bool IsForMoney(ShopItemPackDef line) => Defs.ShopItemDefDict.GetValueOrDefault(line.PackId) is { IAPId.Length: > 0 };
    }

    /// <summary>What no player can miss, with where it comes from.</summary>
    IEnumerable<(string ItemId, string Origin)> FindCommonItems()
    {
        foreach (var gift in Defs.DailyRewardDefs)
            yield return (gift.ItemId, "is among the daily gifts");

        var ships = Defs.StartShipAdditionalItemDefs.ToLookup(row => row.ItemId, row => row.ShipId);
        // An item is common when it has as many rows as there are start ships: with 3 ships, 3
        // rows count and 2 do not.
        foreach (var item in ships.Where(item => item.Count() == Defs.StartShipDefs.Count))
            yield return (item.Key, "comes with the first ship");

        foreach (var purchase in Defs.RookiePathChallengeDefs.Where(row => row.ChallengeType == ChallengeType.BuyItem))
            yield return (purchase.ParameterValue, "must be bought on the rookie path");
    }
}
