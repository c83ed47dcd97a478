using System.Text.RegularExpressions;
using Quill.Localization;
using TamberLib;
using Zeph.Localization;
using Zeph.UI;

namespace Zeph.Tests.Languages;

/// <summary>
/// Compares the keys that the game uses with the English texts. A missing text would fail every test that opens its screen.
/// </summary>
[Trait("Checks", "keys")]
public sealed partial class TextKeyTests
{
    /// <summary>The types whose methods take keys.</summary>
    static readonly Type?[] _Speakers =
        [typeof(Wording), typeof(LocalizeText), typeof(LocalizedString), typeof(ILocalization), typeof(LocalizationService)];

    [Fact]
    public void Every_key_in_the_code_has_a_text()
    {
        using var app = new App();
        var texts = LocalizationService.Of(app);
        var keys = LiteralUse.GivenTo(method => _Speakers.Contains(method.DeclaringType) && method.Name != nameof(ILocalization.Has));

        Findings.AssertNone([.. keys.Where(key => Key().IsMatch(key.Text) && !texts.Has(key.Text))
            .Select(key => $"{key.User.Name} says '{key.Text}', which no file of content/Texts/en_US has")]);
    }

    /// <summary>Includes the titles, and the keys that are put together from parts.</summary>
    [Fact]
    public void Every_screen_of_the_port_finds_its_texts()
    {
        using var game = new BootedGame();
        var screens = game.Get<UIPanelService>();
        foreach (var state in screens.States)
        {
            screens.SwitchToState(state.GetType(), needSaveHistory: false, removeHistoryCycles: false);
            game.App.Step(2);
        }

        Findings.AssertNone([.. game.Log.Errors]);
    }

    [GeneratedRegex(@"^[A-Z]\w*(/\w+)+$")]
    private static partial Regex Key();
}
