using TamberLib.State.Commands;
using TamberLib.Tables;
using Vantor.Interface;
using Zeph.Hangar;
using Zeph.Hangar.Upgrades;
using Zeph.Pass;
using Zeph.Pass.Windows;
using Zeph.Profile.Challenges;
using Zeph.Shop;
using Zeph.Signals;

namespace Zeph.Tests.Pass;

/// <summary>Ways to put a player somewhere on the path or in a season.</summary>
static class Seasoned
{
    /// <summary>A new player in port on a date, who has completed this many stages of the rookie path.</summary>
    public static BootedGame Start(DateTime? date = null, int stages = 0, string? folder = null)
    {
        var game = BootedGame.At(date ?? Shopping.Noon, folder);
        game.WalkStages(stages);
        return game;
    }

    extension(BootedGame game)
    {
        public BattlePassService Pass => game.Get<BattlePassService>();
        public RookiePathService Path => game.Get<RookiePathService>();
        public BattlePassPanel PassScreen => game.Get<BattlePassPanel>();

        public int ProgressOf(string challengeId) => game.Get<ChallengeService>().GetChallengeProgress(challengeId);

        public void Complete(string challengeId)
        {
            SharedLogicCommand.ChallengeModule.ForceCompleteChallenge(challengeId, silent: false);
            game.App.Step(2);
        }

        public void WalkStages(int count)
        {
            foreach (var stage in game.Path.RookiePathStages.Where(stage => !game.Path.GetStageClaimed(stage.Id)).Take(count))
            {
                foreach (var challenge in stage.Challenges)
                {
                    SharedLogicCommand.ChallengeModule.ForceCompleteChallenge(challenge.Id, silent: true);
                    game.Path.ClaimChallengeReward(stage.Id, challenge.Id);
                }

                game.Path.ClaimStageReward(stage.Id);
                game.CloseWindows();
            }
        }

        public void ReachLevel(int level) => game.Give(
            CurrencyConstants.BattlePassExperienceItemId, game.Pass.GetLevelRequiredExperience(level) - game.Pass.CurrentBPExperience);

        /// <summary>Opens the screen of the pass by its tile, past the window that presents the season.</summary>
        public BattlePassPanel OpenPass(BattlePassTab tab = BattlePassTab.Rewards)
        {
            game.Click(game.Get<MenuBattlePassService>().PortWidget!.MainButton);
            if (game.Window<BattlePassOpeningWindow>() is { } opening)
                game.Click(opening.OkButton);
            game.Click(game.PassScreen.BattlePassTabGroup[tab.ToString()]);
            return game.PassScreen;
        }

        /// <summary>Presses a button that buys, confirms, and closes what follows.</summary>
        public void Buy(Button button)
        {
            game.Click(button);
            game.Click(game.InFront<ConfirmPurchaseItemsWindow>().BuyButton);
            game.CloseWindows();
        }

        /// <summary>Puts an owned item into the slot that is chosen on the equipment screen.</summary>
        public void Fit(string templateId)
        {
            game.Click("Replace");
            game.Click(game.Get<ChangeSlotMenuService>().GetFirstFreeInventoryItemView(templateId)!);
            game.Click(game.Get<ChangeSlotPanel>().ConfirmButton);
        }

        /// <summary>
        /// Spins the wheel for the weapon that is chosen on the equipment screen, until it has succeeded this many times.
        /// </summary>
        public void UpgradeDamage(int times)
        {
            var successes = game.Collect<SuccessUpgradeSignal>();
            game.Click(game.Get<ShipManagePanel>().ItemInfoWidget.GetStatUpgradeView("ProjectileDamage")!.UpgradeButton);
            var window = game.InFront<UpgradeItemWindow>();
            for (int spins = 0; successes.Count < times; spins++)
            {
                Assert.True(spins < 20, "No upgrade succeeds");
                game.Click(window.UpgradeButton);
                game.RunUntil(() => !window.IsSpinning);
            }

            game.CloseWindows();
        }
    }
}
