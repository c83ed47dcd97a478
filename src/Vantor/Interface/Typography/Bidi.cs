using System.Globalization;

namespace Vantor.Interface;

/// <summary>
/// Finds the direction of each letter in a paragraph by Unicode's implicit rules (explicit embeddings are ignored):
/// even levels run to the right, odd ones to the left.
/// </summary>
public static class Bidi
{
    enum Kind : byte
    {
        Neutral,
        Left,
        Right,
        Number,
    }

    /// <summary>
    /// An invisible letter that, before a line, gives it the direction of this text, whatever else it begins with. Empty if the text has no
    /// letters.
    /// </summary>
    public static string MarkFor(string text) => FirstDirection(Classify(text)) switch
    {
        Kind.Left => "\u200E",
        Kind.Right => "\u200F",
        _ => "",
    };

    /// <summary>Fills in the levels and returns that of the paragraph, which its first letter decides.</summary>
    internal static byte Resolve(ReadOnlySpan<char> text, Span<byte> levels)
    {
        levels.Clear();
        if (!HasRightToLeft(text))
            return 0;

        var kinds = Classify(text);
        var paragraph = FirstDirection(kinds) == Kind.Right ? Kind.Right : Kind.Left;
        JoinNumbers(text, kinds, paragraph);
        PairBrackets(text, kinds, paragraph);
        ResolveNeutrals(kinds, paragraph);

        for (int i = 0; i < kinds.Length; i++)
            levels[i] = LevelOf(kinds[i], paragraph);
        return (byte)(paragraph == Kind.Right ? 1 : 0);
    }

    static byte LevelOf(Kind kind, Kind paragraph) => kind switch
    {
        Kind.Right => 1,
        Kind.Left when paragraph == Kind.Left => 0,
        _ => 2,
    };

    static bool HasRightToLeft(ReadOnlySpan<char> text) =>
        text.ContainsAnyInRange('\u0590', '\u08FF') || text.ContainsAnyInRange('\uFB1D', '\uFEFC') || text.Contains('\u200F');

    static Kind FirstDirection(Kind[] kinds) => Array.Find(kinds, kind => kind is Kind.Left or Kind.Right);

    static Kind[] Classify(ReadOnlySpan<char> text)
    {
        var kinds = new Kind[text.Length];
        for (int i = 0; i < text.Length; i++)
        {
            kinds[i] = text[i] switch
            {
                var c when char.IsDigit(c) => Kind.Number,
                var c when i > 0 && char.GetUnicodeCategory(c) == UnicodeCategory.NonSpacingMark => kinds[i - 1],
                '\u060C' or '\u066A' or '\u066B' or '\u066C' => Kind.Neutral,
                (>= '\u0590' and <= '\u08FF') or (>= '\uFB1D' and <= '\uFDFF') or (>= '\uFE70' and <= '\uFEFC') or '\u200F' => Kind.Right,
                var c when c == '\u200E' || char.IsLetter(c) || char.GetUnicodeCategory(c) == UnicodeCategory.SpacingCombiningMark
                    => Kind.Left,
                _ => Kind.Neutral,
            };
        }

        return kinds;
    }

    /// <summary>"12.6", "07:42", "24 000" and "82%" stay in one piece, and digits after a Latin word belong to it.</summary>
    static void JoinNumbers(ReadOnlySpan<char> text, Kind[] kinds, Kind paragraph)
    {
        for (int i = 1; i < text.Length; i++)
        {
            bool between = i + 1 < text.Length && kinds[i + 1] == Kind.Number
                && (".,:/+-\u202F\u066B\u066C".Contains(text[i]) || (text[i] == ' ' && BeginsWithThreeDigits(text[(i + 1)..])));
            if (kinds[i - 1] == Kind.Number && (between || text[i] is '%' or '°'))
                kinds[i] = Kind.Number;
        }

        var strong = paragraph;
        for (int i = 0; i < kinds.Length; i++)
        {
            if (kinds[i] is Kind.Left or Kind.Right)
                strong = kinds[i];
            else if (kinds[i] == Kind.Number && strong == Kind.Left)
                kinds[i] = Kind.Left;
        }
    }

    /// <summary>Whether a text begins with exactly three digits, as after the space that separates thousands.</summary>
    public static bool BeginsWithThreeDigits(ReadOnlySpan<char> text)
    {
        int end = text.IndexOfAnyExceptInRange('0', '9');
        return (end < 0 ? text.Length : end) == 3;
    }

    /// <summary>Gives both brackets of a pair one direction; otherwise one of them would be mirrored and land on the wrong side.</summary>
    static void PairBrackets(ReadOnlySpan<char> text, Kind[] kinds, Kind paragraph)
    {
        var opened = new Stack<int>();
        for (int close = 0; close < text.Length; close++)
        {
            if (text[close] is '(' or '[')
                opened.Push(close);
            if (text[close] is not (')' or ']') || !opened.TryPop(out int open))
                continue;

            var inside = kinds[open..close].Where(kind => kind != Kind.Neutral).Select(DirectionOf).ToArray();
            var before = kinds[..open].Where(kind => kind != Kind.Neutral).Select(DirectionOf).LastOrDefault(paragraph);
            if (inside.Length == 0)
                continue;

            var direction = inside.Contains(paragraph) ? paragraph : before;
            kinds[open] = direction;
            kinds[close] = direction;
        }
    }

    static void ResolveNeutrals(Kind[] kinds, Kind paragraph)
    {
        for (int start = 0; start < kinds.Length; start++)
        {
            int end = start;
            while (end < kinds.Length && kinds[end] == Kind.Neutral)
                end++;

            var before = start > 0 ? DirectionOf(kinds[start - 1]) : paragraph;
            var after = end < kinds.Length ? DirectionOf(kinds[end]) : paragraph;
            kinds.AsSpan(start, end - start).Fill(before == after ? before : paragraph);
            start = end;
        }
    }

    static Kind DirectionOf(Kind kind) => kind == Kind.Number ? Kind.Right : kind;
}
