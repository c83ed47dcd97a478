using TamberLib.Formatting;

namespace TamberLib;

/// <summary>The languages that a player can choose.</summary>
public enum Language
{
    Russian, English, French, German, Italian, Japanese, Korean, PortuguesePT, PortugueseBR, SpanishES, SpanishMX,
    ChineseSimplified, ChineseTraditional, Turkish, Hindi, Thai, Arabic,
}

/// <summary>The game's texts in the player's language.</summary>
public interface ILocalization
{
    event Action OnChangeLocale;

    /// <summary>A code like "en_US". A new one is remembered on the device.</summary>
    string CurrentLocale { get; set; }
    SystemLanguage CurrentLanguage { get; }

    /// <summary>The codes of all locales that can have texts.</summary>
    IReadOnlyList<string> Languages { get; }

    /// <summary>A key without a text is returned as it is, and logged as an error once.</summary>
    string Get(string key);

    /// <summary>The text with its placeholders "{0}", "{1}" filled in.</summary>
    string Format(string key, params object?[] args);

    /// <summary>For texts that only some things have, such as an item's history.</summary>
    bool Has(string key);
}
