using Quill.UI.Interpolators;
using Vantor.Interface;

namespace Zeph.DebugTools;

/// <summary>
/// The overlay's page of switches for developers. Except for the settings, none of them changes stored data. While connected to a server,
/// the page has no switches that would give one player an advantage.
/// </summary>
sealed class DebugToolsPage(App app)
{
    public const string Title = "Tools";

    const float MaxTimeScale = 4;

    readonly IDebugSwitch[] _Switches = [new PostProcessEnabler(), new ShadowsEnabler(), new FrameRateLabel()];
    readonly IDebugSwitch[] _OfflineSwitches = [new AIChanger(), SceneObjectsEnabler.Land, new FreeCamera()];
    readonly CPULagger _Lagger = new(app);

    public void Build(RectTransform page)
    {
        bool isOffline = ContainerHolder.Container.Resolve<OnlineSession>() is { Server: null };
        foreach (var each in isOffline ? [.. _Switches, .. _OfflineSwitches] : _Switches)
            AddSwitch(page, each);
        if (isOffline)
            AddSlider(page, "Time", app.Clock.TimeScale, MaxTimeScale, SetSpeed, speed => $"{speed:0.0}");
        AddSlider(page, "Lag, ms", _Lagger.Lag, CPULagger.MaxLag, lag => _Lagger.Lag = (int)lag, lag => $"{lag:0}");
        PhotonConnectionStatsView.Build(page);
        if (isOffline && ContainerHolder.Container.Resolve<ISettingsService>() is { } settings)
            SettingsDebugPanel.Build(Fold(page, "Settings"), settings);
    }

    /// <summary>A list that is closed at first, with a button above it that opens it.</summary>
    static RectTransform Fold(IElement page, string name)
    {
        var opener = page.Button(name, icon: "chevron_down", height: 46);
        opener.Navigable = false;
        var room = page.Box(name);
        room.Add(new Mask());
        room.Add(new LayoutElement());
        var list = room.Column(8).Along(Anchor.Top, 0);
        var height = new UILayoutElementInterpolator { StartState = new(), FinishState = new(ReferencedTransform: list) };
        var driver = room.DrivenBy(new UICurveInterpolatorDriver { TransitionTime = Motion.PanelIn }, height);
        opener.Clicked += room.Add(new DebugPanelView { Driver = driver }).InvertState;
        return list;
    }

    static void SetSpeed(float speed) => TimeSwitcher.SetTimescale(TimeSwitcher.TimeType.System, speed);

    static void AddSwitch(IElement page, IDebugSwitch each)
    {
        var row = page.Row(12);
        row.Label(each.Name, TextStyle.Small).Grow();
        var toggle = row.Toggle(each.IsOn == true, _ => each.ChangeState());
        toggle.Navigable = false;
        toggle.Interactable = each.IsOn is not null;
    }

    static void AddSlider(IElement page, string name, float value, float most, Action<float> changed, Func<float, string> format)
    {
        var row = page.Row(12);
        row.Label(name, TextStyle.Small).Sized(120, 30);
        row.Slider(value, changed, max: most, format: format).Grow().Navigable = false;
    }
}
