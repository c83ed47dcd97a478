using System.Text.RegularExpressions;
using TamberLib.Formatting;
using TamberLib.Online.Chat;
using TamberLib.Remote.Chat;

namespace Zeph.Online.Chat;

/// <summary>Removes tags, masks bad words and web addresses with stars, and lowers texts in capitals.</summary>
public sealed partial class BadWordFilterAdapter : IBadWordFilter
{
    const char Star = '*';

    public FilterReport Filter(ref string text, SystemLanguage language)
    {
        var lists = BadWordLists.Shipped;
        string own = language.ToString().ToLowerInvariant();
        var report = new FilterReport();

        // Tags are removed first: a tag in the middle of a word would hide it from the lists.
        text = Tag().Replace(text, _ => Found(BanReason.RichText, ""));
        text = Address().Replace(text, found => IsLink(found) ? Found(BanReason.Links, Stars(found.Value)) : found.Value);
        text = Word().Replace(text, word => lists.Holds(word.Value, own) ? Found(BanReason.BadWord, Stars(word.Value)) : word.Value);
        foreach (string sign in lists.Anywhere)
            text = Regex.Replace(text, Regex.Escape(sign), _ => Found(BanReason.BadWord, Stars(sign)));
        text = Shouting().Replace(text, shout => shout.Value.ToLowerInvariant());
        text = RepeatedMarks().Replace(text, "$1");
        return report;

        bool IsLink(Match address)
        {
            if (address.Groups["scheme"].Success)
                return true;
            string ending = address.Groups["ending"].Value;
            return !BeginsSentence(ending) && lists.IsDomainEnding(ending);
        }

        string Found(BanReason reason, string replacement)
        {
            report[reason] = report.GetValueOrDefault(reason) + 1;
            return replacement;
        }
    }

    /// <summary>Whether a word begins a sentence. Many players leave out the blank before it, as in "Enemy at B4.De facto two".</summary>
    static bool BeginsSentence(string word) => char.IsUpper(word[0]) && char.IsLower(word[1]);

    static string Stars(string hidden) => new(Star, hidden.Length);

    [GeneratedRegex("<.*?>")]
    private static partial Regex Tag();

    [GeneratedRegex(@"(?<scheme>\b(https?://|www\.))\S+|\b([\w-]+\.)+(?<ending>\p{L}{2,})\b(/\S*)?", RegexOptions.IgnoreCase)]
    private static partial Regex Address();

    /// <summary>Includes the digits and signs that replace letters.</summary>
    [GeneratedRegex(@"[\w@$]+")]
    private static partial Regex Word();

    /// <summary>Three words or more in capitals.</summary>
    [GeneratedRegex(@"\b\p{Lu}{2,}([ ,]+\p{Lu}+\b){2,}")]
    private static partial Regex Shouting();

    [GeneratedRegex("([!?]{3})[!?]+")]
    private static partial Regex RepeatedMarks();
}
