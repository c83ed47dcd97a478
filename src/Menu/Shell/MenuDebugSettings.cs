using Quill.UI.DebugTools;
using Vantor.Controls;
using Vantor.Interface;
using Zeph.Localization;

namespace Zeph.Shell;

/// <summary>The window of battle options. <see cref="MenuGameStartService"/> fills it and reads it.</summary>
public sealed class MenuDebugSettings : Widget, ISceneSetting
{
    /// <summary>Whole numbers, since they are read as such; -1 is any team.</summary>
    static readonly string[] _Teams = ["-1", "0", "1"];

    public required Toggle UseDebugToggle { get; init; }

    /// <summary>Holds everything that the first switch locks.</summary>
    public required CanvasGroup Options { get; init; }
    public required Dropdown SceneDropdown { get; init; }
    public required Dropdown TeamDropdown { get; init; }
    public required Toggle DebugBotsToggle { get; init; }
    public required Toggle BotsOnlyToggle { get; init; }
    public required DebugSlider SliderBotDifficulty { get; init; }
    public required DebugSlider SliderSkillLevel { get; init; }
    public required DebugSlider SliderMaxRivalPlayer { get; init; }

    /// <summary>It begins closed.</summary>
    public static MenuDebugSettings Build(IElement parent)
    {
        var root = parent.Box("BattleOptions").Stretch().Shown(false);
        root.Shade();
        var window = root.Window(Text("Title"), 800, Close);
        window.Footer.Button(Text("Done"), Close, ButtonKind.Primary);
        var useDebug = Line(window.Body, "Use").Toggle();
        window.Body.Divider();
        var options = window.Body.Column(12);
        return root.Add(new MenuDebugSettings
        {
            UseDebugToggle = useDebug,
            Options = options.Add(new CanvasGroup()),
            SceneDropdown = Line(options, "Map").Dropdown([""]).Sized(320, 48),
            TeamDropdown = Line(options, "Team").Dropdown(_Teams).Sized(320, 48),
            DebugBotsToggle = Line(options, "DebugBots").Toggle(),
            BotsOnlyToggle = Line(options, "BotsOnly").Toggle(),
            SliderBotDifficulty = Number(options, "BotDifficulty", max: 1),
            SliderSkillLevel = Number(options, "SkillLevel", max: 1),
            SliderMaxRivalPlayer = Number(options, "MaxRivals", max: 5, wholeNumbers: true),
        });

        void Close() => root.Shown(false);
    }

    protected override void OnFrame()
    {
        if (App.Input[Key.Escape].WasPressed && !Layer.UsedCancel)
            Object.Active = false;
    }

    static string Text(string name) => TextTable.Get("BattleOptions/" + name);

    static RectTransform Line(IElement column, string name) => column.Row(16).Sized(0, 48).With(row => row.Label(Text(name)).Grow());

    static DebugSlider Number(IElement column, string name, float max, bool wholeNumbers = false) =>
        DebugSlider.Build(Line(column, name), label: "", min: 0, max, wholeNumbers).Sized(420, 48);
}
