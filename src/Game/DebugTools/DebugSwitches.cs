using Vantor.Drawing;
using Vantor.Drawing.Rigs;
using Vantor.Interface;
using Zeph.CameraControl.Tools;

namespace Zeph.DebugTools;

/// <summary>Something of the running game that developers switch off and on.</summary>
interface IDebugSwitch
{
    string Name { get; }

    /// <summary>Null while there is nothing to switch.</summary>
    bool? IsOn { get; }

    void ChangeState();
}

sealed class AIChanger : IDebugSwitch
{
    /// <summary>Each context has its own service, whose bots are active at first.</summary>
    AIService? _Disabled;

    public string Name => "Bots think";
    public bool? IsOn => Service is { } service ? service != _Disabled : null;

    static AIService? Service => ContainerHolder.Container.Resolve<AIService>();

    public void ChangeState()
    {
        var service = Service;
        if (service == _Disabled)
        {
            _Disabled = null;
            service?.EnableAI();
        }
        else
        {
            _Disabled = service;
            service?.DisableAI();
        }
    }
}

/// <summary>The effects of the main camera: bloom, blur and vignette.</summary>
sealed class PostProcessEnabler : IDebugSwitch
{
    public string Name => "Lens effects";
    public bool? IsOn => Camera.Main?.PostProcessing;
    public void ChangeState() => Camera.Main?.PostProcessing = !Camera.Main.PostProcessing;
}

sealed class ShadowsEnabler : IDebugSwitch
{
    public string Name => "Shadows";
    public bool? IsOn => Camera.Main?.Shadows;
    public void ChangeState() => Camera.Main?.Shadows = !Camera.Main.Shadows;
}

/// <summary>Shows or hides several objects together, depending on the state of the first one.</summary>
sealed class SceneObjectsEnabler(string name, Func<List<SceneObject>> objects) : IDebugSwitch
{
    public static SceneObjectsEnabler Land { get; } = new("Islands", () =>
        [.. App.Current.Stage.Active.Roots.SelectMany(root => root.FindAll<IslandView>(Scope.Descendants, inactiveToo: true))
            .Select(island => island.Object)]);

    public string Name => name;
    public bool? IsOn => objects().FirstOrDefault()?.ActiveInHierarchy;

    public void ChangeState()
    {
        bool on = IsOn == false;
        objects().ForEach(each => each.Active = on);
    }
}

/// <summary>A camera that developers control while the overlay is closed, independent of the game's own camera.</summary>
sealed class FreeCamera : IDebugSwitch
{
    const float MetresPerSecond = 60;

    FlyCamera? _Camera;

    public string Name => "Free camera (W A S D, mouse)";
    public bool? IsOn => Camera.Main is null ? null : _Camera.IsAlive();

    public void ChangeState()
    {
        if (_Camera.IsAlive())
        {
            _Camera.Object.Destroy();
            return;
        }

        var view = Camera.Main!;
        var host = new SceneObject("Free camera");
        host.Transform.SetPose(view.Transform.Position, view.Transform.Rotation);
        host.Add(new RigCamera { Priority = int.MaxValue, FieldOfView = view.FieldOfView });
        _Camera = host.Add(new FlyCamera { Speed = MetresPerSecond });
    }
}

/// <summary>
/// The frame rate in the corner. A click on it starts recording the rate every second; the next click writes the record to the log.
/// </summary>
sealed class FrameRateLabel : IDebugSwitch
{
    const int Order = 39_001;

    Canvas? _Screen;

    public string Name => "Frame rate in the corner";
    public bool? IsOn => _Screen.IsAlive();

    public void ChangeState()
    {
        if (_Screen.IsAlive())
        {
            _Screen.Object.Destroy();
            return;
        }

        _Screen = Ui.Screen("Frame rate", Order);
        _Screen.Object.KeepAcrossScenes();
        var label = _Screen.Label("", TextStyle.SmallLabel with { Tabular = true }).Rimmed().At(Anchor.BottomRight, 8, 24);
        label.Add(new FPSCounter());
        label.Add(new FPSLogger());
    }
}
