/*
 * Checks that AIChanger.ChangeState is a toggle: in a booted game, one call switches off, a second
 * on.
 */
using Zeph.DebugTools;

namespace Zeph.Tests.Bots;

public class DebugSwitchTests
{
    [Fact]
    public void Bots_that_were_switched_off_are_switched_on_again()
    {
        using var game = new BootedGame();
        var bots = new AIChanger();
        bots.ChangeState();
        Assert.False(bots.IsOn);
        bots.ChangeState();
        Assert.True(bots.IsOn);
    }
}
