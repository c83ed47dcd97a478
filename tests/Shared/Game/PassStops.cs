/*
 * Lists the stops of the pass and brings the player's season far enough on for them to have
 * something to show. Opening a stop runs Advance first, then switches to the page of the pass, and
 * for a window schedules it over the Rewards tab. Services come from the composition root, so its
 * container must be ready before a stop is opened.
 */
using Quill.Composition;
using Quill.UI.Windows;
using TamberLib.Fleet.Inventory;
using TamberLib.Progress.Challenges;
using TamberLib.State.Commands;
using TamberLib.Tables;
using Zeph.Pass;
using Zeph.Pass.Windows;
using Zeph.Signals;
using Zeph.UI;
using Zeph.UI.Windows;

namespace Zeph.Tests.Port;

/// <summary>The pages and windows of the pass, some way into a season.</summary>
public static class PassStops
{
    public const string SkippedQuest = "Deal 12 000 damage with torpedo spreads";

    const int Level = 18, LastClaimedLevel = 16, PointsIntoLevel = 640;

    public static IEnumerable<PortStop> All =>
    [
        new("PassRewards", () => Open(BattlePassTab.Rewards)),
        new("PassChallenges", () => Open(BattlePassTab.Challenges)),
        Window<BuyBattlePassWindow>(),
        Window<BattlePassPurchaseLevelsWindow>(),
        Window<BattlePassOpeningWindow>(),
        Window<BattlePassSeasonEndWindow>(),
        Window<SkipQuestWindow>(new SkipQuestWindow.SetupData(SkippedQuest, "")),
    ];

    /// <summary>Gives the player a level, claimed rewards, and challenges in every phase. Does nothing the second time.</summary>
    public static void Advance()
    {
        var pass = Get<BattlePassService>();
        if (pass.CurrentLevel >= Level)
            return;
        // Counts from the points the player has now, so the total lands 640 past the threshold of
        // level 18 whatever came before.
        int points = pass.GetLevelRequiredExperience(Level) + PointsIntoLevel - pass.CurrentBPExperience;
        Get<InventoryModule>().AddItem(new AddItemRequest(CurrencyConstants.BattlePassExperienceItemId, points));
        // Rewards above level 16 stay unclaimed, so the page has both kinds.
        foreach (var reward in pass.ClaimableRewards.Where(reward => reward.Level <= LastClaimedLevel))
            pass.ClaimBattlePassReward(reward.Id);

        var dailies = pass.CurrentDailyChallenges;
        // Two dailies are completed and only the second is claimed, which leaves the first
        // complete but unclaimed. The list must hold at least two, since dailies[1] is read below.
        foreach (var daily in dailies.Take(2))
            SharedLogicCommand.ChallengeModule.ForceCompleteChallenge(daily.Id, silent: true);
        pass.ClaimChallengeReward(dailies[1].Id);
        SharedLogicCommand.ChallengeModule.AddProgress(new() { ChallengeType = ChallengeType.ApplyDamage, Amount = 2400, Silent = true });
    }

    static void Open(BattlePassTab tab)
    {
        Advance();
        Get<UIPanelService>().SwitchToState<BattlePassUIState>(needSaveHistory: true);
        Get<BattlePassPanel>().Select(tab, immediate: true);
    }

    static PortStop Window<T>(object? setup = null) => new(typeof(T).Name, () =>
    {
        Open(BattlePassTab.Rewards);
        Get<IWindowsService>().ScheduleWindowOpening(typeof(T), WindowsParameters.Default, setup);
    });

    static T Get<T>() where T : class => CompositionRoot.Container.Require<T>();
}
