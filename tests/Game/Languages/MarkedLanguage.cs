using System.Text.RegularExpressions;
using Quill.Localization;
using Vantor.Interface;
using Zeph.Items;
using Zeph.Localization;
using Zeph.UI;

namespace Zeph.Tests.Languages;

/// <summary>
/// A language whose texts are the English ones between marks, so that words from anywhere else stand out on the screen. It has a decimal
/// comma.
/// </summary>
sealed partial class MarkedLanguage : IDisposable
{
    /// <summary>A locale that the game does not offer.</summary>
    public const string Locale = "id_ID";

    /// <summary>Part of the path of every key cap, whose label is not translated.</summary>
    const string KeyCap = "/key/";

    readonly ContentCopy _Content = new();

    public MarkedLanguage()
    {
        using var app = new App();
        var english = LocalizationService.Of(app);
        var marked = english.Keys.Concat(ItemTexts.Keys).Concat(MapTexts.Keys).Concat(Failures.Keys).Distinct()
            .ToDictionary(key => key, key => string.Join('\n', english.Get(key).Split('\n').Select(line => $"«{line}»")));
        _Content.With($"{TextTable.FolderOf(Locale)}/All",
            System.Text.Json.JsonSerializer.Serialize(new { kind = nameof(TextTable), texts = marked }));
    }

    public ContentFiles Files => _Content.Files;

    /// <summary>
    /// The texts and tooltips on the screen that contain words or decimals from elsewhere. The names of ships and players are allowed.
    /// </summary>
    public static List<string> Strays(App app, params string[] allowed)
    {
        string[] names = [.. allowed, .. ShipRoster.ByRank.Select(ship => ship.Name)];
        return
        [
            .. from text in app.Stage.FindAll<Text>().Select(text => (text.Value, text.Object))
                   .Concat(app.Stage.FindAll<Tooltip>().Select(tooltip => (Value: tooltip.Sentence, tooltip.Object)))
               where !text.Object.Path.Contains(KeyCap, StringComparison.Ordinal)
               let words = names.Aggregate(WithoutMarked(text.Value), (rest, name) => rest.Replace(name, "", StringComparison.Ordinal))
               where Words().IsMatch(Tags().Replace(words, "")) || EnglishDecimals().IsMatch(text.Value)
               select $"\"{text.Value}\" at {text.Object.Path}",
        ];
    }

    public void Dispose() => _Content.Dispose();

    static string WithoutMarked(string text)
    {
        // A marked sentence may contain others.
        while (Marked().IsMatch(text))
            text = Marked().Replace(text, "");
        return text;
    }

    [GeneratedRegex("«[^«»]*»")]
    private static partial Regex Marked();

    [GeneratedRegex("<[^>]*>")]
    private static partial Regex Tags();

    /// <summary>Version numbers do not match, since they have two points.</summary>
    [GeneratedRegex(@"(?<![\d.])\d+\.\d+(?![\d.])")]
    private static partial Regex EnglishDecimals();

    [GeneratedRegex(@"\p{L}{3,}")]
    private static partial Regex Words();
}
