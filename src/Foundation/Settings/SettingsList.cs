using Quill.Settings;
using Vantor.Interface;
using VantorDI;
using Zeph.Localization;
using Zeph.UI;

namespace Zeph.Settings;

/// <summary>The settings that matter at sea, as rows for any window. A change takes effect at once, so that it can be judged.</summary>
public sealed class SettingsList : ScreenWidget
{
    const float RowHeight = 52, ControlWidth = 420;

    [Dependency] readonly ISettingsService _Settings = null!;

    /// <summary>Each brings one control to its setting's present value.</summary>
    readonly List<Action> _Refreshes = [];

    public static SettingsList Build(IElement parent)
    {
        var list = parent.Column(4).Named("Settings").Add(new SettingsList());
        list.AddLevel("display", "Picture", SettingNames.GraphicsLevel);
        list.AddLevel("expand", "Sharpness", SettingNames.RenderScaleLevel);
        list.AddLevel("timer", "FrameRate", SettingNames.FPSLevel);
        list.Divider();
        list.AddSwitch("sound", "Sound", SettingNames.SoundEnabled);
        list.AddSwitch("music", "Music", SettingNames.MusicEnabled);
        list.AddSwitch("voice", "Voice", SettingNames.VoiceEnabled);
        list.Divider();
        list.AddSwitch("camera", "CameraShake", SettingNames.CameraShakeEnabled);
        list.AddMouseSpeed();
        list.AddDistances();
        return list;
    }

    protected override void OnFirstFrame() => Connect(ContainerHolder.Container);

    protected override void OnConnected() => _Refreshes.ForEach(refresh => refresh());

    RectTransform AddRow(string icon, string name)
    {
        var row = this.Row(16).Sized(0, RowHeight).Named(name);
        row.Icon(icon, 24, Palette.TextMid);
        row.Label("", TextStyle.Row).Says("Settings/" + name).Grow();
        return row;
    }

    void Bind<T>(string setting, Action<T> show) => _Refreshes.Add(() => Follow(setting, show));

    void Change<T>(string setting, T value) => _Settings.SetValue(setting, value).ApplySettings();

    void AddLevel(string icon, string name, string setting)
    {
        string[] keys = [.. Enumerable.Range(0, SettingsServiceExample.HighestLevel + 1).Select(level => $"Settings/{name}/{level}")];
        var levels = AddRow(icon, name).SegmentsOf(keys, level => Change(setting, level)).Sized(ControlWidth, 46);
        Bind<int>(setting, levels.ChooseWithoutEvent);
    }

    void AddSwitch(string icon, string name, string setting)
    {
        var toggle = AddRow(icon, name).Toggle(changed: on => Change(setting, on));
        Bind<bool>(setting, toggle.SetWithoutEvent);
    }

    void AddMouseSpeed()
    {
        // In tenths, so that a drag does not write the file in every frame.
        var slider = AddRow("mouse", "MouseSpeed").Slider(
            1, speed => Change(SettingNames.MouseSpeed, MathF.Round(speed, 1)),
            SettingsServiceExample.SlowestMouse, SettingsServiceExample.FastestMouse, speed => $"{speed:0.0}");
        Bind<float>(SettingNames.MouseSpeed, slider.Sized(ControlWidth, 48).SetWithoutEvent);
    }

    void AddDistances()
    {
        string[] keys = ["Settings/Distances/0", "Settings/Distances/1"];
        var units = AddRow("range", "Distances").SegmentsOf(keys, unit => Change(SettingNames.UnitMeasurementMilli, unit == 1));
        Bind<bool>(SettingNames.UnitMeasurementMilli, miles => units.Sized(ControlWidth, 46).ChooseWithoutEvent(miles ? 1 : 0));
    }
}
