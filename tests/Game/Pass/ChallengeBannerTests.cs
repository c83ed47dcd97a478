using Quill.Composition;
using Quill.Signals;
using TamberLib.Progress.Challenges;
using TamberLib.Tables;
using Vantor.Interface;
using Zeph.Hud;
using Zeph.Hud.Results;
using Zeph.Localization;
using Zeph.Profile.Challenges;
using Zeph.Signals;

namespace Zeph.Tests.Pass;

/// <summary>Which progress is announced, and how.</summary>
public sealed class ChallengeBannerTests
{
    const string SomeBattles = "quest_0_2";

    [Fact]
    public void Updates_that_wait_become_one_banner_and_only_what_the_player_can_look_up_gets_one()
    {
        using var game = Seasoned.Start().CloseWindows();
        var banner = game.App.Stage.Find<ChallengeNotificationWidget>()!;
        game.RunUntil(() => banner.Current is null);
        game.Get<SignalBus>().FireSignal(new ChestOpenStartSignal());
        Fight(game, battles: 1);
        Fight(game, battles: 2);
        Assert.Null(banner.Current);

        game.Get<SignalBus>().FireSignal(new ChestOpenEndSignal());
        Assert.Equal([("quest_0_0", 0, 1, true), (SomeBattles, 0, 3, false)], Watch(game, banner));
        int wanted = game.Get<ChallengeModule>().GetChallengesDefs(CompositionRoot.Container)[SomeBattles].CollectAmount;
        Fight(game, battles: wanted - 3);
        game.Wait(1.2f);
        Assert.Contains("Rookie path: task complete", game.Words);
        Assert.Equal([(SomeBattles, 3, wanted, true)], Watch(game, banner));
    }

    [Fact]
    public void A_challenge_that_pays_only_with_the_pass_is_announced_only_to_who_has_it()
    {
        using var game = Seasoned.Start(stages: 1).CloseWindows();
        string id = game.Pass.CurrentDailyChallenges.Find(daily => game.Pass.GetDailyChallengeDef(daily.Id)!.IsPremium)!.Id;
        var banners = game.Get<ChallengeNotificationService>();
        Assert.False(banners.CanShowChallengeProgress(id));
        game.Give(ItemConstants.TokenBattlePassId);
        Assert.True(banners.CanShowChallengeProgress(id));
    }

    [Fact]
    public void A_challenge_that_two_deeds_of_one_frame_complete_counts_as_completed_once()
    {
        using var game = Seasoned.Start().CloseWindows();
        var completed = game.Collect<BattlePassChallengeCompleteSignal>();
        for (int battle = 0; battle < 5; battle++)
            game.Get<ChallengeService>().SendProgressEvent(new ChallengeEvent { ChallengeType = ChallengeType.FinishBattle, Amount = 1 });
        game.App.Step(3);
        Assert.NotEmpty(completed);
        Assert.Equal(completed.Distinct().Count(), game.ProgressOf("quest_2_0"));
    }

    [Fact]
    [Trait("Checks", "content")]
    public void Every_challenge_has_a_sentence_and_an_icon_and_every_stage_its_texts()
    {
        using var game = Seasoned.Start();
        var label = Ui.Screen("words").Label("");
        var challenges = game.Get<ChallengeModule>().GetChallengesDefs(CompositionRoot.Container).Values;
        Assert.All(challenges, def => Assert.DoesNotMatch("[{/_]", label.Describes(def).Value));
        Findings.AssertNone(
        [
            .. from def in challenges
               where !Icons.Has(game.Get<ChallengeIconConfig>().GetIcon(def.Id, defaultIcon: ""))
               select $"content/Config/ChallengeIconConfig.json: there is no icon for the challenge '{def.Id}'",
        ]);

        foreach (var stage in game.Path.RookiePathStages)
        {
            label.Says("RookiePathPanel/Brief/" + stage.Id);
            label.Says("RookiePathPanel/Opens/" + game.Path.GetFeatureOpenedBy(stage.Id));
        }
    }

    [Fact]
    public void The_banner_stands_at_the_edge_in_a_battle_and_at_the_foot_only_while_the_result_shows()
    {
        using var battle = TestBattle.TeamBattle(new("tarrick", 0, -260), new("tarrick", 200, -260, Team: 1));
        var banner = battle.App.Stage.Find<ChallengeNotificationWidget>()!;
        battle.Wait(1);
        Assert.False(banner.StandsAtFoot);

        battle.Hurt(player: 1);
        battle.RunUntil(() => banner.StandsAtFoot, limitSeconds: 20);
        Assert.IsType<MatchEndUIState>(battle.Screen);

        battle.Get<ResultPanelSettings>().GoToMenuButton.Click();
        battle.RunUntil(() => !banner.StandsAtFoot, limitSeconds: 20);
    }

    static void Fight(BootedGame game, int battles)
    {
        game.Get<ChallengeService>().SendProgressEvent(new ChallengeEvent { ChallengeType = ChallengeType.FinishBattle, Amount = battles });
        game.App.Step(3);
    }

    static List<(string Id, int From, int To, bool Complete)> Watch(BootedGame game, ChallengeNotificationWidget banner)
    {
        List<ChallengeNotificationData> shown = [];
        game.RunUntil(() =>
        {
            if (banner.Current is { } current && !shown.Contains(current))
                shown.Add(current);
            return banner.Current is null && game.Get<ChallengeNotificationService>().QueuedCount == 0;
        });
        return shown.ConvertAll(each => (each.Def.Id, each.PreviousProgress, each.Progress, each.Complete));
    }
}
