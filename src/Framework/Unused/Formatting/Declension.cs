namespace TamberLib.Formatting;

/// <summary>The plural rule of the Slavic languages.</summary>
[UnusedByGame]
public static class Declension
{
    /// <summary>The first form is for 1, 21, 101; the second for 2 to 4, 22, 104; the third for all other numbers.</summary>
    public static string GetDeclension(int number, string nominativ, string genetiv, string plural) => (number % 100, number % 10) switch
    {
        (>= 11 and <= 19, _) => plural,
        (_, 1) => nominativ,
        (_, >= 2 and <= 4) => genetiv,
        _ => plural,
    };
}
