/*
 * Shows the battle options in a window and writes them to the settings whenever they change. Build
 * creates the controls, and InitializeWindow fills them from the stored value and takes a baseline
 * in _Saved. From then on OnFrame compares the controls with that baseline through Chosen, so no
 * control needs a change handler of its own. Closing the window runs the same comparison once
 * more.
 */
using Quill.Localization;
using Quill.Settings;
using Quill.UI.DebugTools;
using Quill.UI.Windows;
using Zeph.Contexts;
using Zeph.Settings;
using Zeph.UI.Windows;

namespace Zeph.Shell;

/// <summary>The window of battle options. It only edits their setting, which <see cref="Port.MenuGameStartService"/> reads.</summary>
[Window("BattleOptionsWindow")]
public sealed class MenuDebugSettings : ZephWindowBase<bool, object?>
{
    [Dependency] readonly ISettingsService _SettingsService = null!;

    /// <summary>Holds everything that the first switch locks.</summary>
    CanvasGroup _Options = null!;
    /// <summary>
    /// The last state known to be stored. As a record struct it compares by value, field by field.
    /// </summary>
    DebugParametersSaveData _Saved;

    public Toggle UseDebugToggle { get; private set; } = null!;
    public Dropdown SceneDropdown { get; private set; } = null!;
    public ToggleGroup Teams { get; private set; } = null!;
    public Toggle DebugBotsToggle { get; private set; } = null!;
    public Toggle BotsOnlyToggle { get; private set; } = null!;
    public DebugSlider SliderBotDifficulty { get; private set; } = null!;
    public DebugSlider SliderSkillLevel { get; private set; } = null!;
    public DebugSlider SliderMaxRivalPlayer { get; private set; } = null!;

    /// <summary>
    /// Reads the controls afresh at each call. The map is kept by name and not by index, so a
    /// stored choice survives a reordering of GameMaps. The dropdown must list the maps in the
    /// order of GameMaps for the index to fit.
    /// </summary>
    DebugParametersSaveData Chosen => new(
        UseDebugToggle.IsOn,
        SliderBotDifficulty.Toggle, SliderBotDifficulty.Value,
        SliderMaxRivalPlayer.Toggle, SliderMaxRivalPlayer.Value,
        SliderSkillLevel.Toggle, SliderSkillLevel.Value,
        GameStartService.GameMaps[SceneDropdown.Value], Teams.Chosen, DebugBotsToggle.IsOn, BotsOnlyToggle.IsOn);

    protected override void Build()
    {
        var window = this.Window("", 800, CloseWindow);
        window.Title.Says("BattleOptions/Title");
        window.Footer.Button("", CloseWindow, ButtonKind.Primary).Says("Global/Done");
        UseDebugToggle = Line(window.Body, "Use").Toggle();
        window.Body.Divider();
        var options = window.Body.Column(12);
        _Options = options.Add(new CanvasGroup());
        // The single entry only fills the dropdown until InitializeWindow puts the translated map
        // names in.
        SceneDropdown = Line(options, "Map").Dropdown([""]).Sized(320, 48);
        Teams = Line(options, "Team").SegmentsOf(["BattleOptions/AnyTeam", "BattleOptions/FirstTeam", "BattleOptions/SecondTeam"])
            .Sized(320, 46);
        DebugBotsToggle = Line(options, "DebugBots").Toggle();
        BotsOnlyToggle = Line(options, "BotsOnly").Toggle();
        SliderBotDifficulty = Number(options, "BotDifficulty", max: 1);
        SliderSkillLevel = Number(options, "SkillLevel", max: 1);
        SliderMaxRivalPlayer = Number(options, "MaxRivals", max: 5, wholeNumbers: true);
    }

    protected override void InitializeWindow(object? setupData)
    {
        var saved = _SettingsService.GetValue<DebugParametersSaveData>(SettingNames.BattleOptions).Value;
        var maps = GameStartService.GameMaps.ToList();
        SceneDropdown.Options = [.. maps.Select(map => LocalizedString.GetValue("MapName/" + map))];
        // IndexOf gives -1 for a map that is missing or was never stored, and Max turns that into
        // 0, the first map.
        SceneDropdown.Value = Math.Max(0, maps.IndexOf(saved.PreferredScene ?? ""));
        // With three segments the range is 0 to 2, so a stored 7 selects 2 and a stored -1 selects
        // 0.
        Teams.Chosen = Maths.Clamp(saved.Team, 0, Teams.Toggles.Count - 1);
        UseDebugToggle.IsOn = saved.DebugMode;
        DebugBotsToggle.IsOn = saved.DebugBots;
        BotsOnlyToggle.IsOn = saved.BotsOnly;
        Show(SliderBotDifficulty, saved.BotDifficultyEnable, saved.BotDifficultyValue);
        Show(SliderMaxRivalPlayer, saved.MaxRivalPlayerEnable, saved.MaxRivalPlayerValue);
        Show(SliderSkillLevel, saved.SkillLevelEnable, saved.SkillLevelValue);
        // The baseline is read back from the controls and not copied from the stored value. A map
        // or team corrected above therefore does not count as a change, and merely opening the
        // window writes nothing.
        _Saved = Chosen;
    }

    protected override void OnFrame()
    {
        // UseDebugToggle sits outside this group, so it stays usable while the rest is locked.
        _Options.Interactable = UseDebugToggle.IsOn;
        SaveChanges();
    }

    /// <summary>
    /// Catches a change made after the last frame's check.
    /// </summary>
    protected override void OnWindowClose() => SaveChanges();

    static RectTransform Line(IElement column, string name) =>
        column.Row(16).Sized(0, 48).With(row => row.Label("").Says("BattleOptions/" + name).Grow());

    static DebugSlider Number(IElement column, string name, float max, bool wholeNumbers = false) =>
        new DebugSlider(Line(column, name), label: "", min: 0, max, wholeNumbers).Sized(420, 48);

    static void Show(DebugSlider slider, bool isOn, float value)
    {
        slider.Toggle = isOn;
        slider.Value = value;
    }

    void SaveChanges()
    {
        // The Id test comes first, so while Id is empty the controls are not even read.
        if (Id.Length == 0 || Chosen == _Saved)
            return;
        // Moving the baseline along with the write gives one write per change, and not one per
        // frame.
        _Saved = Chosen;
        _SettingsService.SetValue(SettingNames.BattleOptions, _Saved);
    }
}
