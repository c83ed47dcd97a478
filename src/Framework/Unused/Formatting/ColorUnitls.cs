using System.Globalization;

namespace TamberLib.Formatting;

/// <summary>Reads and writes colours in the lenient hexadecimal form of the definition tables.</summary>
[UnusedByGame]
public static class ColorUnitls
{
    /// <summary>
    /// Removes "#" and brackets and pads with zeros to six digits, or to eight with alpha. On failure the colour is white.
    /// </summary>
    public static bool HexToColor(string? text, out Color color)
    {
        var digits = text is ['#', .. var afterHash] ? afterHash : text ?? "0";
        if (digits is ['[', .. var inside, ']'])
            digits = inside;
        digits = digits.Length <= 6 ? digits.PadRight(6, '0') : digits.PadRight(8, '0')[..8];

        color = Color.White;
        if (!uint.TryParse(digits, NumberStyles.HexNumber, CultureInfo.InvariantCulture, out var bits))
            return false;

        var rgba = digits.Length == 6 ? bits << 8 | 0xFF : bits;
        color = Color.FromBytes((byte)(rgba >> 24), (byte)(rgba >> 16), (byte)(rgba >> 8), (byte)rgba);
        return true;
    }

    /// <summary>Six digits, without "#" and without alpha.</summary>
    public static string ColorToHex(Color color) => color.ToHex();
}
