/*
 * Measures the battle screen by asking the interface for its own layout faults, first at three
 * window sizes and then in each language. Findings are gathered as strings and asserted per stage,
 * so a whole stage is gone through before the test fails. A second test compares the types of
 * scene settings that a real ship's shown panels carry with those in the gallery's sample HUD.
 */
using Quill.Localization;
using TamberLib;
using Zeph.Hud;
using Zeph.UI;

namespace Zeph.Tests.Battle;

public sealed class BattleLayoutTests
{
    /// <summary>
    /// The first and third are both 16:9 at different scales, the second is wider in shape. The
    /// loop leaves the last one set, so the languages are checked at 1280x720.
    /// </summary>
    static readonly Vector2[] _Sizes = [new(1920, 1080), new(2560, 1080), new(1280, 720)];

    [Theory]
    [InlineData("tarrick")]
    [InlineData("khelmarrow")]
    [InlineData("empyrant")]
    public void Nothing_on_the_battle_s_screen_is_cut_off_or_overlaps_at_any_size_or_in_any_language(string ship)
    {
        using var battle = TestBattle.Range(new PlacedShip(ship, 0, -260), new PlacedShip("tarrick", 120, -260, Team: 1));
        battle.TellOfMaintenance();
        List<string> faults = [];
        foreach (var size in _Sizes)
        {
            battle.App.ScreenSize = size;
            battle.Wait(1);
            Check($"{size.X}x{size.Y}");
        }

        // Faults that exist already would be reported again in every language.
        Findings.AssertNone(faults);
        foreach (string locale in Enum.GetValues<Language>().Select(LocalizationService.GetLanguageName))
        {
            LocalizationService.Current.CurrentLocale = locale;
            // The notice is raised anew after each switch, so that it takes part in the check of
            // that language too.
            battle.TellOfMaintenance();
            battle.Wait(0.1);
            Check(locale);
        }

        Findings.AssertNone(faults);

        // Markers that follow a ship leave the window with her, and may pass behind the controls.
        void Check(string where) => faults.AddRange(battle.App.Interface.LayoutFaults()
            .Where(fault => !fault.Contains(nameof(MarkerPanel))).Select(fault => $"{where}: {fault}"));
    }

    [Fact]
    public void The_gallery_s_battle_screen_has_all_panels_of_a_ship_s()
    {
        using var battle = TestBattle.Range(new PlacedShip("tarrick", 0, -260), new PlacedShip("tarrick", 120, -260, Team: 1));
        // Panels are compared by the type of their settings, so two panels of one type need only
        // one sample. Inactive children count as well, on both sides.
        var shown = battle.Get<PanelSettings>().Panels.Where(panel => panel.IsShown).SelectMany(panel => SettingsIn(panel.Object)).ToList();
        var gallery = new SceneObject("Gallery");
        _ = new SampleHud(gallery);
        Findings.AssertNone([.. shown.Except(SettingsIn(gallery))
            .Select(panel => $"The gallery's scene \"hud\" does not show {panel.Name}: give {nameof(SampleHud)} a sample of it.")]);

        static IEnumerable<Type> SettingsIn(SceneObject screen) =>
            screen.FindAll<ISceneSetting>(Scope.Descendants, inactiveToo: true).Select(setting => setting.GetType());
    }
}
