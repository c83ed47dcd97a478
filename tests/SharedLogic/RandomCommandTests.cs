using TamberLib.Simulated;

namespace TamberLib;

public sealed class RandomCommandTests
{
    /// <summary><c>./bench commands</c> gives twenty times as many.</summary>
    const int Commands = 5000;

    [Fact]
    public void Random_commands_leave_sound_books_and_a_replay_in_another_language_gives_the_same_hash()
    {
        var outcome = CommandMonkey.Run(Commands, seed: 1);

        Assert.Equal("", string.Join('\n', outcome.Faults));
        Assert.Equal(outcome.Hash, outcome.HashOfReplay);
        Assert.Empty(new[] { "PurchaseItem", "Upgrade", "AddUpgradeChance", "RotateNormalRoulette" }.Except(outcome.Payments.Keys));
    }
}
