using Quill.Tests;
using TamberLib.Commands;
using TamberLib.Online.Backend;
using Zeph.Online;
using Zeph.Online.Backend;

namespace Zeph.Tests;

/// <summary>Whole games against the real backend on loopback.</summary>
public sealed class BackendTests : IDisposable
{
    readonly TestServers _Servers = new("--only", "web");
    readonly string _Folder = Directory.CreateTempSubdirectory().FullName;

    public void Dispose()
    {
        _Servers.Dispose();
        Directory.Delete(_Folder, recursive: true);
    }

    [Fact]
    public void A_player_logs_in_with_a_ticket_and_finds_the_same_state_at_the_next_start()
    {
        using (var game = Join())
        {
            var account = game.Get<AccountInfoService>();
            Assert.Equal(account.PlayerIdGuid, _Servers.Tickets.Check(game.Get<OnlineSession>().Ticket));
            Assert.Equal(1, game.Get<RequestQueue>().ShortId);
            account.UpdateNickname("Marlinspike", userAction: true);
            WaitUntilKept(game);
            Assert.DoesNotContain(game.Log.Entries, entry => entry.Message.Contains(game.Get<OnlineSession>().Ticket));
        }

        using var again = Join();
        Assert.Equal("Marlinspike", again.Get<AccountInfoService>().Nickname);
        WaitUntilKept(again);
    }

    static void WaitUntilKept(BootedGame game) => game.WaitFor(() => game.Get<CommandProcessor>().IsEverythingKept);

    BootedGame Join() => BootedGame.Joining(_Servers.Address, _Folder);
}
