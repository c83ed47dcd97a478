/*
 * Splits marked-up text into bare letters and a list of stretches, each holding the index where a
 * lettering starts to apply. Parse scans once and hands each bracketed piece to TryApplyTag, which
 * updates the list of open tags and records the resulting lettering. That lettering is recomputed
 * from the plain one by replaying the open tags in order through Apply, so closing a tag needs no
 * saved state.
 */
using System.Globalization;
using System.Text;

namespace Vantor.Interface;

/// <summary>How one stretch of a text is set. Without a colour it takes that of its <see cref="Text"/>.</summary>
readonly record struct Lettering(float Size, FontWeight Weight, bool Raked, Color? Color = null, float Pitch = 0, Outline? Icon = null);

/// <summary>
/// The tags of a text: <c>b</c>, <c>i</c>, <c>color=#RRGGBBAA</c> or <c>color=signal</c>, <c>size=20</c> or <c>size=80%</c>,
/// <c>mspace=0.6em</c>, <c>br</c>, <c>icon=gold</c> or <c>sprite name="gold"</c>. Anything else in brackets is shown as text.
/// </summary>
public static class Markup
{
    internal const char IconPlace = '\uFFFC';
    const string LiteralBracket = "<lt>";
    const int MaxTagLength = 80;
    const float MaxSize = 400;

    /// <summary>Makes text from outside, such as a player's name, safe inside marked-up text.</summary>
    public static string Escape(string text) => text.Replace("<", LiteralBracket, StringComparison.Ordinal);

    /// <summary>The letters of a text without its tags.</summary>
    public static string Strip(string text) => Parse(text, new Lettering(16, FontWeight.Medium, false), []);

    /// <summary>Returns the letters, and adds to the list where each change of lettering begins.</summary>
    internal static string Parse(string text, Lettering plain, List<(int Start, Lettering Lettering)> stretches)
    {
        // The entry at 0 gives the letters before the first tag a lettering. The list is not
        // cleared here, so a caller that reuses one must empty it first.
        stretches.Add((0, plain));
        if (!text.Contains('<'))
            return text;

        var letters = new StringBuilder(text.Length);
        var open = new List<(string Name, string Value)>();
        for (int i = 0; i < text.Length; i++)
        {
            // The search window of 80 characters includes both brackets. With no '>' inside it,
            // the '<' is kept as an ordinary letter.
            int end = text[i] == '<' ? text.IndexOf('>', i, Math.Min(MaxTagLength, text.Length - i)) : -1;
            if (end > 0 && TryApplyTag(text[(i + 1)..end], plain, open, letters, stretches))
                i = end;
            else
                letters.Append(text[i]);
        }

        return letters.ToString();
    }

    static bool TryApplyTag(
        string tag, Lettering plain, List<(string Name, string Value)> open, StringBuilder letters, List<(int, Lettering)> stretches)
    {
        int split = tag.AsSpan().IndexOfAny('=', ' ');
        string name = split < 0 ? tag : tag[..split];
        // For sprite name="gold" the name ends at the space and the value starts after the last
        // '=', giving "sprite" and "gold".
        string value = tag[(tag.LastIndexOf('=') + 1)..].Trim('"', ' ');
        switch (name)
        {
            case "lt" or "br":
                letters.Append(name == "lt" ? '<' : '\n');
                return true;
            case "icon" or "sprite":
                var lettering = Combine(plain, open) with { Icon = Icons.Get(value) };
                // The icon's lettering covers just its placeholder, because the stretch added
                // after the switch restores the open tags' lettering one letter later.
                stretches.Add((letters.Length, lettering with { Color = Palette.OfGood(value) ?? lettering.Color }));
                letters.Append(IconPlace);
                break;
            case "/b" or "/i" or "/color" or "/size" or "/mspace":
                // Only the latest open tag of that name goes, so tags may overlap: after
                // <b><i></b> the text is still raked. A closing tag without a partner is
                // swallowed.
                int opened = open.FindLastIndex(entry => entry.Name == name[1..]);
                if (opened >= 0)
                    open.RemoveAt(opened);
                break;
            default:
                if (Apply(plain, name, value) is null)
                    return false;
                open.Add((name, value));
                break;
        }

        stretches.Add((letters.Length, Combine(plain, open)));
        return true;
    }

    /// <summary>
    /// Order matters for relative values: size=20 followed by size=80% gives 16.
    /// </summary>
    static Lettering Combine(Lettering plain, List<(string Name, string Value)> open) =>
        open.Aggregate(plain, (lettering, tag) => Apply(lettering, tag.Name, tag.Value) ?? lettering);

    static Lettering? Apply(Lettering lettering, string name, string value) => name switch
    {
        "b" => lettering with { Weight = FontWeight.Bold },
        "i" => lettering with { Raked = true },
        "color" when Palette.Find(value) is { } color => lettering with { Color = color },
        "size" when Length(value, lettering.Size) is { } size => lettering with { Size = size },
        "mspace" when Length(value, lettering.Size) is { } pitch => lettering with { Pitch = pitch },
        _ => null,
    };

    static float? Length(string value, float size)
    {
        // NaN is refused because Clamp would let it through.
        if (!float.TryParse(value.TrimEnd('%', 'e', 'm', 'p', 'x'), CultureInfo.InvariantCulture, out float number) || float.IsNaN(number))
            return null;

        // Units are tested before the sign, so "+50%" is half the size, while "+4" at size 16
        // gives 20.
        float length = value switch
        {
            [.., '%'] => size * number / 100,
            [.., 'e', 'm'] => size * number,
            ['+' or '-', ..] => size + number,
            _ => number,
        };
        return Math.Clamp(length, 1, MaxSize);
    }
}
