using System.Runtime.InteropServices;

namespace Vantor.Interface;

/// <summary>One line of a text; <c>Baseline</c> is counted down from the top of the first.</summary>
readonly record struct TextLine(int FirstGlyph, int EndGlyph, float Width, float Baseline, bool RightToLeft);

/// <summary>A shaped text broken into lines of a given width, each with its glyphs in order from left to right.</summary>
sealed class TextLines
{
    const float MaxLabelSize = 18;

    /// <summary>A text that was given exactly its own width must not wrap because of rounding.</summary>
    const float Tolerance = 0.01f;

    public List<Glyph> Glyphs { get; } = [];

    public List<TextLine> Lines { get; } = [];

    public float Height { get; private set; }

    /// <summary>Whether a word was longer than a line and had to be split.</summary>
    public bool SplitsWord { get; private set; }

    /// <summary>Whether a paragraph ends in a line with hardly a letter, because there was nothing to join it.</summary>
    public bool HasScrap { get; private set; }

    public void Break(ShapedText text, float width, TextOverflow overflow)
    {
        Glyphs.Clear();
        Lines.Clear();
        Height = 0;
        SplitsWord = false;
        HasScrap = false;
        width += Tolerance;
        foreach (var paragraph in text.Paragraphs)
        {
            int start = paragraph.FirstGlyph;
            do
            {
                bool wraps = overflow is TextOverflow.Wrap or TextOverflow.Shrink;
                int end = wraps ? EndOfLine(text, start, paragraph.EndGlyph, width) : paragraph.EndGlyph;
                if (end < paragraph.EndGlyph && IsScrap(text, end, paragraph.EndGlyph))
                {
                    end = EarlierEnd(text, start, end, paragraph.EndGlyph, width);
                    HasScrap |= IsScrap(text, end, paragraph.EndGlyph);
                }

                int first = Glyphs.Count;
                Glyphs.AddRange(CollectionsMarshal.AsSpan(text.Glyphs)[start..end]);
                if (end < paragraph.EndGlyph)
                {
                    SplitsWord |= !text.MayBreakBefore(text.Glyphs[end].Letter);
                    DropTrailingSpaces(text, first);
                }

                if (overflow == TextOverflow.Ellipsis)
                    Shorten(text, first, width, paragraph.Level);

                EndLine(text, first, paragraph.Level);
                start = end;
            }
            while (start < paragraph.EndGlyph);
        }
    }

    /// <summary>Distance from the left end of the first line to the caret that stands before a letter.</summary>
    public float CaretAt(int letter)
    {
        float x = 0;
        float caret = 0;
        int nearest = -1;
        foreach (var glyph in CollectionsMarshal.AsSpan(Glyphs)[..Lines[0].EndGlyph])
        {
            if (glyph.Letter <= letter && glyph.Letter >= nearest && glyph.Advance > 0)
            {
                nearest = glyph.Letter;
                bool leftEdge = (glyph.Letter == letter) == (glyph.Level % 2 == 0);
                caret = leftEdge ? x : x + glyph.Advance;
            }

            x += glyph.Advance;
        }

        return caret;
    }

    /// <summary>A word that is longer than the line is cut between two letters.</summary>
    static int EndOfLine(ShapedText text, int start, int end, float width)
    {
        int wordStart = start;
        int letterStart = start;
        float x = 0;
        for (int i = start; i < end; i++)
        {
            var glyph = text.Glyphs[i];
            if (i > start && glyph.Letter != text.Glyphs[i - 1].Letter)
            {
                letterStart = i;
                if (text.MayBreakBefore(glyph.Letter))
                    wordStart = i;
            }

            x += glyph.Advance;
            if (x > width && letterStart > start && !LineBreaks.IsSpace(text.Letters[glyph.Letter]))
                return wordStart > start ? wordStart : letterStart;
        }

        return end;
    }

    /// <summary>Whether the rest of a paragraph is narrower than a wide letter, like the numeral of a name.</summary>
    static bool IsScrap(ShapedText text, int start, int end) => Fits(text, start, end, text.Style.Size);

    /// <summary>An earlier end for the last line but one: the last gets another word or, in Chinese and Japanese, another letter.</summary>
    static int EarlierEnd(ShapedText text, int start, int lineEnd, int end, float width)
    {
        for (int i = lineEnd - 1; i > start && Fits(text, i, end, width); i--)
        {
            int letter = text.Glyphs[i].Letter;
            if (letter != text.Glyphs[i - 1].Letter && text.MayBreakBefore(letter))
                return i;
        }

        return lineEnd;
    }

    static bool Fits(ShapedText text, int start, int end, float width)
    {
        for (int i = start; i < end && width >= 0; i++)
            width -= text.Glyphs[i].Advance;
        return width >= 0;
    }

    void DropTrailingSpaces(ShapedText text, int first)
    {
        while (Glyphs.Count > first && LineBreaks.IsSpace(text.Letters[Glyphs[^1].Letter]))
            Glyphs.RemoveAt(Glyphs.Count - 1);
    }

    void Shorten(ShapedText text, int first, float width, byte level)
    {
        float used = WidthFrom(first);
        if (used <= width || Glyphs.Count == first)
            return;

        var ellipsis = text.EllipsisFor(Glyphs[^1]) with { Level = level };
        int dropped = -1;
        while (Glyphs.Count > first && (used + ellipsis.Advance > width || Glyphs[^1].Letter == dropped))
        {
            used -= Glyphs[^1].Advance;
            dropped = Glyphs[^1].Letter;
            Glyphs.RemoveAt(Glyphs.Count - 1);
        }

        DropTrailingSpaces(text, first);
        Glyphs.Add(ellipsis);
    }

    void EndLine(ShapedText text, int first, byte level)
    {
        var glyphs = CollectionsMarshal.AsSpan(Glyphs)[first..];
        float size = glyphs.IsEmpty ? text.Style.Size : 0;
        foreach (ref readonly var glyph in glyphs)
            size = Math.Max(size, text.LetteringOf(glyph).Size);

        ReverseRuns(glyphs, 2);
        ReverseRuns(glyphs, 1);

        bool isTitle = text.Style is { Size: > MaxLabelSize, Weight: not FontWeight.Medium };
        float usual = isTitle ? Metrics.TitleLineHeight : Metrics.TextLineHeight;
        float height = size * (text.Style.LineHeight > 0 ? text.Style.LineHeight : usual);
        float baseline = Height + (height + size * ShapedText.CapHeight) / 2;
        Lines.Add(new TextLine(first, Glyphs.Count, WidthFrom(first), baseline, level % 2 != 0));
        Height += height;
    }

    static void ReverseRuns(Span<Glyph> glyphs, int level)
    {
        for (int start = 0; start < glyphs.Length; start++)
        {
            int end = start;
            while (end < glyphs.Length && glyphs[end].Level >= level)
                end++;
            glyphs[start..end].Reverse();
            start = end;
        }
    }

    float WidthFrom(int first)
    {
        float width = 0;
        for (int i = first; i < Glyphs.Count; i++)
            width += Glyphs[i].Advance;
        return width;
    }
}
