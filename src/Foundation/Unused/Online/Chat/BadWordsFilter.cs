using System.Text.RegularExpressions;

namespace Zeph.Online.Chat;

/// <summary>Checks single words, such as names.</summary>
[UnusedByGame(Instead = "BadWordFilterAdapter")]
public static partial class BadWordsFilter
{
    /// <summary>Detects English and Russian words, even if blanks, digits and hyphens are mixed in.</summary>
    public static bool IsBadWord(string word)
    {
        string letters = Filling().Replace(word, "");
        return BadWordLists.Shipped.Holds(letters, "english") || BadWordLists.Shipped.Holds(letters, "russian");
    }

    [GeneratedRegex(@"[\d -]")]
    private static partial Regex Filling();
}
