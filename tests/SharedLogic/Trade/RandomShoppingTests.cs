/*
 * Presses thousands of random commands on one player and checks that the state stays consistent.
 * Shop plays a whole run from a fixed seed: it moves the clock, lets Press choose and run one
 * command, fires the events and now and then restarts the player. It then checks the rules that
 * tie items, slots, ships and upgrades together, and returns the hash of the state. The test
 * compares the hashes of two runs that differ only in how often they restart.
 */
using TamberLib.Fleet.Equipment;
using TamberLib.Fleet.Inventory;
using TamberLib.Fleet.Ships;
using TamberLib.Fleet.Upgrades;
using TamberLib.State.Commands;
using TamberLib.Trade.Offers;
using static TamberLib.Trade.Captain;

namespace TamberLib.Trade;

/// <summary>A rich player presses everything at random, with stale ids and a clock that jumps both ways.</summary>
public sealed class RandomShoppingTests
{
    const int Commands = 3000;

    /// <summary>
    /// The first run restarts only after its last command, the second also 30 times along the way.
    /// Equal hashes mean that nothing is lost or changed by a restart.
    /// </summary>
    [Fact]
    public void No_command_throws_the_books_stay_sound_and_restarts_change_nothing() =>
        Assert.Equal(Shop(restartEvery: Commands), Shop(restartEvery: 97));

    static int Shop(int restartEvery)
    {
        using var player = new TestPlayer();
        // The fixed seed gives both runs the same presses, without which their hashes could not be
        // compared.
        var dice = new SeededRandom(7);
        foreach (string currency in new[] { Silver, Gold, Alloy, Overdrive, "experience" })
            player.Give(currency, currency == Silver ? 40_000_000 : 60_000);

        for (int command = 1; command <= Commands; command++)
        {
            // Steps reach up to ten hours back but further ahead, so the clock drifts forward
            // overall.
            player.Now += TimeSpan.FromHours(dice.Range(-10, 14));
            Press(player, ref dice);
            player.FireEvents();
            if (command % restartEvery == 0)
                player.Restart();
        }

        var items = player.Inventory.State.States;
        var slots = player.Get<EquipmentModule>().SlotStates.Values;
        Assert.All(items.Values, item => Assert.True(item.Count >= 0));
        // Equipped items must still exist, so merging or removing one has to clear its slot. No
        // item may sit in two slots.
        Assert.All(slots, slot => Assert.Contains(slot.ItemId, items.Keys));
        Assert.Distinct(slots.Select(slot => slot.ItemId));
        // A player may have only one ship of each template.
        Assert.Distinct(player.Get<ShipModule>().ShipItems.Select(player.Inventory.GetTemplateId));
        // Upgrade state may not outlive its item.
        Assert.Empty(player.Get<UpgradeItemModule>().State.States.Keys.Except(items.Keys));
        return player.Logic.GetStateControlHash();
    }

    /// <summary>
    /// Draws all arguments first and then picks one button, so a press uses the dice in the same
    /// way whichever command it runs. The dice go by ref so that the next press continues the
    /// sequence.
    /// </summary>
    static void Press(TestPlayer player, ref SeededRandom dice)
    {
        var defs = player.Defs;
        int idsSoFar = (int)player.Get<IdAllocationModule>().State.LastAllocatedId;
        // The range starts at 0 and reaches past the last allocated id, so some ids belong to no
        // item.
        string item = dice.Range(0, idsSoFar + 3).ToString(), other = dice.Range(0, idsSoFar + 3).ToString();
        string slot = dice.Chance(0.1f) ? ShipEquipStrategy.ShipSlot : dice.Pick(defs.EquipmentSlotDefs).Id;
        string stat = dice.Pick(defs.UpgradeDefs).StatId, goods = dice.Pick(defs.ShopItemDefs).Id, offer = dice.Pick(defs.OfferDefs).Id;
        // Amounts of zero and below are included, as bad input has to be refused without an
        // exception. They also make the offer commands take a shop item's id in place of an
        // offer's.
        int amount = dice.Range(-2, 5);
        Action[] buttons =
        [
            () => SharedLogicCommand.ShopModule.PurchaseItem(goods),
            () => SharedLogicCommand.IAPShopModule.PurchaseIAP(offer, "zeph." + offer, null),
            () => SharedLogicCommand.StartShipModule.AddStartShip(goods),
            () => SharedLogicCommand.EquipmentModule.EquipItem(item, slot),
            () => SharedLogicCommand.EquipmentModule.UnEquipItem(player.ItemIn(slot) ?? item, slot),
            () => SharedLogicCommand.UpgradeItemModule.Upgrade(
                item, stat, player.Get<UpgradeItemModule>().GetPossibleUpgradeId(item, stat)),
            () => SharedLogicCommand.UpgradeItemModule.Upgrade(item, stat, amount),
            () => SharedLogicCommand.UpgradeItemModule.AddUpgradeChance(item, stat),
            () => SharedLogicCommand.ItemMergeModule.MergeItems(item, other),
            () => SharedLogicCommand.DropRouletteModule.RotateNormalRoulette(amount),
            () => SharedLogicCommand.DropRouletteModule.RotatePremiumRoulette(amount),
            () => SharedLogicCommand.BaseOffersModule.OfferLifetimeTimerExpired(amount > 0 ? offer : goods),
            () => SharedLogicCommand.BaseOffersModule.OfferCooldownTimerExpired(amount > 0 ? offer : goods),
            () => SharedLogicCommand.BaseOffersModule.PurgeOffer(amount > 0 ? offer : goods),
            () => SharedLogicCommand.BaseOffersModule.AddTrigger(Triggers.EnterPortTrigger, amount),
            SharedLogicCommand.DropRouletteModule.RefreshDropRoulette,
            SharedLogicCommand.RotatableShopModule.TryFreeRotate,
            SharedLogicCommand.RotatableShopModule.TryRotate,
            SharedLogicCommand.ZephShopModule.TryFreeRotateShop,
        ];
        // Only the chosen action runs, so lookups inside the others, such as GetPossibleUpgradeId,
        // are not made.
        dice.Pick(buttons)();
    }
}
