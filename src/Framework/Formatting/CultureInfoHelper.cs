using System.Globalization;

namespace TamberLib.Formatting;

/// <summary>The languages that a device can be set to. The numbers are stored, so they must not change.</summary>
public enum SystemLanguage
{
    Afrikaans, Arabic, Basque, Belarusian, Bulgarian, Catalan, Chinese, Czech, Danish, Dutch, English, Estonian, Faroese, Finnish,
    French, German, Greek, Hebrew, Hungarian, Icelandic, Indonesian, Italian, Japanese, Korean, Latvian, Lithuanian, Norwegian,
    Polish, Portuguese, Romanian, Russian, SerboCroatian, Slovak, Slovenian, Spanish, Swedish, Thai, Turkish, Ukrainian, Vietnamese,
    ChineseSimplified, ChineseTraditional, Hindi, Unknown,
}

/// <summary>Converts between system languages and cultures.</summary>
public static class CultureInfoHelper
{
    /// <summary>The language is given by its English name or its tag. Null when no culture matches.</summary>
    [UnusedByGame]
    public static string? GetMonthName(int month, string lang, bool abbreviated = false)
    {
        var tag = lang switch
        {
            "ChineseTraditional" => "zh-Hant",
            "ChineseSimplified" => "zh-Hans",
            "SerboCroatian" => "sr",
            "Hugarian" => "hu-HU",
            _ => lang,
        };
        var dates = (FindCulture(tag) ?? AllCultures().FirstOrDefault(culture => culture.EnglishName == lang))?.DateTimeFormat;
        return abbreviated ? dates?.GetAbbreviatedMonthName(month) : dates?.GetMonthName(month);
    }

    [UnusedByGame]
    public static SystemLanguage FromCulture(CultureInfo culture) =>
        LanguageOf(culture) ?? throw new ArgumentException($"{culture.EnglishName} is not a system language.", nameof(culture));

    /// <summary>Reads locales such as "pt_BR" or "de_DE.UTF-8"; returns the fallback for any other language.</summary>
    public static SystemLanguage LocaleToSystemLanguage(string locale, SystemLanguage fallback)
    {
        var tag = locale.Replace('_', '-');

        // Only the first part names the language: "xx-FR" is spoken in France, and is not French.
        var culture = FindCulture(tag) ?? FindCulture(tag.Split('-', '.', '@', ' ')[0]);
        return culture is null ? fallback : LanguageOf(culture) ?? fallback;
    }

    /// <summary>Whether the language has a form of its own in that region, as Spanish has in Argentina, but not in Germany.</summary>
    public static bool Exists(string tag) => FindCulture(tag) is not null;

    static SystemLanguage? LanguageOf(CultureInfo culture) =>
        Enum.TryParse<SystemLanguage>(culture.EnglishName.Split(' ', StringSplitOptions.RemoveEmptyEntries)[0], out var language)
            ? language
            : null;

    static CultureInfo? FindCulture(string tag) =>
        tag == "" ? null : AllCultures().FirstOrDefault(culture => culture.Name.Equals(tag, StringComparison.OrdinalIgnoreCase));

    static CultureInfo[] AllCultures() => CultureInfo.GetCultures(CultureTypes.AllCultures);
}
