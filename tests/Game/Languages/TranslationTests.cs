/*
 * Compares the text files of the offered languages with the English texts, key by key. The English
 * side is the English files joined with names and messages that live elsewhere, put under the file
 * names that translations use for them. One test looks for keys that English lacks, and another
 * for missing, blank, untranslated or altered texts. Equal faults of several languages are grouped
 * into one line, so a forgotten text does not flood the report.
 */
using System.Text.RegularExpressions;
using Quill.Localization;
using TamberLib;
using TamberLib.Fleet.Equipment;
using Zeph.Items;
using Zeph.Items.Records;
using Zeph.Localization;
using Zeph.UI;

namespace Zeph.Tests.Languages;

/// <summary>Compares the files of every offered language with the English texts.</summary>
public sealed partial class TranslationTests
{
    /// <summary>
    /// File names under which translations keep texts whose English comes from items, maps and
    /// code. They must match the names of the translated files, or all their texts would count as
    /// missing.
    /// </summary>
    const string ItemNames = "ItemNames", Maps = "Maps", FailureWords = "Failures";

    /// <summary>
    /// Compared with the first two letters of a locale, so "zh" stands for both "zh_CN" and
    /// "zh_TW".
    /// </summary>
    static readonly string[] _WithOtherLetters = ["ar", "hi", "ja", "ko", "ru", "th", "zh"];

    static LocalizationSettings Offered => ContentFiles.Shipped.Read<LocalizationSettingsProvider>(LocalizationSettingsProvider.Path).Settings;

    static string[] Translations =>
        [.. Offered.AvailableLanguage.Select(LocalizationService.GetLanguageName).Except([LocalizationService.English])];

    [Fact]
    [Trait("Checks", "content")]
    public void Every_language_is_offered_under_its_own_name()
    {
        // Both sides are in the order of the enum's values, so a language that is missing or
        // listed twice fails.
        Assert.Equal(Enum.GetValues<Language>(), Offered.AvailableLanguage.Order());
        Assert.Equal(Enum.GetValues<Language>(), Offered.OwnNames.Keys.Order());
    }

    [Fact]
    [Trait("Checks", "items")]
    public void Every_ship_and_all_that_fits_one_is_described()
    {
        var described = TextsOf(LocalizationService.English)["ItemDescriptions"];
        // Ships are taken whatever their slot type, and other items only if they fit a slot. Items
        // that share a description key give one line, since the set difference drops duplicates.
        var keys = ItemCatalogue.Shipped.Items
            .Where(item => item is ShipItem || item.Definition.EquipmentSlotType != EquipmentSlotType.None)
            .Select(item => Constants.MenuStringKeys.GetItemHistoryDescriptionKey(item.MainItemId));

        Findings.AssertNone([.. keys.Except(described.Keys).Select(key => Findings.MissingText("Texts/en_US/ItemDescriptions.json", key))]);
    }

    [Fact]
    [Trait("Checks", "texts")]
    public void Every_text_of_another_language_exists_in_English()
    {
        // A file that English does not have is compared with an empty set, so all its keys are
        // reported. Each line names the first language with the stray key and counts the others:
        // three languages give "2 other languages".
        var english = English();

        Findings.AssertNone(
        [
            .. from locale in Translations
               from file in TextsOf(locale)
               from key in file.Value.Keys.Except(english.GetValueOrDefault(file.Key, []).Keys)
               group locale by (File: file.Key, Text: key) into stray
               let fault = stray.Key.File == ItemNames
                   ? "is not a name to translate (units go without their tier, and ships keep theirs)"
                   : "has no English text"
               select $"content/Texts/{stray.First()}/{stray.Key.File}.json: {stray.Key.Text} {fault}, here and in "
                   + $"{stray.Count() - 1} other languages",
        ]);
    }

    /// <summary>
    /// Faults are grouped by their wording with the locale replaced by "*". So
    /// "content/Texts/de_DE/Maps.json: X is missing" and the same line for "ja_JP" fall together,
    /// and the first locale is put back for the report. Faults that quote different marks stay
    /// apart.
    /// </summary>
    [Fact]
    [Trait("Checks", "content")]
    public void Every_text_is_translated_with_the_same_figures_tags_and_lines()
    {
        var english = English();

        // A text that several languages lack is one mistake, and gets one line.
        Findings.AssertNone(
        [
            .. from locale in Translations
               from fault in FaultsOf(locale, english)
               group locale by fault.Replace(locale, "*") into same
               let languages = same.Count() == Translations.Length ? "all languages but English" : string.Join(", ", same)
               select $"{same.Key.Replace("*", same.First())}, in {languages}",
        ]);
    }

    /// <summary>Includes the names in the items' and maps' own files, and the failure messages in the code.</summary>
    static Dictionary<string, Dictionary<string, string>> English()
    {
        using var app = new App();
        var english = TextsOf(LocalizationService.English);
        var said = LocalizationService.Of(app);
        // Only names that no English file holds already are added. This comes before the maps and
        // failures join the dictionary, so the comparison is with the files alone.
        english[ItemNames] = ItemTexts.Keys.Except(english.Values.SelectMany(texts => texts.Keys)).ToDictionary(key => key, said.Get);
        english[Maps] = MapTexts.Keys.ToDictionary(key => key, said.Get);
        english[FailureWords] = Failures.Keys.ToDictionary(key => key, said.Get);
        return english;
    }

    /// <summary>
    /// Lists what is wrong in one language against the English texts. Keys that only the
    /// translation has are passed over, as the test for stray keys reports them.
    /// </summary>
    static List<string> FaultsOf(string locale, Dictionary<string, Dictionary<string, string>> english)
    {
        List<string> faults = [];
        var translated = TextsOf(locale);

        // The union also visits a file that the translation lacks. Its texts are then empty, and
        // each of its keys is reported as missing.
        foreach (string file in english.Keys.Union(translated.Keys))
        {
            var originals = english.GetValueOrDefault(file) ?? [];
            var texts = translated.GetValueOrDefault(file) ?? [];
            string place = $"content/Texts/{locale}/{file}.json: ";
            faults.AddRange(originals.Keys.Except(texts.Keys).Select(key => $"{place}{key} is missing"));
            foreach (string key in originals.Keys.Intersect(texts.Keys))
            {
                // A blank text is right where the English one is empty too.
                if (string.IsNullOrWhiteSpace(texts[key]) && originals[key].Length > 0)
                    faults.Add($"{place}{key} is empty");
                bool keepsItsName = file == ItemNames || key is "Game/Title" or "Key/Ctrl";
                // A text equal to the English is suspect only in languages with other letters,
                // since a German word may rightly be the same. It must also hold a word that ends
                // in three small letters, so "OK" or "{0}/{1}" passes and "Loading" does not.
                if (texts[key] == originals[key] && !keepsItsName && _WithOtherLetters.Contains(locale[..2]) && Words().IsMatch(texts[key]))
                    faults.Add($"{place}{key} is still in English");
                // The key and the English name are joined by a space, so the group catches the
                // first word of the name: "ItemName/pawn_x Abc II" gives "Abc". The translation
                // must contain that word letter for letter.
                if (file == ItemNames && Coined().Match(key + " " + originals[key]) is { Success: true } coined
                    && !texts[key].Contains(coined.Groups["name"].Value))
                    faults.Add($"{place}{key} lacks the name '{coined.Groups["name"].Value}', which its item's own file gives it");
                // Each kind is compared as a sorted list. "{0} of {1}" and "{1}: {0}" both give
                // "{0} {1}" and agree, while a translation without "{1}" is reported as "[{0}] in
                // place of [{0} {1}]".
                faults.AddRange(
                    from kind in (Regex[])[Figures(), Tags(), Lines()]
                    let marks = (Wanted: Marks(kind, originals[key]), Found: Marks(kind, texts[key]))
                    where marks.Wanted != marks.Found
                    select $"{place}{key} has [{marks.Found}] in place of [{marks.Wanted}]");
            }
        }

        return faults;
    }

    /// <summary>
    /// Keyed by the last part of the path, so that the same file can be found in two locales: both
    /// folders give "Maps" for their maps.
    /// </summary>
    static Dictionary<string, Dictionary<string, string>> TextsOf(string locale) =>
        ContentFiles.Shipped.List(TextTable.FolderOf(locale)).ToDictionary(
            file => file[(file.LastIndexOf('/') + 1)..],
            file => ContentFiles.Shipped.Read<TextTable>(file).Texts.ToDictionary());

    /// <summary>
    /// The marks in any order, since languages order their sentences differently. Arrows follow the direction of reading.
    /// </summary>
    static string Marks(Regex kind, string text) =>
        string.Join(' ', kind.Matches(text).Select(match => match.Value.Replace("arrow_left", "arrow_right")).Order());

    /// <summary>Skips the beginning of a player's first name, "player_12", and the contents of tags.</summary>
    [GeneratedRegex(@"(?<!<[^>]*)\b[A-Za-z]*[a-z]{3}\b")]
    private static partial Regex Words();

    /// <summary>The names of weapons and units are made up, and stay as they are in every language.</summary>
    [GeneratedRegex("^ItemName/(weapon|pawn)_\\S+ (?<name>\\S+)")]
    private static partial Regex Coined();

    /// <summary>
    /// Takes in the format after the number, so "{0:0.0}" and "{0}" count as different.
    /// </summary>
    [GeneratedRegex(@"\{\d[^}]*\}")]
    private static partial Regex Figures();

    /// <summary>
    /// The whole tag is compared with its attributes, so a changed colour or size is a fault as
    /// much as a lost tag.
    /// </summary>
    [GeneratedRegex("<[^>]*>")]
    private static partial Regex Tags();

    /// <summary>
    /// Every match is the same, so in effect the number of line breaks is compared.
    /// </summary>
    [GeneratedRegex(@"\n")]
    private static partial Regex Lines();
}
