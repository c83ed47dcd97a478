namespace Zeph.Tests;

/// <summary>Whatever a designer adds is checked here without a line of its own.</summary>
public sealed class ContentTests
{
    [Fact]
    public void Every_data_file_can_be_read()
    {
        var paths = ContentFiles.Shipped.List("");
        Assert.NotEmpty(paths);
        Assert.All(paths, path => ContentFiles.Shipped.Read(path));
    }

    [Fact]
    public void Every_data_file_can_be_written_and_read_back() => Assert.All(ContentFiles.Shipped.List(""), path =>
    {
        byte[] written = ContentJson.Write(ContentFiles.Shipped.Read(path));
        Assert.Equal(written, ContentJson.Write(ContentJson.Parse(written)));
    });

    [Fact]
    public void Every_template_can_be_built()
    {
        using var game = BootedGame.InTestDrive();
        Assert.All(Templates.In(""), template => template.BuildDetached());
        Assert.Empty(game.Log.Errors);
    }
}
