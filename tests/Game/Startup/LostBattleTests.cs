using Zeph.Startup;

namespace Zeph.Tests.Startup;

public sealed class LostBattleTests : IDisposable
{
    readonly string _Folder = Directory.CreateTempSubdirectory("zeph-").FullName;

    public void Dispose() => Directory.Delete(_Folder, recursive: true);

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_port_speaks_once_of_a_battle_in_which_the_game_was_closed_but_not_of_one_that_was_left(bool isClosed)
    {
        using (var battle = new BootedGame(new StartOptions(FirstContext.TeamBattle), options: new AppOptions { DataPath = _Folder }))
        {
            if (!isClosed)
                battle.ReturnToPort();
        }

        Assert.Equal(isClosed, PortTellsOfIt());
        Assert.False(PortTellsOfIt());
    }

    bool PortTellsOfIt()
    {
        using var port = BootedGame.At(Shopping.Noon, _Folder);
        port.Wait(1);
        return port.Words.Any(words => words.StartsWith("It ended when the game was closed", StringComparison.Ordinal));
    }
}
