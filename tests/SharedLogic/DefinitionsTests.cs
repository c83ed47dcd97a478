using TamberLib.Progress.Battles;
using TamberLib.Tables.Defs;

namespace TamberLib;

public sealed class DefinitionsTests
{
    [Fact]
    [Trait("Checks", "definitions")]
    public void The_game_s_definitions_keep_all_rules() =>
        Findings.AssertNone(() => DefinitionRules.FindFaults(TestPlayer.ShippedDefinitions));

    [Theory]
    [InlineData("PlayerLevels", """[{ "id": "1" }, { "id": "2", "requiredXP": "much" }]""",
        ", row 2 (2): requiredXP: \"much\" is not a whole number")]
    [InlineData("PlayerLevels", """[{ "id": "1", "required": 5 }]""", ", row 1 (1): there is no column 'required' (id, requiredXP")]
    [InlineData("PlayerLevels", """[{ "id": "1", "requiredXP": 5, "requiredXP": 6 }]""", ", row 1 (1): requiredXP is given twice")]
    [InlineData("PlayerLevels", "[\n{ \"id\": }]", ": line 2")]
    [InlineData("BattleAchievements", """[{ "achievementType": "Naps" }]""",
        ", row 1: achievementType: \"Naps\" is not a valid AchievementType")]
    [InlineData("PlayerLevel", "[]", ": there is no table named 'PlayerLevel'")]
    public void A_page_that_cannot_be_read_is_named_with_row_and_reason(string page, string text, string fault)
    {
        using var folder = DataFolder.Temporary();
        SafeFile.WriteText(Path.Combine(folder.Path, Definitions.Folder, page + ".json"), text);

        var error = Assert.Throws<ContentException>(() => Definitions.Load(new ContentFiles(folder.Path)));

        Assert.StartsWith($"content/Definitions/{page}.json{fault}", error.Message);
    }

    [Fact]
    public void A_broken_rule_is_named_with_file_row_and_reason()
    {
        var defs = Definitions.Load(ContentFiles.Shipped);
        defs.ConfigDefs[0].Value = "few";

        Assert.Contains("content/Definitions/Configs.json, row 1: 'few' is not a valid Int for BanReportCount",
            DefinitionRules.FindFaults(defs));
    }

    [Fact]
    public void Cells_may_be_text_or_empty_as_in_a_spreadsheet()
    {
        List<Row> rows = [];

        DefsParser.PopulateObject("""
            [{ "Whole": "", "Part": "", "Grade": "", "Name": null, "Parts": "[1.5, 2]", "Unknown": 1 },
             { "whole": "7", "part": "0.5", "grade": "Epic", "name": 12, "parts": [1.5, 2], "ticks": "2027-02-25" }]
            """, rows);

        Assert.Equivalent(new Row { Name = "", Parts = [1.5f, 2] }, rows[0]);
        Assert.Equivalent(new Row
        {
            Whole = 7, Part = 0.5f, Grade = BattleQualityType.Epic, Name = "12", Parts = [1.5f, 2], Ticks = new DateTime(2027, 2, 25).Ticks,
        }, rows[1]);
    }

    [Fact]
    public void A_package_is_applied_whole_or_not_at_all()
    {
        var defs = Definitions.Load(ContentFiles.Shipped);
        int values = defs.ConfigDefs.Count;
        var package = new Dictionary<string, string> { ["ConfigDef"] = "[]", ["PlayerLevelDef"] = """[{ "Id": "1" }, { "Id": "1" }]""" };

        Assert.Contains("the id '1' is taken", Assert.Throws<ContentException>(() => defs.Apply(package)).Message);
        Assert.Equal(values, defs.ConfigDefs.Count);

        package["PlayerLevelDef"] = """[{ "Id": "1", "RequiredXP": 5 }]""";
        defs.Apply(package);
        Assert.Empty(defs.ConfigDefs);
        Assert.Equal(5, Assert.Single(defs.PlayerLevelDefDict).Value.RequiredXP);
    }

    /// <summary>
    /// Makes all mistakes at once, as a designer might, and asserts that the check names the file and the reason of each.
    /// </summary>
    internal static void FindsAll((Action<Definitions> Slip, string File, string Reason)[] slips)
    {
        var defs = Definitions.Load(ContentFiles.Shipped);
        foreach (var (slip, _, _) in slips)
            slip(defs);

        var faults = DefinitionRules.FindFaults(defs);

        Assert.All(slips, slip => Assert.Contains(faults, fault => fault.Contains($"/{slip.File}.json") && fault.Contains(slip.Reason)));
    }

    sealed class Row
    {
        public int Whole;
        public long Ticks;
        public float Part;
        public BattleQualityType Grade;
        public string? Name;
        public float[] Parts = [];
    }
}
