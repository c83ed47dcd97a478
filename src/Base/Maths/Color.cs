/*
 * Keeps a colour as four floats and converts it from and to hex text and packed bytes. Multiplying
 * and blending work on all four channels at once through Rgba, and the results may pass 1.
 * Channels are limited only in Byte, which Pack and ToHex use, so light beyond 1 is lost there.
 */
using System.Globalization;

namespace Vantor;

/// <summary>A colour with opacity, 0 to 1 each; light may go beyond 1. Its user decides whether it is linear or as on the screen.</summary>
public record struct Color(float R, float G, float B, float A = 1)
{
    public static Color White => new(1, 1, 1);
    public static Color Black => new(0, 0, 0);
    /// <summary>
    /// The default skips the constructor's opacity of 1, so this is black with opacity 0.
    /// </summary>
    public static Color Clear => default;

    public readonly Vector3 Rgb => new(R, G, B);
    public readonly Vector4 Rgba => new(R, G, B, A);

    public static Color operator *(Color a, Color b) => From(a.Rgba * b.Rgba);
    /// <summary>
    /// Scales opacity too: White * 0.5f is half transparent.
    /// </summary>
    public static Color operator *(Color color, float factor) => From(color.Rgba * factor);

    public static Color From(Vector4 rgba) => new(rgba.X, rgba.Y, rgba.Z, rgba.W);
    public static Color From(Vector3 rgb) => new(rgb.X, rgb.Y, rgb.Z);
    public static Color FromBytes(byte r, byte g, byte b, byte a = 255) => From(new Vector4(r, g, b, a) / 255);
    public static Color Lerp(Color from, Color to, float share) => From(Vector4.Lerp(from.Rgba, to.Rgba, Maths.Clamp01(share)));

    /// <summary>Reads "#RRGGBB" or "#RRGGBBAA".</summary>
    public static Color Parse(string text) =>
        TryParse(text, out var color) ? color : throw new FormatException($"'{text}' is not a colour like #RRGGBB");

    public static bool TryParse(ReadOnlySpan<char> text, out Color color)
    {
        color = default;
        // The sign is optional, and several are dropped as well.
        text = text.TrimStart('#');
        if (text.Length is not (6 or 8) || !uint.TryParse(text, NumberStyles.AllowHexSpecifier, null, out uint bits))
            return false;
        // Six digits get full opacity as their lowest byte: FF8000 becomes FF8000FF, so both forms
        // unpack alike below.
        if (text.Length == 6)
            bits = bits << 8 | 0xFF;
        color = FromBytes((byte)(bits >> 24), (byte)(bits >> 16), (byte)(bits >> 8), (byte)bits);
        return true;
    }

    public readonly Color WithAlpha(float alpha) => this with { A = alpha };
    public readonly Color ToLinear() => new(Linear(R), Linear(G), Linear(B), A);

    /// <summary>Four bytes, in memory order red, green, blue, opacity.</summary>
    public readonly uint Pack() => Byte(R) | Byte(G) << 8 | Byte(B) << 16 | Byte(A) << 24;

    [UnusedByGame]
    public static Color Unpack(uint packed) => FromBytes((byte)packed, (byte)(packed >> 8), (byte)(packed >> 16), (byte)(packed >> 24));

    /// <summary>"RRGGBB", without opacity.</summary>
    [UnusedByGame]
    public readonly string ToHex() => $"{Byte(R):X2}{Byte(G):X2}{Byte(B):X2}";

    /// <summary>
    /// NaN becomes 255, since Clamp01 turns it into 1.
    /// </summary>
    static uint Byte(float value) => (uint)Maths.RoundToInt(Maths.Clamp01(value) * 255);
    /// <summary>
    /// The sRGB curve; negative values take the straight part, as MathF.Pow could give NaN for
    /// them.
    /// </summary>
    static float Linear(float value) => value <= 0.04045f ? value / 12.92f : MathF.Pow((value + 0.055f) / 1.055f, 2.4f);
}
