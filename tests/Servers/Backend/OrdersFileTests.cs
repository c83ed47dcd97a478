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

    [Theory]
    [InlineData("""{ "bans": [null] }""")]
    [InlineData("""{ "mail": [null] }""")]
    [InlineData("""{ "promoCodes": null }""")]
    [InlineData("""{ "bans": """)]
    public void What_the_file_said_holds_while_it_cannot_be_read(string broken)
    {
        using var data = DataFolder.Temporary();
        string path = data.PathOf(OrdersFile.FileName);
        SafeFile.WriteText(path, """{ "bans": [{ "player": 7 }] }""");
        var file = new OrdersFile(data, TestPlayer.ShippedDefinitions);

        SafeFile.WriteText(path, broken);

        Assert.Equal(7, Assert.Single(file.Current.Bans).Player.ShortId);
        Assert.Throws<PlainException>(() => new OrdersFile(data, TestPlayer.ShippedDefinitions));
    }
}
