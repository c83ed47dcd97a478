/*
 * Checks how strong the bots are made for a player, from recorded battles through a skill level to
 * a step of bot difficulty. The cap service holds that level down in the first battles, after a
 * long absence and after the purchase of certain ships. The tests feed it through the shared logic
 * commands and signals, read the level after each battle and compare the distinct values in order.
 * Levels and bot difficulties are different scales, which Ceiling bridges.
 */
using Quill.Composition;
using Quill.Protocol.Snapshots;
using Quill.Signals;
using TamberLib.Progress.Battles;
using TamberLib.State.Commands;
using Zeph.Contexts.Difficulty;
using Zeph.Hosting;
using Zeph.Online.Matchmaking;
using Zeph.Profile.Inventory;
using Zeph.Signals;

namespace Zeph.Tests.Battle;

public sealed class DifficultyTests
{
    [Theory]
    [InlineData(-1, 0)]
    [InlineData(0.25f, 0)]
    [InlineData(0.3f, 0.5f)]
    [InlineData(2, 1)]
    public void Bots_take_the_nearest_step_of_difficulty_and_of_two_the_easier(float asked, float expected)
    {
        // The steps are 0, 0.5 and 1. An asked 0.25 lies midway between the first two and takes
        // the easier 0, while 0.3 is nearer to 0.5; -1 and 2 lie outside and take the ends.
        var config = new BotDifficultyConfig { Configs = [new(), new() { BotDifficulty = 0.5f }, new() { BotDifficulty = 1 }] };
        Assert.Equal(expected, config.GetBotDifficultyValues(asked).BotDifficulty);
    }

    [Fact]
    public void A_winning_player_is_spared_in_the_first_battles_and_after_a_long_absence()
    {
        using var game = new BootedGame();
        var config = game.Get<DifficultCapsConfig>();
        var history = game.Get<BattleHistoryModule>();
        var caps = game.Get<DifficultyCapService>();
        // Fills the history without raising the count of battles played. The skill is thus already
        // high while the player still counts as a beginner, and the cap decides.
        for (int i = 0; i < BattleHistoryModule.TrackedBattlesCount; i++)
            SharedLogicCommand.BattleHistoryModule.AddBattleHistory(new BattleResultFullInfo { Kills = 2 });
        Assert.Equal(Ceiling(config.StartExperienceDifficulty.X), caps.GetActualSkillLevel());

        for (int i = 0; i < config.StartExpirienceBattlesCount; i++)
            SharedLogicCommand.ZephPlayerInfoModule.IncrementPlayersBattles();
        Assert.Equal(history.SkillLevel, caps.GetActualSkillLevel());
        // The skill has to lie above the level for the hardest bots, or a cap that was still at
        // work might go unnoticed.
        Assert.True(history.SkillLevel > Ceiling(1));

        game.App.Clock.Advance(TimeSpan.FromHours(config.LongPauseTime + 1).TotalSeconds);
        // A service loaded after the leap of the clock stands for the next start of the game, when
        // the absence is noticed.
        var atNextStart = CompositionRoot.Container.RegisterAndLoadNewService<DifficultyCapService>();
        List<float> levels = [];
        // Runs one round more than the cap lasts, so that the last level read is the player's own
        // again.
        for (int i = 0; i <= config.LongPauseCountBattles; i++)
        {
            levels.Add(atNextStart.GetActualSkillLevel());
            game.Get<SignalBus>().FireSignal(new StateChangedSignal(GameState.InProgress, GameState.Finished));
        }

        // Distinct keeps the order of first appearance, so this also asserts that the cap rises
        // from X to Y and then ends.
        Assert.Equal([Ceiling(config.LongPauseDifficulty.X), Ceiling(config.LongPauseDifficulty.Y), history.SkillLevel], levels.Distinct());
    }

    [Theory]
    [InlineData("pawn_ship_cruiser_halvgard", true)]
    [InlineData("pawn_ship_destroyer_tarrick", false)]
    public void The_first_battles_with_a_ship_that_real_money_buys_are_easier(string ship, bool isEasier)
    {
        using var game = new BootedGame();
        var config = game.Get<DifficultCapsConfig>();
        var history = game.Get<BattleHistoryModule>();
        // Gets the beginner's cap out of the way first, so that a lower level below can only come
        // from the new ship.
        for (int i = 0; i < config.StartExpirienceBattlesCount; i++)
        {
            SharedLogicCommand.BattleHistoryModule.AddBattleHistory(new BattleResultFullInfo { Kills = 2 });
            SharedLogicCommand.ZephPlayerInfoModule.IncrementPlayersBattles();
        }

        game.Get<ShipService>().EquipShip(game.Give(ship));
        // The new ship is equipped before it is announced, and each finished battle below names
        // it.
        game.Get<SignalBus>().FireSignal(new AddedNewShipSignal(ship));
        List<float> levels = [];
        for (int i = 0; i <= config.BuyShipCapCountBattles; i++)
        {
            levels.Add(game.Get<DifficultyCapService>().GetActualSkillLevel());
            game.Get<SignalBus>().FireSignal(new FinishBattleSignal(MatchResult.Win, ship));
        }

        // For the other ship a single distinct level is expected, the player's own, from the first
        // battle on.
        float[] expected = isEasier
            ? [Ceiling(config.BuyShipCapDifficulty.X), Ceiling(config.BuyShipCapDifficulty.Y), history.SkillLevel]
            : [history.SkillLevel];
        Assert.Equal(expected, levels.Distinct());
    }

    [Fact]
    public void For_a_newcomer_who_wins_all_the_enemies_grow_better_by_small_steps()
    {
        const float SmallStep = 0.2f;
        using var game = new BootedGame();
        var steps = ContentFiles.Shipped.Read<BotDifficultyConfig>($"Config/{nameof(BotDifficultyConfig)}");
        List<float> aggressions = [];
        // Twice the tracked number of battles is enough to fill the history and then to replace it
        // completely.
        for (int battle = 0; battle < 2 * BattleHistoryModule.TrackedBattlesCount; battle++)
        {
            float skill = game.Get<DifficultyCapService>().GetActualSkillLevel();
            // The level is first turned back into a bot difficulty, and that picks the step of the
            // shipped config whose aggression is noted.
            aggressions.Add(steps.GetBotDifficultyValues(BattleHistoryModule.GetBotDifficulty(skill)).EnemyAggression);
            SharedLogicCommand.BattleHistoryModule.AddBattleHistory(new BattleResultFullInfo { Kills = 2 });
            SharedLogicCommand.ZephPlayerInfoModule.IncrementPlayersBattles();
        }

        Assert.Equal(steps.GetBotDifficultyValues(1).EnemyAggression, aggressions[^1]);
        // Each battle is paired with the next. The lower bound of 0 forbids the enemies to weaken,
        // the upper one a leap of more than 0.2.
        Assert.All(aggressions.Zip(aggressions.Skip(1)), pair => Assert.InRange(pair.Second - pair.First, 0, SmallStep));
    }

    /// <summary>
    /// Turns a cap, which the config gives as a bot difficulty, into the skill level that the
    /// service returns.
    /// </summary>
    static float Ceiling(float botDifficulty) => BattleHistoryModule.GetSkillLevelByBotDifficulty(botDifficulty);
}
