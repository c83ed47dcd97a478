using System.Runtime.CompilerServices;

namespace Zeph.Tests.Startup;

public sealed class RestartTests
{
    [Fact]
    public void A_restarted_game_sails_again_and_nothing_holds_on_to_the_first()
    {
        var first = SailAndRestart();
        using var second = BootedGame.InTestDrive();
        second.Wait(0.5);

        Assert.Empty(second.Log.Errors);
        GC.Collect();
        GC.WaitForPendingFinalizers();
        GC.Collect();
        Assert.False(first.IsAlive);
    }

    [MethodImpl(MethodImplOptions.NoInlining)]
    static WeakReference SailAndRestart()
    {
        var game = BootedGame.InTestDrive();
        game.Wait(0.5);
        game.App.Restart();
        game.App.Run();

        // Does no more than the program does between two runs.
        game.App.Dispose();
        game.Log.Dispose();
        Assert.True(game.App.WantsRestart);
        Assert.Empty(game.Log.Errors);
        return new WeakReference(game.App);
    }
}
