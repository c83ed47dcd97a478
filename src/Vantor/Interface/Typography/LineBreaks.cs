namespace Vantor.Interface;

/// <summary>Finds the places where a line may end.</summary>
static class LineBreaks
{
    const string NeverFirst = "、。，．：；？！）」』】〉》〕］｝”’…・ーぁぃぅぇぉっゃゅょァィゥェォッャュョ々,.:;?!)]}%";
    const string NeverLast = "（「『【〈《〔［｛“‘([{";

    /// <summary>True at each index before which a line may end.</summary>
    public static bool[] Find(string text)
    {
        var allowed = new bool[text.Length + 1];
        for (int i = 1; i < text.Length; i++)
            allowed[i] = AllowsBreak(text[i - 1], text[i]) && !BeginsWord(text, i - 1) && !IsInsideNumber(text, i - 1);
        if (text.Any(IsThai))
            ThaiWords.Mark(text, allowed);
        return allowed;
    }

    public static bool IsThai(char letter) => letter is >= '\u0E01' and <= '\u0E5B';

    /// <summary>A space that may hang over the end of a line; no-break spaces do not count.</summary>
    public static bool IsSpace(char letter) => letter is ' ' or '\t' or '\u200B' or '\u3000';

    static bool AllowsBreak(char before, char after)
    {
        if (IsSpace(after))
            return false;
        if (IsSpace(before))
            return true;
        if (NeverFirst.Contains(after) || NeverLast.Contains(before) || (IsKatakana(before) && IsKatakana(after)))
            return false;
        return IsIdeographic(before) || IsIdeographic(after) || (before is '-' or '–' or '—' or '/' && char.IsLetter(after));
    }

    /// <summary>Whether a hyphen belongs to the word after it, as in "--help".</summary>
    static bool BeginsWord(string text, int index) => text[index] is '-' && (index == 0 || text[index - 1] is ' ' or '-');

    /// <summary>Whether a space sets the thousands of a number apart, as in "24 000".</summary>
    static bool IsInsideNumber(string text, int index) =>
        text[index] is ' ' && index > 0 && char.IsAsciiDigit(text[index - 1]) && Bidi.BeginsWithThreeDigits(text.AsSpan(index + 1));

    /// <summary>Katakana spells foreign words, and half of one cannot be read.</summary>
    static bool IsKatakana(char letter) => letter is (>= '\u30A1' and <= '\u30FA') or 'ー';

    /// <summary>Korean is left out: it has spaces, and its readers expect words to stay whole.</summary>
    static bool IsIdeographic(char letter) =>
        letter is (>= '\u2E80' and <= '\u30FF') or (>= '\u3400' and <= '\u9FFF') or (>= '\uF900' and <= '\uFAFF')
            or (>= '\uFF00' and <= '\uFF9F');
}
