using Quill.UI.Tabs;
using TamberLib.Progress.Players;
using Vantor.Interface;
using Zeph.Localization;

namespace Zeph.Settings.Views;

/// <summary>
/// The settings' tabs and their controls, the same in port and in battle. <see cref="SettingsControllers"/> makes them work.
/// </summary>
public sealed class SettingsPanelSettings : Widget
{
    public const float ControlWidth = 400;

    const float RowHeight = 72;

    readonly RectTransform _Pages;

    public SettingsPanelSettings(IElement parent)
    {
        parent.Column(12).Named("Settings").Add(this);
        Tabs = this.TabStrip("Settings/", "Game", "Sound", "Display", "Account");
        _Pages = this.Box("pages");

        GamePage = Page("Game");
        MouseSpeedView = new SliderView(
            Line(GamePage, "mouse", "MouseSpeed"), SettingsServiceExample.MinMouseSpeed, SettingsServiceExample.MaxMouseSpeed)
            .Sized(ControlWidth, 48);
        UnitMeasurementMilliView = Choice<BoolRadioGroupView, bool>(GamePage, "range", "Distances", [false, true]);
        LanguageGroupView = Line(GamePage, "language", "Language").Dropdown([]).Sized(ControlWidth, 46).Add(new StringRadioGroupView());
        CameraShakeView = Switch(GamePage, "camera", "CameraShake");
        HapticView = Switch(GamePage, "vibration", "Haptic");

        var sound = Page("Sound");
        SoundLevelView = Switch(sound, "sound", "Effects");
        MusicLevelView = Switch(sound, "music", "Music");
        VoiceLevelView = Switch(sound, "voice", "Voice");

        var display = Page("Display");
        GraphicLevelGroupView = Levels(display, "display", "Picture");
        RenderScaleLevelGroupView = Levels(display, "expand", "Sharpness");
        FPSLevelGroupView = Levels(display, "timer", "FrameRate");
        var note = display.Row(20, new Insets(20, 16));
        note.Icon("info", 28, Palette.Info);
        note.Label("", TextStyle.Body, Palette.TextMid).Says("Settings/AppliedOnLeaving");

        AccountPage = Page("Account");
        AccountNameView = new AccountNameView(Line(AccountPage, "edit", "Nickname"), NicknameModule.MaxNameLength).Sized(ControlWidth, 0);

        // The highlight of a row reaches a little beyond the line under the tabs.
        RectTransform Page(string id) => Tabs.Page(id, _Pages.Column().Stretch(new Insets(-12, 0)).Named(id + " page"));
    }

    public TabGroup Tabs { get; }

    /// <summary>The port adds rows of its own to these two.</summary>
    public RectTransform GamePage { get; }
    public RectTransform AccountPage { get; }

    public IntRadioGroupView GraphicLevelGroupView { get; }
    public IntRadioGroupView RenderScaleLevelGroupView { get; }
    public IntRadioGroupView FPSLevelGroupView { get; }
    public SwitcherView SoundLevelView { get; }
    public SwitcherView MusicLevelView { get; }
    public SwitcherView VoiceLevelView { get; }
    public SwitcherView CameraShakeView { get; }

    /// <summary>The switch for vibration, visible while a gamepad that can vibrate is connected.</summary>
    public SwitcherView HapticView { get; }
    public SliderView MouseSpeedView { get; }
    public BoolRadioGroupView UnitMeasurementMilliView { get; }
    public StringRadioGroupView LanguageGroupView { get; }
    public AccountNameView AccountNameView { get; }

    /// <summary>A row with an icon, a name and a line that explains it; the control is added at its end.</summary>
    public static Button Line(IElement page, string icon, string name)
    {
        var plate = page.Plate(Color.Clear, Metrics.IconButtonCorner).Sized(0, RowHeight).AsRow(20, new Insets(20, 0)).Named(name);
        plate.Icon(icon, 28, Palette.TextMid);
        var words = plate.Column(2).Grow();
        words.Label("", TextStyle.Row).Shortened().Says($"Settings/{name}/Name");
        words.Label("", TextStyle.Body, Palette.TextMid).Shortened().Says($"Settings/{name}/Hint");
        return plate.Add(new Button { Navigable = false, Look = state => plate.Color = Palette.Line.WithAlpha(0.08f * state.Hover) });
    }

    /// <summary>A click anywhere on the row toggles the switch.</summary>
    public static SwitcherView Switch(IElement page, string icon, string name)
    {
        var row = Line(page, icon, name);
        var view = new SwitcherView(row);
        row.Clicked += view.Toggle.OnSubmit;
        return view;
    }

    /// <summary>All pages are as high as the longest, so that nothing jumps when the tab changes.</summary>
    protected override void OnFrame()
    {
        HapticView.Object.Parent!.Active = App.Device.Haptics.CanPulse;
        _Pages.Sized(0, RowHeight * _Pages.Object.Children.Max(page => page.Children.Count(row => row.Active)));
    }

    static TView Choice<TView, T>(IElement page, string icon, string name, T[] values) where TView : SegmentsView<T>, new()
    {
        string[] keys = [.. values.Select((_, position) => $"Settings/{name}/{position}")];
        var view = Line(page, icon, name).SegmentsOf(keys).Sized(ControlWidth, 46).Add(new TView());
        view.SetAvailableVariants(values);
        return view;
    }

    static IntRadioGroupView Levels(IElement page, string icon, string name) =>
        Choice<IntRadioGroupView, int>(page, icon, name, [.. Enumerable.Range(0, SettingsServiceExample.MaxLevel + 1)]);
}
