using System.Text;

namespace Quill.Toolbox;

// The formats in which the player sees numbers: thousands separated by spaces, and the decimal sign of the language.
public static partial class VantorUtils
{
    const string Yen = "JPY";

    static readonly (int Value, string Letters)[] _RomanDigits =
    [
        (1000, "M"), (900, "CM"), (500, "D"), (400, "CD"), (100, "C"), (90, "XC"), (50, "L"), (40, "XL"),
        (10, "X"), (9, "IX"), (5, "V"), (4, "IV"), (1, "I"),
    ];

    [UnusedByGame]
    public static string ToCurrencyString(this int value, string? currencyCode = null) =>
        Written(value, currencyCode == Yen ? "###,###,##0" : "### ### ##0");

    [UnusedByGame]
    public static string ToCurrencyString(this float value, string? currencyCode = null) =>
        Written(value, currencyCode == Yen ? "###,###,##0.00" : "### ### ##0.00");

    /// <summary>Up to two decimals and none for a whole number, except that zero is "0.00".</summary>
    public static string ToSpacedString(this float value) => value == 0 ? "0.00" : Written(value, "### ### ##0.##");

    public static string ToSpacedString(this float value, int decimals) => Written(value, "### ### ##0." + new string('0', decimals));

    public static string ToSpacedStringWith2DecimalPoints(this float value) => value.ToSpacedString(2);

    public static string ToSpacedString(this int value) => ((long)value).ToSpacedString();

    public static string ToSpacedString(this long value) => Written(value, "### ### ##0");

    public static string ToCleverSymbolString(this int value) => ((long)value).ToCleverSymbolString();

    /// <summary>From ten thousand on about three digits and a letter: "12.3K", "1.5M".</summary>
    public static string ToCleverSymbolString(this long value)
    {
        if (value < 10_000)
            return value.ToSpacedString();

        var (divisor, letter) = value < 1_000_000 ? (1000, "K") : (1_000_000, "M");
        var pattern = (value / divisor) switch
        {
            < 10 => "0.##",
            < 100 => "0.#",
            _ => "0",
        };
        return Written((float)value / divisor, pattern) + letter;
    }

    public static string ToRomanString(this int value)
    {
        if (value is < 0 or >= 4000)
            throw new ArgumentOutOfRangeException(nameof(value), "insert value betwheen 1 and 3999");

        var text = new StringBuilder();
        foreach (var (worth, letters) in _RomanDigits)
        {
            for (; value >= worth; value -= worth)
                text.Append(letters);
        }

        return text.ToString();
    }

    /// <summary>Wraps an index round in both directions.</summary>
    [UnusedByGame]
    public static int LoopIndex(int index, int count) => count == 0 ? index : (index % count + count) % count;

    /// <summary>Removes the spaces that the pattern leaves unused, which would otherwise be between a minus sign and its digits.</summary>
    static string Written(IFormattable value, string pattern)
    {
        var text = value.ToString(pattern, App.Current.Interface.Numbers);
        return text is ['-', .. var digits] ? "-" + digits.Trim() : text.Trim();
    }
}
