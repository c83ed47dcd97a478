using System.Globalization;
using TamberLib.Fleet.Equipment;
using TamberLib.Fleet.Inventory;
using TamberLib.Fleet.Ships;
using TamberLib.Progress.BattlePass;
using TamberLib.Progress.Challenges;
using TamberLib.State.Commands;
using TamberLib.Tables;

namespace TamberLib.Simulated;

/// <summary>Reports a simulated player's deeds to the challenges, as the game does for a real player.</summary>
static class DeedReporter
{
    public static void Report(ChallengeType type, int amount, ChallengeParameter qualifier = default, object? value = null) =>
        SharedLogicCommand.ChallengeModule.AddProgress(new ChallengeEvent
        {
            ChallengeType = type,
            Amount = amount,
            Parameters = new() { [qualifier] = Convert.ToString(value, CultureInfo.InvariantCulture) ?? "" },
        });

    /// <summary>From now on reports the deeds that the modules' own events reveal.</summary>
    public static void Follow(TestPlayer player)
    {
        var inventory = player.Get<InventoryModule>();
        var pass = player.Get<BattlePassModule>();
        inventory.ItemsAdded.Subscribe(delivery => delivery.ForEach(added => ReportArrival(player, added)));
        inventory.ItemRemoved.Subscribe((_, item, count) => ReportMoney(ChallengeType.SpendCurrency, item, count));
        inventory.ItemChanged.Subscribe((_, item) =>
            ReportMoney(ChallengeType.HavingCurrency, item, (int)inventory.GetInventoryItemCount(item.Id)));
        pass.ChallengeRewardClaimed.Subscribe((_, _) => Report(ChallengeType.GetRewardChallengeBattlePass, 1));
        pass.BattlePassRewardClaimed.Subscribe((_, _) => Report(ChallengeType.GetRewardBattlePass, 1));
        player.Get<ChallengeModule>().ChallengeCompleted.Subscribe(id =>
        {
            if (pass.IsActiveDailyChallenge(id))
                Report(ChallengeType.CompleteBattlePassTask, 1);
        });
    }

    static void ReportArrival(TestPlayer player, AddItemResponse added)
    {
        var item = player.Defs.InventoryItemDefDict[added.Request.TemplateId];
        ReportMoney(ChallengeType.EarnCurrency, item, added.Count);
        if (!ShipModule.IsShipItemDef(item))
            return;
        for (int rank = 0; rank <= player.Get<ItemRankModule>().GetItemRank(added.ItemId); rank++)
            Report(ChallengeType.BuyRankShip, 1, ChallengeParameter.Rank, rank);
    }

    static void ReportMoney(ChallengeType type, InventoryItemDef item, int amount)
    {
        if (item.Type == ItemConstants.CurrencyType)
            Report(type, amount, ChallengeParameter.ItemId, item.Id);
    }
}
