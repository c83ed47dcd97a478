namespace Zeph.Online.Chat;

/// <summary>
/// The words that the chat's filter looks for, in lower case. A word that ends with a star stands for all words with that beginning.
/// </summary>
[ContentKind]
public sealed class BadWordLists : DataAsset
{
    const string EveryLanguage = "_global";
    const string LookAlikes = "013457@$", Letters = "oieastas";

    public static BadWordLists Shipped => Resources.Require<BadWordLists>("Config/BadWordFilter");

    /// <summary>Keyed by the English name of the language, in lower case.</summary>
    public required IReadOnlyDictionary<string, string[]> Words { get; init; }

    /// <summary>What is also found inside a word: signs, and words of languages that are written without blanks.</summary>
    public required IReadOnlyList<string> Anywhere { get; init; }
    public required IReadOnlyList<string> DomainEndings { get; init; }

    public bool Holds(string word, string language)
    {
        string plain = string.Concat(word.ToLowerInvariant().Select(LetterFor));
        return word.Any(char.IsLetter) && (IsListed(EveryLanguage, plain) || IsListed(language, plain));
    }

    public bool IsDomainEnding(string ending) => DomainEndings.Contains(ending, StringComparer.OrdinalIgnoreCase);

    static char LetterFor(char sign) => LookAlikes.IndexOf(sign) is >= 0 and var at ? Letters[at] : sign;

    bool IsListed(string language, string word) => Words.GetValueOrDefault(language, []).Any(
        entry => entry.EndsWith('*') ? word.AsSpan().StartsWith(entry.AsSpan()[..^1]) : word == entry);
}
