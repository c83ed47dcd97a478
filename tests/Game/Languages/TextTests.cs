/*
 * Checks the shipped English text files, and how the localization service serves labels and picks
 * a locale. The tests of the service lay a few files of their own over a copy of the content, so
 * that their results do not hang on the shipped translations.
 */
using Quill.Localization;
using Vantor.Interface;
using Zeph.Localization;

namespace Zeph.Tests.Languages;

public sealed class TextTests
{
    [Fact]
    public void No_key_is_in_two_files_and_every_text_takes_its_arguments()
    {
        var content = ContentFiles.Shipped;
        // Kept as a flat list with the file of each text, since a dictionary by key could not hold
        // the same key twice.
        var texts = content.List(TextTable.FolderOf(LocalizationService.English))
            .SelectMany(file => content.Read<TextTable>(file).Texts.Select(text => (file, text.Key, text.Value))).ToList();

        Assert.Empty(from text in texts group text.file by text.Key into files where files.Count() > 1
                     select $"{files.Key}: {string.Join(", ", files)}");
        // Parsing throws on a malformed placeholder, such as "{0" without its closing brace, and
        // the assertion reports each text that fails.
        Assert.All(texts, text => System.Text.CompositeFormat.Parse(text.Value));
    }

    [Fact]
    public void Labels_follow_the_language_and_an_unknown_key_is_logged_once()
    {
        using var log = new StrictLog();
        using var content = new ContentCopy()
            .With("Texts/id_ID/Global", """{ "kind": "TextTable", "texts": { "Loading/Version": "Fassung {0}", "Global/Ok": "Gut" } }""");
        using var app = new App(new AppOptions { Content = content.Files });
        var screen = Ui.Screen("Test");
        Text[] labels =
        [
            screen.Label("").Says("Loading/Version", new LocalizedString("Global/Ok")),
            screen.Label("").Says("Global/Cancel"),
            screen.Label("").Says("No/Such", 1),
        ];
        // The argument is itself a key and is put in as its text, while an unknown key is shown as
        // it stands.
        Assert.Equal(["Version OK", "Cancel", "No/Such"], labels.Select(label => label.Value));
        labels[2].Says("No/Such");
        Assert.Contains("No/Such", Assert.Single(log.Errors));
        // The label is hidden during the change of language, and must have caught up when it is
        // shown again.
        labels[2].Says("Global/Ok").Shown(false);

        LocalizationService.Current.CurrentLocale = "id_ID";
        labels[2].Shown(true);

        // The added locale has no text for "Global/Cancel", so the English one remains.
        Assert.Equal(["Fassung Gut", "Cancel", "Gut"], labels.Select(label => label.Value));
    }

    /// <summary>
    /// The region decides where a language is offered twice: "es-AR" gets the Mexican Spanish and
    /// "es-DE" the European. Where it is offered once, any region gets it, as "de-CH" does. Chinese
    /// goes by its script, so "zh-Hans-HK" is simplified in spite of its region. A language outside
    /// the list below falls back to English.
    /// </summary>
    [Theory]
    [InlineData("de-CH", "de_DE")]
    [InlineData("es", "es_ES")]
    [InlineData("es-ES", "es_ES")]
    [InlineData("es-AR", "es_MX")]
    [InlineData("es-DE", "es_ES")]
    [InlineData("pt-PT", "pt_BR")]
    [InlineData("zh-Hant-TW", "zh_TW")]
    [InlineData("zh-Hans-HK", "zh_CN")]
    [InlineData("fr-FR", "en_US")]
    [InlineData("pl-PL", "en_US")]
    public void The_device_chooses_among_the_offered_languages_at_the_first_start_only(string device, string locale)
    {
        using var content = new ContentCopy().With(LocalizationSettingsProvider.Path,
            """
            { "kind": "LocalizationSettingsProvider", "settings": { "availableLanguage": [
                "English", "German", "SpanishES", "SpanishMX", "PortugueseBR", "ChineseSimplified", "ChineseTraditional"] } }
            """);
        using var app = new App(new AppOptions { Content = content.Files });

        Assert.Equal(locale, new LocalizationService(app, device).CurrentLocale);
        // The second service is told of a German device but keeps what the first one chose. The
        // French row shows it best: the locale stays "en_US" although German is offered.
        Assert.Equal(locale, new LocalizationService(app, "de-DE").CurrentLocale);
    }
}
