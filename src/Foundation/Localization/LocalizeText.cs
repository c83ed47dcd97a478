using Quill.Localization;
using Vantor.Interface;
using Zeph.UI.Texts;

namespace Zeph.Localization;

public enum CapsMode { None, Upper, Lower }

/// <summary>Keeps one text of the interface in the player's language. <see cref="Wording"/> adds it to labels and buttons.</summary>
public sealed class LocalizeText(Action<string> write) : Component
{
    readonly LocalizationService _Localization = LocalizationService.Of(App.Current);
    object?[] _Arguments = [];

    /// <summary>While the key is empty, the text stays as it is.</summary>
    public string Key { get; private set; } = "";
    public CapsMode ForceCase { get; init; }

    /// <summary>The number of spaces before the text.</summary>
    public int InjectSpaces { get; init; }

    /// <summary>For a text of several lines, each on a separate plate; unused plates are hidden.</summary>
    [UnusedByGame]
    public static LocalizeText OnPlates(IReadOnlyList<TextPlate> plates) => new(text =>
    {
        string[] lines = text.Split('\n');
        if (lines.Length > plates.Count)
            throw new InvalidOperationException("Not enough text plates for: " + text);
        foreach (var (index, plate) in plates.Index())
            plate.Shown(index < lines.Length).Setup(lines.ElementAtOrDefault(index) ?? "");
    });

    public LocalizeText UpdateText(string key, params object?[] arguments)
    {
        Key = key;
        _Arguments = arguments;
        RefreshText();
        return this;
    }

    public void RefreshText()
    {
        if (Key.Length == 0)
            return;
        string text = _Arguments.Length == 0 ? _Localization.Get(Key) : _Localization.Format(Key, _Arguments);
        write(new string(' ', Math.Max(InjectSpaces, 0)) + ForceCase switch
        {
            CapsMode.Upper => text.ToUpper(_Localization.Culture),
            CapsMode.Lower => text.ToLower(_Localization.Culture),
            _ => text,
        });
    }

    /// <summary>The language may have changed while the label was hidden.</summary>
    protected override void OnEnabled()
    {
        _Localization.OnChangeLocale += RefreshText;
        RefreshText();
    }

    protected override void OnDisabled() => _Localization.OnChangeLocale -= RefreshText;
}

/// <summary>
/// Use this for all text on the screen, so that it follows a change of language at once: <c>row.Label("").Says("Port/Rank", rank)</c>. Call
/// it again to change the text.
/// </summary>
public static class Wording
{
    const char RightToLeftMark = '\u200F';

    public static Text Says(this Text label, string key, params object?[] arguments)
    {
        var words = label.Object.Get<LocalizeText>() ?? label.Add(new LocalizeText(text => label.Value = text));
        words.UpdateText(key, arguments);
        return label;
    }

    public static Button Says(this Button button, string key, params object?[] arguments) =>
        button.Named(button.Caption!.Says(key, arguments).Value);

    /// <summary>An arrow to a new value, which comes after the old one in the reading direction of the language.</summary>
    public static string AsNewValue(this string value) => App.Current.Interface.ReadsFromRight
        ? $"{RightToLeftMark}<icon=arrow_left> {value}"
        : $"<icon=arrow_right> {value}";

    /// <summary>An arrow to a new value that is marked as better or worse, since not everyone can tell green from red.</summary>
    public static string AsNewValue(this string value, bool isBetter) =>
        $"{value.AsNewValue()}\u00A0<icon={(isBetter ? "check" : "close")}>";

    /// <summary>Adds a tooltip.</summary>
    public static T WithHint<T>(this T element, string key, params object?[] arguments) where T : IElement
    {
        var tooltip = element.Add(new Tooltip());
        element.Add(new LocalizeText(text => tooltip.Sentence = text)).UpdateText(key, arguments);
        return element;
    }

    /// <summary>A choice among a few words, side by side.</summary>
    public static ToggleGroup SegmentsOf(this IElement parent, IReadOnlyList<string> keys, Action<int>? changed = null)
    {
        var group = parent.Segments(keys, changed: changed);
        foreach (var (label, key) in group.Object.FindAll<Text>(Scope.Descendants, inactiveToo: true).Zip(keys))
            label.Says(key);
        return group;
    }
}
