using System.Globalization;

namespace TamberLib.Trade.Roulettes;

/// <summary>Formats a roulette's numbers, on the screens and in the designers' reports.</summary>
public static class RouletteFigures
{
    const int MaxDecimals = 3, ShortText = 4;

    /// <summary>The number of spins since the prize was last won; for a prize that is used up, the spin that won it.</summary>
    public static int GetCurrentOpens(DropRouletteState roulette, DropRouletteSlotState slot) =>
        slot.CanTakeMore ? roulette.AlreadyRotatedCount - slot.LastTakenRoll : slot.LastTakenRoll;

    /// <summary>Truncated, never rounded up, so that no chance looks better than it is.</summary>
    public static string RoundToFourDigits(decimal number)
    {
        int decimals = MaxDecimals;
        for (decimal rest = Math.Abs(number); rest >= 10 && decimals > 0; rest /= 10)
            decimals--;
        string text = Math.Round(number, decimals, MidpointRounding.ToZero).ToString("0.###", CultureInfo.InvariantCulture);
        return text.Length <= ShortText && text.Contains('.') ? text + "0" : text;
    }
}
