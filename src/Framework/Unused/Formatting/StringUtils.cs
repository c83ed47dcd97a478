/*
 * Wraps a text in a colour tag of six hexadecimal digits, which drops alpha.
 */
using TamberLib.Formatting;

namespace Quill.Formatting;

/// <summary>Markup for labels.</summary>
[UnusedByGame]
public static class StringUtils
{
    public static string PaintInColor(this string value, Color color) => $"<color=#{ColorUnitls.ColorToHex(color)}>{value}</color>";
}
