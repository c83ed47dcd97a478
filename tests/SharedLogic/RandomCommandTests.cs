/*
 * Plays a seeded run of random commands through the shared logic and checks what it reports:
 * faults, the hashes of its replays and the commands that were paid for.
 */
using TamberLib.Simulated;
using TamberLib.State.Commands;

namespace TamberLib;

public sealed class RandomCommandTests
{
    /// <summary><c>./bench commands</c> runs twenty times as many.</summary>
    const int Commands = 5000;

    [Fact]
    public void The_warm_up_runs_with_the_game_s_definitions() => CommandWarmUp.Run(TestPlayer.ShippedDefinitions);

    [Fact]
    public void Random_commands_leave_sound_books_and_replays_under_other_culture_libraries_give_the_same_hash()
    {
        var outcome = CommandMonkey.Run(Commands, seed: 1);

        // Comparing the joined text makes a failure print the faults themselves.
        Assert.Equal("", string.Join('\n', outcome.Faults));
        Assert.All(outcome.HashesOfReplays, hash => Assert.Equal(outcome.Hash, hash));
        // Except leaves the names that are absent from the payments, so a run that missed one of
        // these four fails.
        Assert.Empty(new[] { "PurchaseItem", "Upgrade", "AddUpgradeChance", "RotateNormalRoulette" }.Except(outcome.Payments.Keys));
    }
}
