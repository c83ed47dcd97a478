/*
 * Checks what a running server rests on: parsing an address, a plain error for a taken port, and
 * the tickets that tell who a player is. A data folder is all that one set of tickets shares with
 * the next, since LoadOrCreate finds its key there; loading twice from one folder therefore stands
 * for a restart.
 */
using Quill.Hosting;
using Quill.Net;

namespace Quill.Tests;

public sealed class HostingTests
{
    /// <summary>
    /// Port 80 is missing from the expected text because it is the default of http, while an
    /// address without a port gets 8000. Port 65500 is refused although a port number may go up to
    /// 65535.
    /// </summary>
    [Theory]
    [InlineData("harbour", "http://harbour:8000/")]
    [InlineData("10.0.0.2:80", "http://10.0.0.2/")]
    [InlineData("[::1]:9000", "http://[::1]:9000/")]
    [InlineData("", null)]
    [InlineData("harbour/../other", null)]
    [InlineData("me@harbour", null)]
    [InlineData("harbour:65500", null)]
    public void An_address_is_a_host_and_perhaps_a_port(string text, string? web)
    {
        if (web is null)
            Assert.Throws<PlainException>(() => ServerAddress.Parse(text));
        else
            Assert.Equal(web, ServerAddress.Parse(text).Web.ToString());
    }

    [Fact]
    public void A_taken_port_is_named_in_one_sentence()
    {
        using var servers = new TestServers("--only", "chat");
        using var data = DataFolder.Temporary();
        using var log = Log.Capture();
        var again = new CommandLine(["--only", "chat", "--port", $"{servers.Address.WebPort}"]);
        Assert.Contains($"UDP port {servers.Address.ChatPort}", Assert.Throws<PlainException>(() => new ServerSet(again, data)).Message);
        Assert.Empty(log.Entries);
    }

    [Fact]
    public void A_ticket_outlasts_a_restart_but_no_change_no_other_key_and_no_month()
    {
        using var data = DataFolder.Temporary();
        using var otherData = DataFolder.Temporary();
        var player = Guid.NewGuid();
        var nextMonth = new Clock(DateTimeOffset.UtcNow.AddMonths(1));
        string ticket = Tickets.LoadOrCreate(data).Issue(player);

        Assert.Equal(player, Tickets.LoadOrCreate(data).OwnerOf(ticket));
        Assert.Null(Tickets.LoadOrCreate(otherData).OwnerOf(ticket));
        Assert.Null(new Tickets(File.ReadAllBytes(data.PathOf(Tickets.KeyFile)), nextMonth).OwnerOf(ticket));
        // Choosing between A and B makes sure that the first letter really changes, whatever the
        // ticket begins with.
        string?[] mangled = [null, "", player.ToString(), ticket[..^4], (ticket[0] == 'A' ? 'B' : 'A') + ticket[1..], "%" + ticket[1..]];
        Assert.All(mangled, other => Assert.Null(Tickets.LoadOrCreate(data).OwnerOf(other)));
    }

    [Fact]
    public void No_last_letter_makes_the_check_of_a_ticket_throw()
    {
        var tickets = new Tickets(new byte[32], TimeProvider.System);
        string ticket = tickets.Issue(Guid.NewGuid());
        // Tries the characters 0 to 255 in the last place and drops the ticket itself.
        var others = Enumerable.Range(0, 256).Select(letter => ticket[..^1] + (char)letter).Where(other => other != ticket);
        Assert.All(others, other => Assert.Null(tickets.OwnerOf(other)));
    }
}
