/*
 * Turns a text into glyphs in reading order, which line breaking then consumes. Shape resets the
 * object, separates tags from letters and handles each paragraph in turn: direction levels are
 * resolved first, then the letters are cut into runs, and each run is shaped and appended to
 * Glyphs. Levels, stretches and break places are all indexed by position in Letters, so they hold
 * only until the next call of Shape. An instance can be reused, but its lists are overwritten.
 */
using System.Globalization;
using System.Text;
using HarfBuzzSharp;
using Buffer = HarfBuzzSharp.Buffer;

namespace Vantor.Interface;

/// <summary>One glyph of a text. <c>Letter</c> is the index of the first character that it stands for.</summary>
record struct Glyph(Typeface? Face, uint Id, int Letter, int Stretch, byte Level, float Advance, Vector2 Offset);

/// <summary>Glyphs from one line feed to the next, in the order of reading.</summary>
readonly record struct Paragraph(int FirstGlyph, int EndGlyph, byte Level);

/// <summary>A text turned into glyphs: cut into runs of one font, size and direction, each shaped by HarfBuzz.</summary>
sealed class ShapedText
{
    /// <summary>Height of Inter's capitals, in multiples of the size; lines and icons are centred on it.</summary>
    public const float CapHeight = 0.727f;
    public const float IconSize = 1.2f;
    const float IconAdvance = 1.3f;

    static readonly Feature[] _TabularDigits = [new(new Tag('t', 'n', 'u', 'm'))];

    /// <summary>
    /// Created on first use in each thread, since an initialiser on a thread-static field would run
    /// for one thread only.
    /// </summary>
    [ThreadStatic] static Buffer? _Buffer;

    readonly List<(int Start, Lettering Lettering)> _Stretches = [];
    /// <summary>
    /// Grows but never shrinks, so entries past the end of Letters are left over from earlier
    /// texts.
    /// </summary>
    byte[] _Levels = [];
    /// <summary>
    /// Null until a break is first asked for after Shape, so texts that never wrap skip the search.
    /// </summary>
    bool[]? _Breaks;

    /// <summary>The text without its tags.</summary>
    public string Letters { get; private set; } = "";

    public TextStyle Style { get; private set; }

    public List<Glyph> Glyphs { get; } = [];

    public List<Paragraph> Paragraphs { get; } = [];

    /// <summary>Width of the longest paragraph.</summary>
    public float Width { get; private set; }

    public bool MayBreakBefore(int letter) => (_Breaks ??= LineBreaks.Find(Letters))[letter];

    public Lettering LetteringOf(in Glyph glyph) => _Stretches[glyph.Stretch].Lettering;

    public void Shape(string text, TextStyle style, bool markup, string language)
    {
        _Stretches.Clear();
        Glyphs.Clear();
        Paragraphs.Clear();
        _Breaks = null;
        Width = 0;
        Style = style;

        var plain = new Lettering(style.Size, style.Weight, style.Raked);
        if (!markup)
            _Stretches.Add((0, plain));
        Letters = markup ? Markup.Parse(text, plain, _Stretches) : text;
        if (_Levels.Length < Letters.Length)
            _Levels = new byte[Letters.Length + 16];

        // The line feed belongs to no paragraph. "a\n\nb" gives the ranges 0..1, 2..2 and 3..4,
        // and the empty one still gets its Paragraph.
        foreach (var range in Letters.AsSpan().Split('\n'))
            ShapeParagraph(range.Start.Value, range.End.Value, language);
    }

    /// <summary>The "…" that can take the place of a glyph and of all that follow it.</summary>
    public Glyph EllipsisFor(in Glyph replaced)
    {
        var lettering = LetteringOf(replaced);
        var face = Typeface.Inter(lettering.Weight);
        face.Shaper.TryGetNominalGlyph('…', out uint id);
        float advance = face.Shaper.GetHorizontalGlyphAdvance(id) * lettering.Size / Typeface.UnitsPerEm;
        // Letter, stretch and level stay those of the replaced glyph, so the "…" takes its colour
        // and size.
        return replaced with { Face = face, Id = id, Advance = advance, Offset = default };
    }

    void ShapeParagraph(int start, int end, string language)
    {
        int firstGlyph = Glyphs.Count;
        // Levels must be known before the loop below, because a change of level ends a run.
        byte level = Bidi.Resolve(Letters.AsSpan(start..end), _Levels.AsSpan(start..end));
        while (start < end)
        {
            int stretch = StretchAt(start);
            var lettering = _Stretches[stretch].Lettering;
            if (lettering.Icon is not null)
            {
                // An icon is never shaped: a glyph without a face stands for it, 26 wide at size
                // 20.
                Glyphs.Add(new Glyph(null, 0, start, stretch, _Levels[start], lettering.Size * IconAdvance, default));
                start++;
                continue;
            }

            var face = Typeface.For(RuneAt(start).Value, lettering.Weight, language);
            int runEnd = EndOfRun(start, end, face, lettering, language);
            ShapeRun(start, runEnd, face, lettering);
            start = runEnd;
        }

        Paragraphs.Add(new Paragraph(firstGlyph, Glyphs.Count, level));
        float width = 0;
        for (int i = firstGlyph; i < Glyphs.Count; i++)
            width += Glyphs[i].Advance;
        Width = Math.Max(Width, width);
    }

    /// <summary>A change of colour does not end a run: letters that fade in one by one must keep their places and their joins.</summary>
    int EndOfRun(int start, int end, Typeface face, Lettering lettering, string language)
    {
        // The first rune is taken unchecked, as it chose the face. A run is therefore never empty,
        // and the caller's loop moves on.
        int next = start + RuneAt(start).Utf16SequenceLength;
        while (next < end && _Levels[next] == _Levels[start])
        {
            if (_Stretches.Count > 1 && _Stretches[StretchAt(next)].Lettering with { Color = lettering.Color } != lettering)
                break;

            var rune = RuneAt(next);
            // Marks and joiners stay with the letter before them even if another font would be
            // chosen for them; a run that ended here would shape them apart from it.
            bool clings = Rune.GetUnicodeCategory(rune) is UnicodeCategory.NonSpacingMark or UnicodeCategory.Format;
            if (!clings && Typeface.For(rune.Value, lettering.Weight, language) != face)
                break;
            next += rune.Utf16SequenceLength;
        }

        return next;
    }

    void ShapeRun(int start, int end, Typeface face, Lettering lettering)
    {
        var buffer = _Buffer ??= new Buffer();
        byte level = _Levels[start];
        buffer.ClearContents();
        // Giving the whole string with a range makes the cluster values indexes into Letters, as
        // the loop below expects.
        buffer.AddUtf16(Letters, start, end - start);
        buffer.Direction = level % 2 == 0 ? Direction.LeftToRight : Direction.RightToLeft;
        // Fills in only what is still unset, so the direction has to be assigned before it.
        buffer.GuessSegmentProperties();
        face.Shaper.Shape(buffer, Style.Tabular ? _TabularDigits : []);
        // HarfBuzz returns right-to-left glyphs from left to right. They are turned back into
        // reading order, because lines are broken in that order and reversed for display
        // afterwards.
        if (level % 2 != 0)
            buffer.Reverse();

        float scale = lettering.Size / Typeface.UnitsPerEm;
        var infos = buffer.GetGlyphInfoSpan();
        var positions = buffer.GetGlyphPositionSpan();
        for (int i = 0; i < infos.Length; i++)
        {
            int letter = (int)infos[i].Cluster;
            // Control characters such as a tab leave no glyph and take no width.
            if (char.IsControl(Letters[letter]))
                continue;

            float natural = positions[i].XAdvance * scale;
            // Glyphs without an advance, such as combining marks, keep it at zero. Others are
            // centred in the pitch: a natural width of 6 in a pitch of 10 shifts the glyph by 2.
            float advance = lettering.Pitch > 0 && natural > 0 ? lettering.Pitch : natural;
            var offset = new Vector2(positions[i].XOffset * scale + (advance - natural) / 2, positions[i].YOffset * scale);
            // The stretch is looked up for each glyph, since one run may span several colours.
            Glyphs.Add(new Glyph(face, infos[i].Codepoint, letter, StretchAt(letter), level, advance, offset));
        }
    }

    int StretchAt(int letter)
    {
        // Searching from the end lets the last of several stretches with the same start win, as
        // after "<b><i>". The stretch at 0 ends the search.
        int stretch = _Stretches.Count - 1;
        while (_Stretches[stretch].Start > letter)
            stretch--;
        return stretch;
    }

    /// <summary>
    /// A lone surrogate becomes the replacement character, which is one unit long, so callers still
    /// advance by one.
    /// </summary>
    Rune RuneAt(int letter) => Rune.TryGetRuneAt(Letters, letter, out var rune) ? rune : Rune.ReplacementChar;
}
