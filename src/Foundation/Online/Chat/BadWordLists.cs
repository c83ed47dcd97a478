using System.Text.RegularExpressions;

namespace Zeph.Online.Chat;

/// <summary>What the chat's filter looks for. Words are in lower case; one that ends in a star stands for all that begin so.</summary>
[ContentKind]
public sealed class BadWordLists : DataAsset
{
    const string EveryLanguage = "_global";
    const string LookAlikes = "013457@$", Letters = "oieastas";

    public static BadWordLists Shipped => Resources.Require<BadWordLists>("Config/BadWordFilter");

    /// <summary>By the English name of their language, in lower case.</summary>
    public required IReadOnlyDictionary<string, string[]> Words { get; init; }

    /// <summary>Found also inside a word: signs, and words of scripts that are written without blanks.</summary>
    public required IReadOnlyList<string> Anywhere { get; init; }
    public required IReadOnlyList<string> DomainEndings { get; init; }

    public bool Holds(string word, string language)
    {
        string plain = string.Concat(word.ToLowerInvariant().Select(LetterFor));
        return word.Any(char.IsLetter) && (Lists(EveryLanguage, plain) || Lists(language, plain));
    }

    public bool IsDomainEnding(string ending) => DomainEndings.Contains(ending, StringComparer.OrdinalIgnoreCase);

    static char LetterFor(char sign) => LookAlikes.IndexOf(sign) is >= 0 and var at ? Letters[at] : sign;

    bool Lists(string language, string word) => Words.GetValueOrDefault(language, []).Any(
        entry => entry.EndsWith('*') ? word.AsSpan().StartsWith(entry.AsSpan()[..^1]) : word == entry);
}

/// <summary>A check of single words, such as names.</summary>
[UnusedByGame(Instead = "BadWordFilterAdapter")]
public static partial class BadWordsFilter
{
    /// <summary>In English or Russian, whatever blanks, digits and hyphens are strewn into it.</summary>
    public static bool IsBadWord(string word)
    {
        string letters = Filling().Replace(word, "");
        return BadWordLists.Shipped.Holds(letters, "english") || BadWordLists.Shipped.Holds(letters, "russian");
    }

    [GeneratedRegex(@"[\d -]")]
    private static partial Regex Filling();
}
