using System.Collections.Concurrent;
using HarfBuzzSharp;
using SkiaSharp;
using SkiaSharp.HarfBuzz;

namespace Vantor.Interface;

public enum FontWeight
{
    Regular = 400,
    Medium = 500,
    SemiBold = 600,
    Bold = 700,
}

/// <summary>One font file, ready for shaping. Faces are shared by all threads and live as long as the process.</summary>
sealed class Typeface
{
    /// <summary>Outlines and shaping results come in this many units to the em.</summary>
    public const int UnitsPerEm = 2048;

    static readonly ConcurrentDictionary<FontWeight, Typeface> _Inter = new();
    static readonly ConcurrentDictionary<(int Character, bool Bold, string Language), Typeface?> _Fallbacks = new();
    static readonly ConcurrentDictionary<(string Family, int Weight), Typeface> _SystemFaces = new();

    readonly SKFont _Outlines;
    readonly Dictionary<uint, Outline> _Glyphs = [];

    Typeface(SKTypeface typeface)
    {
        _Outlines = new SKFont(typeface, UnitsPerEm) { Hinting = SKFontHinting.None };
        using var blob = typeface.OpenStream(out int index).ToHarfBuzzBlob();
        using var face = new Face(blob, index);
        Shaper = new Font(face);
        Shaper.SetScale(UnitsPerEm, UnitsPerEm);
    }

    public Font Shaper { get; }

    public static Typeface Inter(FontWeight weight) =>
        _Inter.GetOrAdd(weight, static weight => new Typeface(SKTypeface.FromData(SKData.CreateCopy(InterFiles.Read(weight)))));

    /// <summary>
    /// Inter if it has the character, otherwise a system font that can draw it; the language selects the form of Chinese characters. A
    /// character that neither has appears as Inter's box.
    /// </summary>
    public static Typeface For(int character, FontWeight weight, string language)
    {
        var inter = Inter(weight);
        if (character < 0x80 || inter.Has(character))
            return inter;

        return _Fallbacks.GetOrAdd((character, weight >= FontWeight.SemiBold, language), FindInSystem) ?? inter;
    }

    public bool Has(int character) => Shaper.TryGetNominalGlyph(character, out _);

    public Outline OutlineOf(uint glyph)
    {
        lock (_Glyphs)
        {
            if (!_Glyphs.TryGetValue(glyph, out var outline))
            {
                outline = new Outline(_Outlines.GetGlyphPath((ushort)glyph) ?? new SKPath(), UnitsPerEm);
                _Glyphs[glyph] = outline;
            }

            return outline;
        }
    }

    static Typeface? FindInSystem((int Character, bool Bold, string Language) wanted)
    {
        var style = wanted.Bold ? SKFontStyle.Bold : SKFontStyle.Normal;
        var found = SKFontManager.Default.MatchCharacter(PreferredFamily(wanted.Character), style, [wanted.Language], wanted.Character);

        // A skin tone only colours the emoji before it: a box would look like another one.
        bool isSkinTone = wanted.Character is >= 0x1F3FB and <= 0x1F3FF;
        return found is not null && (isSkinTone || HasOutline(found, wanted.Character))
            ? _SystemFaces.GetOrAdd((found.FamilyName, found.FontWeight), _ => new Typeface(found))
            : null;
    }

    /// <summary>A blank has an empty outline. Emoji of many colours are pictures instead, of which nothing would be drawn.</summary>
    static bool HasOutline(SKTypeface face, int character)
    {
        using var font = new SKFont(face);
        using var path = font.GetGlyphPath(font.GetGlyph(character));
        return path is not null;
    }

    /// <summary>By default a system may choose a calligraphic or serif face, which looks wrong beside Inter.</summary>
    static string PreferredFamily(int character) => character switch
    {
        >= 0x0590 and <= 0x05FF => "Noto Sans Hebrew",
        >= 0x0600 and <= 0x08FF => "Noto Sans Arabic",
        >= 0x0900 and <= 0x097F => "Noto Sans Devanagari",
        >= 0x0E00 and <= 0x0E7F => "Noto Sans Thai",
        _ => "sans-serif",
    };
}
