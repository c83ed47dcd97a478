using System.Diagnostics;

namespace TamberLib;

/// <summary>Has the build write the version of a few rules that the test makes up.</summary>
public sealed class RulesVersionTests : IDisposable
{
    const string Dice = "class Dice\n{\n}\n", Price = "class Price\n{\n    int _Gold = 40;\n}\n";
    const string Shop = """""
        class Shop
        {
            /* Where "players" pay. */
            string _Page = "http://shop"; // It's open.
            char _Quote = '"'; // "
            string _Raw = """a "//" b""";
        }
        """"";

    readonly DataFolder _Folder = DataFolder.Temporary();

    string Output => PathOf("built/RulesVersion.g.cs");

    public void Dispose() => _Folder.Dispose();

    [Fact]
    public void The_version_follows_from_the_rules_and_neither_from_line_ends_nor_from_names()
    {
        Write("Base/Dice.cs", Dice);
        Write("SharedLogic/Trade/Price.cs", Price);
        string version = Build();
        var written = File.GetLastWriteTimeUtc(Output);
        Assert.Equal(version, Build());
        Assert.Equal(written, File.GetLastWriteTimeUtc(Output));

        Write("Base/Dice.cs", Price.ReplaceLineEndings("\r\n"));
        Write("SharedLogic/Trade/Price.cs", Dice.ReplaceLineEndings("\r\n"));
        Assert.Equal(version, Build());

        Write("Base/Dice.cs", Price.Replace("40", "41"));
        string dearer = Build();
        Assert.NotEqual(version, dearer);

        File.Delete(PathOf("src/SharedLogic/Trade/Price.cs"));
        Assert.NotEqual(dearer, Build());
    }

    [Fact]
    public void Comments_and_white_space_do_not_count_but_what_looks_like_them_in_a_string_does()
    {
        Write("Base/Shop.cs", Shop);
        string version = Build();
        Write("Base/Shop.cs", Shop.Replace("open", "closed").Replace("pay", "\"pay").Replace("    ", "\t").Replace("\n", "\n\n") + "// \"");
        Assert.Equal(version, Build());
        foreach (var (part, other) in new[] { ("//shop", "//stop"), ("//\" b", "//\" c"), ("_Quote", "_Mark") })
        {
            Write("Base/Shop.cs", Shop.Replace(part, other));
            Assert.NotEqual(version, Build());
        }
    }

    string PathOf(string file) => Path.Combine(_Folder.Path, file);

    void Write(string source, string text) => SafeFile.WriteText(PathOf($"src/{source}"), text);

    string Build()
    {
        string step = Path.Combine(ContentFiles.Shipped.Root, "../src/SharedLogic/RulesVersion.targets");
        string[] words =
        [
            "msbuild", step, "-target:StampRules", "-nologo", "-verbosity:quiet",
            $"-property:RulesFolder={PathOf("src")}", $"-property:IntermediateOutputPath={PathOf("built")}/",
        ];
        using var build = Process.Start(new ProcessStartInfo("dotnet", words) { RedirectStandardOutput = true })!;
        string said = build.StandardOutput.ReadToEnd();
        build.WaitForExit();
        Assert.True(build.ExitCode == 0, said);
        return File.ReadAllText(Output);
    }
}
