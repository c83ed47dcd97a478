/*
 * Runs the StampRules build target on files in a temporary folder and compares the generated
 * RulesVersion.g.cs before and after an edit. Each test writes its sources, builds once for a
 * first version, then changes something and builds again, expecting either the same text or
 * another. The Build helpers differ only in the project and the properties they pass; they share
 * one output file, so a version must be read before the next build replaces it. Files stay in the
 * folder between the builds of a test, so edits add up unless a file is written anew.
 */
using System.Diagnostics;

namespace TamberLib;

/// <summary>Has the build write the version of a few rules that the test makes up, or of the battle.</summary>
public sealed class RulesVersionTests : IDisposable
{
    const string Dice = "class Dice\n{\n}\n", Price = "class Price\n{\n    int _Gold = 40;\n}\n";
    /// <summary>
    /// Holds the cases that mislead a simple comment stripper: quotes inside comments, "//" inside
    /// a string, a quote as a character, and a raw string with both quotes and "//".
    /// </summary>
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
    public void The_version_follows_from_the_rules_in_use_and_neither_from_line_ends_nor_from_names()
    {
        Write("Base/Dice.cs", Dice);
        Write("SharedLogic/Trade/Price.cs", Price);
        string version = Build();
        var written = File.GetLastWriteTimeUtc(Output);
        Assert.Equal(version, Build());
        // A build that finds the same version must leave the file untouched, since a newer write
        // time would make the code that depends on it compile again.
        Assert.Equal(written, File.GetLastWriteTimeUtc(Output));

        // The two texts trade files and get other line ends, and a copy is added under Unused.
        // None of this may change the version.
        Write("Base/Dice.cs", Price.ReplaceLineEndings("\r\n"));
        Write("SharedLogic/Trade/Price.cs", Dice.ReplaceLineEndings("\r\n"));
        Write("SharedLogic/Unused/Price.cs", Price);
        Assert.Equal(version, Build());

        // This file holds the text of Price since the swap, so 40 becomes 41 in a rule that is in
        // use.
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
        // Changes only comments and white space: a word in one, an unpaired quote in another, tabs
        // for spaces, doubled line ends, and a last comment without a line end. If a quote in a
        // comment were taken for the start of a string, the code after it would be read wrongly.
        Write("Base/Shop.cs", Shop.Replace("open", "closed").Replace("pay", "\"pay").Replace("    ", "\t").Replace("\n", "\n\n") + "// \"");
        Assert.Equal(version, Build());
        // The first two edits come after a "//" that lies within a string, so cutting there would
        // hide them. The third shows that the name of a member counts, unlike that of a file.
        foreach (var (part, other) in new[] { ("//shop", "//stop"), ("//\" b", "//\" c"), ("_Quote", "_Mark") })
        {
            // Starts from the unchanged Shop each time, so every edit is tested alone.
            Write("Base/Shop.cs", Shop.Replace(part, other));
            Assert.NotEqual(version, Build());
        }
    }

    [Fact]
    public void In_a_text_file_comments_do_not_count_but_the_indentation_does()
    {
        string version = BuildTree("Sequence\n  Wait Seconds=2\n");
        // Adds comment lines, an empty line, a Windows line end and a comment after a value. The
        // spaces before that last comment must go with it.
        Assert.Equal(version, BuildTree("# It waits.\nSequence\r\n\n  # For long.\n  Wait Seconds=2  # two\n"));
        // Without its indentation Wait is no longer below Sequence, which makes it another tree.
        Assert.NotEqual(version, BuildTree("Sequence\nWait Seconds=2\n"));

        string BuildTree(string text)
        {
            Write("Tree.txt", text);
            return Build("SharedLogic/RulesVersion.targets", $"-property:RulesSources={PathOf("src/Tree.txt")}");
        }
    }

    [Fact]
    public void A_ship_or_escort_of_another_shape_or_strength_makes_another_battle_and_a_repainted_or_dearer_one_does_not()
    {
        const string Item = "Items/pawn_ship_destroyer_kessivar";
        const string Ship = "Models/pawn_ship_destroyer_tarrick", Escort = "Models/pawn_satellite_embrand";
        // Works on copies, so that the edits below leave the shipped content alone.
        foreach (string path in ContentFiles.Shipped.List("Models").Concat(ContentFiles.Shipped.List("Items")))
            SafeFile.WriteText(PathOf($"{path}.json"), ContentFiles.Shipped.ReadText($"{path}.json"));
        string version = BuildBattle();
        // These six edits touch looks, price, starting amount and availability, and are built
        // together: one version check covers them all.
        Change(Ship, "\"pennant\": 11", "\"pennant\": 7");
        Change(Ship, "Meridian", "Skarn");
        Change(Escort, "Meridian", "Skarn");
        Change(Item, "\"price\": { \"currency\": \"currency_soft\"", "\"price\": { \"currency\": \"currency_hard\"");
        Change(Item, "\"maxCount\": 1", "\"maxCount\": 1, \"startAmount\": 1");
        Change(Item, "\"type\": \"Ship\"", "\"enabled\": false, \"type\": \"Ship\"");
        Assert.Equal(version, BuildBattle());

        // From here on each edit is built by itself and compared with the version just before it,
        // as the edits stay in the files.
        Change(Ship, "\"height\": 1.3", "\"height\": 1.4");
        string taller = BuildBattle();
        Assert.NotEqual(version, taller);
        Change(Escort, "FireBoat", "Tender");
        string otherEscort = BuildBattle();
        Assert.NotEqual(taller, otherEscort);
        // Puts a 1 in front of the number, so that a health of 500, say, becomes 1500.
        Change(Item, "\"health\": ", "\"health\": 1");
        Assert.NotEqual(otherEscort, BuildBattle());

        void Change(string file, string part, string other)
        {
            string path = PathOf($"{file}.json"), text = File.ReadAllText(path);
            // An edit that finds nothing to replace would let the check for an equal version pass
            // without testing anything.
            Assert.Contains(part, text);
            SafeFile.WriteText(path, text.Replace(part, other));
        }
    }

    string PathOf(string file) => Path.Combine(_Folder.Path, file);

    void Write(string source, string text) => SafeFile.WriteText(PathOf($"src/{source}"), text);

    string Build() => Build("SharedLogic/RulesVersion.targets", $"-property:RulesFolder={PathOf("src")}");

    /// <summary>
    /// One switch sets both properties, which MSBuild splits at the semicolon.
    /// </summary>
    string BuildBattle() => Build("Battle/Battle.csproj", $"-property:Models={PathOf("Models")};Items={PathOf("Items")}");

    /// <summary>
    /// Runs just the StampRules target and redirects the intermediate folder to the temporary one,
    /// which is where Output looks. Returns the whole generated text as the version.
    /// </summary>
    string Build(string project, string setting)
    {
        string[] words =
        [
            "msbuild", Path.Combine(ContentFiles.Shipped.Root, "../src", project), "-target:StampRules", "-nologo", "-verbosity:quiet",
            setting, $"-property:IntermediateOutputPath={PathOf("built")}/",
        ];
        using var build = Process.Start(new ProcessStartInfo("dotnet", words) { RedirectStandardOutput = true })!;
        // Reads to the end before waiting: a build that fills the pipe would otherwise wait for a
        // reader while the test waits for its exit.
        string said = build.StandardOutput.ReadToEnd();
        build.WaitForExit();
        Assert.True(build.ExitCode == 0, said);
        return File.ReadAllText(Output);
    }
}
