namespace Zeph.Analytics;

/// <summary>Words and numbers that several sinks write in the same way.</summary>
public static class AnalyticsExtensions
{
    public static string GetExperimentGroupName(bool isInExperiment) => isInExperiment ? "GroupB" : "GroupA";

    /// <summary>A store's price as plain decimal text: "1 234,56 €" becomes "1234.56".</summary>
    public static string FormatRevenueString(string priceText, string isoCode)
    {
        string text = priceText.Replace(" ", "").Replace("\u00A0", "").Replace(',', '.');
        int firstDigit = text.AsSpan().IndexOfAnyInRange('0', '9');
        if (firstDigit >= 0)
            text = text[firstDigit..(text.AsSpan().LastIndexOfAnyInRange('0', '9') + 1)];

        bool hasFractions = isoCode is not ("JPY" or "KRW");
        int point = hasFractions ? text.LastIndexOf('.') : -1;
        return point < 0 ? text.Replace(".", "") : text[..point].Replace(".", "") + text[point..];
    }
}
