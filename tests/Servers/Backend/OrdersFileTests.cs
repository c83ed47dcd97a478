using Quill.Backend;
using TamberLib;

namespace Quill.Tests;

public sealed class OrdersFileTests
{
    [Fact]
    public void Orders_that_cannot_be_opened_yet_count_as_soon_as_they_can()
    {
        using var data = DataFolder.Temporary();
        string path = data.PathOf(OrdersFile.FileName);
        var file = new OrdersFile(data, TestPlayer.ShippedDefinitions);

        SafeFile.WriteText(path, """{ "bans": [{ "player": 7 }] }""");
        using (File.Open(path, FileMode.Open, FileAccess.ReadWrite, FileShare.None))
            Assert.Empty(file.Current.Bans);

        Assert.Single(file.Current.Bans);
    }

    [Fact]
    public void Orders_that_are_held_for_a_moment_do_not_stop_the_start()
    {
        using var data = DataFolder.Temporary();
        string path = data.PathOf(OrdersFile.FileName);
        SafeFile.WriteText(path, """{ "bans": [{ "player": 7 }] }""");
        var held = File.Open(path, FileMode.Open, FileAccess.ReadWrite, FileShare.None);
        using var release = new Timer(_ => held.Dispose(), null, dueTime: 200, period: Timeout.Infinite);

        Assert.Single(new OrdersFile(data, TestPlayer.ShippedDefinitions).Current.Bans);
    }

    [Fact]
    public void A_file_that_is_about_to_be_written_is_not_reported_as_a_fault()
    {
        using var log = new StrictLog();
        using var data = DataFolder.Temporary();
        string path = data.PathOf(OrdersFile.FileName);
        SafeFile.WriteText(path, """{ "bans": [{ "player": 7 }] }""");
        var file = new OrdersFile(data, TestPlayer.ShippedDefinitions);

        File.WriteAllText(path, "");
        Assert.Single(file.Current.Bans);
        File.WriteAllText(path, "{ }");
        Assert.Empty(file.Current.Bans);
        Assert.Empty(log.Warnings);
    }

    [Theory, InlineData(true), InlineData(false)]
    public void A_file_that_stays_empty_or_missing_is_reported_and_the_last_orders_hold(bool isMissing)
    {
        using var log = new StrictLog();
        using var data = DataFolder.Temporary();
        string path = data.PathOf(OrdersFile.FileName);
        SafeFile.WriteText(path, """{ "bans": [{ "player": 7 }] }""");
        var clock = new Clock();
        var file = new OrdersFile(data, TestPlayer.ShippedDefinitions, clock);

        File.Delete(path);
        if (!isMissing)
            File.WriteAllText(path, "");
        Assert.Single(file.Current.Bans);
        Assert.Empty(log.Warnings);
        for (int second = 0; second < 5; second++)
        {
            clock.Advance(1);
            Assert.Single(file.Current.Bans);
        }

        Assert.Contains("empty or missing. What it said before still holds.", Assert.Single(log.Warnings));
        File.WriteAllText(path, "{ }");
        Assert.Empty(file.Current.Bans);
    }

    [Theory]
    [InlineData("")]
    [InlineData("""{ "bans": [null] }""")]
    [InlineData("""{ "mail": [null] }""")]
    [InlineData("""{ "promoCodes": null }""")]
    [InlineData("""{ "bans": """)]
    public void The_last_orders_hold_while_the_file_cannot_be_read(string broken)
    {
        using var data = DataFolder.Temporary();
        string path = data.PathOf(OrdersFile.FileName);
        SafeFile.WriteText(path, """{ "bans": [{ "player": 7 }] }""");
        var file = new OrdersFile(data, TestPlayer.ShippedDefinitions);

        SafeFile.WriteText(path, broken);

        Assert.Equal(7, Assert.Single(file.Current.Bans).Player.ShortId);
        Assert.Throws<PlainException>(() => new OrdersFile(data, TestPlayer.ShippedDefinitions));
    }

    [Fact]
    public void Orders_of_the_first_release_hold_and_its_letters_are_named_as_unseen()
    {
        using var log = new StrictLog();
        using var data = DataFolder.Temporary();
        SafeFile.WriteText(data.PathOf(OrdersFile.FileName), """
            // Changes count at once. A player is named by the number that the game's settings show.
            {
              "promoCodes": [
                { "code": "FRIDAY", "limit": 10, "function": "AddItems",
                  "parameter": { "items": [{ "itemId": "currency_hard", "count": 50 }] } },
              ],
              "bans": [
                { "player": 3, "reason": "Ramming friends" },
              ],
              "mail": [
                { "id": "welcome", "to": 7, "type": "Greeting", "data": { "text": "Fair winds" } },
              ],
            }
            """);

        var orders = new OrdersFile(data, TestPlayer.ShippedDefinitions).Current;

        Assert.Equal(("FRIDAY", 3), (Assert.Single(orders.PromoCodes).Code, Assert.Single(orders.Bans).Player.ShortId));
        Assert.Contains("nobody sees the letter 'welcome'", Assert.Single(log.Warnings));
    }
}
