namespace Zeph.Tests;

/// <summary>Whatever a designer adds is checked here without a line of its own.</summary>
public sealed class ContentTests
{
    /// <summary>The pages of the definitions have a form and a check of their own.</summary>
    static string[] DataFiles => [.. ContentFiles.Shipped.List("").Except(ContentFiles.Shipped.List(TamberLib.Defs.Definitions.Folder))];

    [Fact]
    public void Every_data_file_can_be_read()
    {
        var paths = DataFiles;
        Assert.NotEmpty(paths);
        Assert.All(paths, path => ContentFiles.Shipped.Read(path));
    }

    [Fact]
    public void Every_data_file_can_be_written_and_read_back() => Assert.All(DataFiles, path =>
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
