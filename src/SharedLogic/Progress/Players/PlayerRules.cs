using System.Globalization;
using TamberLib.Tables.Defs;

namespace TamberLib.Progress.Players;

/// <summary>
/// The levels must have no gap, which would end them early, and every generated name must be one that a player could choose.
/// </summary>
sealed class PlayerRules : DefinitionRules
{
    protected override void Check()
    {
        foreach (var (index, row) in Defs.PlayerLevelDefs.Index())
        {
            Need(row.Id == (index + 1).ToString(CultureInfo.InvariantCulture), row, $"level {index + 1} belongs here");
            Need(row.RequiredXP > 0, row, "requiredXP must be above 0");
        }

        var words = Defs.NicknamesGenerationDefs;
        string longestNoun = words.Select(row => row.Noun).MaxBy(noun => noun.Length) ?? "";
        NeedOfPage(longestNoun != "" && words.Exists(row => row.Adjective != ""), "NicknameSources", "needs an adjective and a noun");
        foreach (var row in words)
        {
            foreach (string name in new[] { row.Adjective + longestNoun, row.Adjective + row.Noun }.Distinct())
                Need(NicknameModule.IsAllowed(name), row, $"'{name}' is not a name that a player may have");
        }
    }
}
