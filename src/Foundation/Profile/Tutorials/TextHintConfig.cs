using System.Text.RegularExpressions;
using Quill.Localization;
using Vantor.Controls;

namespace Zeph.Profile.Tutorials;

/// <summary>The lines of a hint, whose texts have the keys "Tutorial/TextHints/NAME/0", "/1" and so on.</summary>
public sealed record TextHintConfig(IReadOnlyList<TextHint> HintData)
{
    public const string Folder = "Tutorial/TextHints/";

    /// <summary>A hint always has a first line, so that one without texts is logged like any unknown key.</summary>
    public static TextHintConfig Named(string name)
    {
        var keys = Enumerable.Range(0, int.MaxValue).Select(line => $"{Folder}{name}/{line}");
        return new TextHintConfig([.. keys.TakeWhile((key, line) => line == 0 || LocalizationService.Current.Has(key)).Select(Line)]);
    }

    static TextHint Line(string key) => new(key);
}

/// <summary>
/// One line of a hint. While a gamepad is in use, it is replaced by the text whose key has "/Gamepad" appended, if there is one.
/// "[Forward]" is replaced by the key for that action, and other words in brackets are kept; both are shown in the signal colour.
/// </summary>
public sealed partial record TextHint(string HintLocalizationKey)
{
    public string Hint
    {
        get
        {
            var input = App.Current.Input;
            string forGamepad = HintLocalizationKey + "/Gamepad";
            bool takesGamepad = input.UsesGamepad && LocalizationService.Current.Has(forGamepad);
            string text = LocalizedString.GetValue(takesGamepad ? forGamepad : HintLocalizationKey);
            return Bracketed().Replace(text, match => Emphasised(input, match.Groups[1].Value));
        }
    }

    static string Emphasised(Input input, string words)
    {
        string label = input.FindAction(words)?.Label ?? words;
        return $"<b><color=signal>{App.Current.Interface.KeyNames.GetValueOrDefault(label, label)}</color></b>";
    }

    [GeneratedRegex(@"\[([^\]]+)\]")]
    private static partial Regex Bracketed();
}
