/*
 * Tests how challenges collect progress and how the rookie path pays for them. Commands feed
 * progress to the ChallengeModule, which holds the state of each challenge, while the
 * RookiePathModule groups challenges into stages and records what was claimed. Rookie prepares a
 * player with a started path. The last tests edit the definitions under an existing profile and
 * restart it, to see that the saved state adapts to them.
 */
using TamberLib.Progress.BattlePass;
using TamberLib.Progress.Challenges;
using TamberLib.Progress.RookiePath;
using TamberLib.State.Commands;
using TamberLib.Tables.Defs;
using TamberLib.Trade;
using static TamberLib.Trade.Captain;

namespace TamberLib.Progress;

public sealed class ChallengeTests
{
    const string Stage = "group_start_to_t2ship", FirstBattle = "quest_0_0", Damage = "quest_0_1", SecondShip = "quest_0_3";

    /// <summary>
    /// With a target of 10, Sum adds and clamps: 2 minus 9 gives 0, and int.MaxValue on top of 1
    /// gives 10 rather than an overflow. Max announces only a new highest value, so the second 3 is
    /// silent. Current takes the latest amount, lower ones too, and caps 11 at 10. Once the target
    /// is reached, later amounts are ignored.
    /// </summary>
    [Theory]
    [InlineData(CollectType.Sum, new[] { 3, 4, -2 }, new[] { 3, 7, 5 })]
    [InlineData(CollectType.Sum, new[] { 2, -9, 1, int.MaxValue, -4 }, new[] { 2, 0, 1, 10 })]
    [InlineData(CollectType.Max, new[] { 3, 2, 3, 5 }, new[] { 3, 5 })]
    [InlineData(CollectType.Current, new[] { 5, 2, 11, 1 }, new[] { 5, 2, 10 })]
    public void Amounts_become_progress_until_the_target_is_reached(CollectType rule, int[] amounts, int[] announced)
    {
        using var player = Rookie(defs =>
        {
            defs.RookiePathChallengeDefDict[Damage].CollectType = rule;
            defs.RookiePathChallengeDefDict[Damage].CollectAmount = 10;
        });
        List<int> heard = [];
        // Other challenges may move as well, so only updates of the one under test are kept.
        player.Get<ChallengeModule>().ChallengeUpdated.Subscribe(state => heard.AddRange(state.Id == Damage ? [state.Progress] : []));

        foreach (int amount in amounts)
        {
            SharedLogicCommand.ChallengeModule.AddProgress(new() { ChallengeType = ChallengeType.ApplyDamage, Amount = amount });
            // Fired after each amount, because the handler reads Progress when the event is
            // delivered and the test wants the value of every step.
            player.FireEvents();
        }

        Assert.Equal(announced, heard);
        Assert.Equal(announced[^1] == 10, player.Get<ChallengeModule>().GetChallengeCompleted(Damage));
    }

    [Fact]
    public void Only_the_required_qualifier_counts_and_silent_progress_announces_only_the_completion()
    {
        using var player = Rookie();
        var challenges = player.Get<ChallengeModule>();
        List<string> heard = [];
        challenges.ChallengeCompleted.Subscribe(id => heard.Add("completed " + id));
        challenges.ChallengeUpdated.Subscribe(state => heard.Add("updated " + state.Id));

        // Missing qualifiers, the right value under another parameter and the wrong rank must all
        // leave the challenge untouched; only Rank 2 completes it. As the progress is silent, no
        // "updated" entry comes with the completion.
        GetShip(null);
        GetShip(new() { [ChallengeParameter.ItemId] = "2" });
        GetShip(new() { [ChallengeParameter.Rank] = "1" });
        Assert.Empty(heard);

        GetShip(new() { [ChallengeParameter.Rank] = "2" });
        Assert.Equal(["completed " + SecondShip], heard);

        void GetShip(Dictionary<ChallengeParameter, string>? qualifiers)
        {
            SharedLogicCommand.ChallengeModule.AddProgress(
                new() { ChallengeType = ChallengeType.BuyRankShip, Amount = 1, Parameters = qualifiers, Silent = true });
            player.FireEvents();
        }
    }

    [Fact]
    public void A_stage_is_paid_once_after_each_of_its_challenges_was_paid_once()
    {
        using var player = Rookie();
        var path = player.Get<RookiePathModule>();
        // The challenge is not complete yet, so there is nothing to claim.
        Assert.False(player.Unchanged(() => SharedLogicCommand.RookiePathModule.ClaimChallengeReward(Stage, FirstBattle)));

        foreach (var challenge in path.RookiePathStages[0].Challenges)
        {
            SharedLogicCommand.ChallengeModule.ForceCompleteChallenge(challenge.Id, silent: false);
            // Asked again in each round, including the last, where all challenges are complete but
            // one is still unclaimed: the stage waits for the claims, not just for the
            // completions.
            Assert.False(player.Unchanged(() => SharedLogicCommand.RookiePathModule.ClaimStageReward(Stage)));
            Assert.False(player.Unchanged(() => SharedLogicCommand.RookiePathModule.ClaimChallengeReward("elsewhere", challenge.Id)));
            Assert.True(SharedLogicCommand.RookiePathModule.ClaimChallengeReward(Stage, challenge.Id));
            Assert.False(player.Unchanged(() => SharedLogicCommand.RookiePathModule.ClaimChallengeReward(Stage, challenge.Id)));
        }

        // Read after the challenge rewards were paid, so the difference is the stage's own gold.
        long gold = player.Count(Gold);
        Assert.False(path.GetStageClaimed(Stage));
        Assert.True(SharedLogicCommand.RookiePathModule.ClaimStageReward(Stage));
        Assert.False(player.Unchanged(() => SharedLogicCommand.RookiePathModule.ClaimStageReward(Stage)));
        Assert.Equal(gold + path.RookiePathRewards[Stage].Single(row => row.RewardItemId == Gold).RewardCount, player.Count(Gold));
        Assert.True(path is { RookiePathActive: true } && path.GetStageClaimed(Stage));
    }

    [Fact]
    public void The_owner_of_a_better_ship_gets_no_path_and_finds_the_port_open()
    {
        using var player = new TestPlayer();
        // This ship, owned before the start is attempted, keeps the path from starting.
        // GetStageClaimed still answers true, so whatever waits for a stage is not locked for a
        // player without a path.
        player.Give("pawn_ship_destroyer_kessivar");

        SharedLogicCommand.RookiePathModule.TryStartChallenges();

        Assert.False(player.Get<RookiePathModule>().HasRookiePath);
        Assert.True(player.Get<RookiePathModule>().GetStageClaimed(Stage));
    }

    [Fact]
    public void Challenges_removed_from_the_definitions_leave_the_profile_and_block_nothing()
    {
        using var player = Rookie(_ => { });
        SharedLogicCommand.BattlePassModule.RefreshDailyChallenges(force: true);
        string daily = player.Get<BattlePassModule>().CurrentDailyChallenges[0].Id;
        // A state whose id no definition knows. It must not stop progress for the others, and two
        // battles must log it only once.
        player.Get<ChallengeModule>().State.ChallengesStates["orphan"] = new ChallengeState { Id = "orphan" };
        player.Defs.BattlePassDailyChallenges.RemoveAll(row => row.Id == daily);
        player.Defs.RookiePathChallengeDefs.RemoveAll(row => row.Id == Damage);
        // The lists were changed after loading, so what is derived from them has to be rebuilt
        // before the player restarts on them.
        player.Defs.OnAfterDeserialize();

        player.Restart();
        List<string> logged = [];
        player.Logic.OnLogMessage += logged.Add;
        for (int battle = 0; battle < 2; battle++)
            SharedLogicCommand.ChallengeModule.AddProgress(new() { ChallengeType = ChallengeType.FinishBattle, Amount = 1 });

        Assert.DoesNotContain(player.Get<ChallengeModule>().ChallengesCopy, state => state.Id == daily || state.Id == Damage);
        Assert.False(player.Get<BattlePassModule>().IsActiveDailyChallenge(daily));
        Assert.Null(player.Get<RookiePathModule>().GetChallengeStage(Damage));
        Assert.True(player.Get<ChallengeModule>().GetChallengeCompleted(FirstBattle));
        Assert.Contains("'orphan'", Assert.Single(logged));
    }

    [Fact]
    public void An_edited_path_goes_on_with_what_was_added_and_without_what_was_removed()
    {
        // The definitions are edited only after the path has started, because the test needs a
        // profile saved under the old ones.
        using var player = Rookie(_ => { });
        var (stages, rows) = (player.Defs.RookiePathStageDefs, player.Defs.RookiePathChallengeDefs);
        var (claimed, removed) = (stages[0], stages[^1]);
        player.Get<RookiePathModule>().State.Stages[0].Claimed = true;
        stages.Remove(removed);
        // The removed stage's challenges move to the second stage. One challenge is renamed in the
        // claimed stage, which must not receive it, and one in a stage still open, which must.
        rows.FindAll(row => row.StageId == removed.Id).ForEach(row => row.StageId = stages[1].Id);
        rows.Find(row => row.StageId == claimed.Id)!.Id = "renamed";
        rows.Find(row => row.StageId == stages[2].Id)!.Id = "renamed_too";
        player.Defs.OnAfterDeserialize();

        player.Restart();

        var path = player.Get<RookiePathModule>();
        var challenges = player.Get<ChallengeModule>().ChallengesCopy;
        Assert.DoesNotContain(path.State.Stages, stage => stage.StageId == removed.Id);
        Assert.DoesNotContain(path.State.Stages[0].Challenges, challenge => challenge.Id == "renamed");
        // The claimed stage is left out, since its renamed challenge has no entry in the profile;
        // in the other stages each defined challenge needs both a stage and a state.
        Assert.All(path.RookiePathStages.Where(stage => stage.Id != claimed.Id).SelectMany(stage => stage.Challenges), challenge =>
        {
            Assert.Equal(challenge.StageId, path.GetChallengeStage(challenge.Id));
            Assert.Contains(challenges, state => state.Id == challenge.Id);
        });
        // A second restart on the same definitions must change nothing, which shows that the
        // adaptation was complete after the first.
        int hash = player.Logic.GetStateControlHash();
        player.Restart();
        Assert.Equal(hash, player.Logic.GetStateControlHash());
    }

    /// <summary>
    /// The ship comes first and the path second; the events of both are delivered before returning,
    /// so a test that subscribes later starts with an empty list.
    /// </summary>
    static TestPlayer Rookie(Action<Definitions>? change = null)
    {
        var player = new TestPlayer(change);
        SharedLogicCommand.StartShipModule.AddStartShip(Tarrick);
        SharedLogicCommand.RookiePathModule.TryStartChallenges();
        player.FireEvents();
        return player;
    }
}
