using Quill.Signals;
using Quill.UI.Interpolators;
using Vantor.Drawing;
using Zeph.Physics;

namespace Zeph.Hud.Hull;

/// <summary>Lets water run off the lens when the camera rises out of the sea. A cut from below to above leaves the lens dry.</summary>
public sealed class CameraDistortionView : Component
{
    const float RunOffSeconds = 1.4f;

    /// <summary>Metres above the waves up to which the lens still counts as under water.</summary>
    const float HeightOffset = 0.05f;

    [Dependency] readonly SignalBus _SignalBus = null!;

    readonly UIInterpolatorDriver _RunOff;
    bool _IsUnderWater, _SkipUpdate;

    public CameraDistortionView(SceneObject camera)
    {
        var film = new PostEffects { Wobble = 1, Blur = 0.35f, ColorFringe = 0.5f };
        Water = camera.Add(new PostVolume { Effects = film, Weight = 0, Priority = 1 });
        var runOff = new UICurveInterpolatorDriver { TransitionTime = RunOffSeconds, UnscaledDeltaTime = false };
        _RunOff = camera.DrivenBy(runOff, new UIVolumeInterpolator());
        camera.Add(this);
    }

    public PostVolume Water { get; }

    protected override void OnFirstFrame()
    {
        ContainerHolder.Container.Inject(this);
        _SignalBus.Subscribe<CameraCutStartSignal>(_ => BeginCut(), this);
        _SignalBus.Subscribe<CameraCutFinishSignal>(_ => _SkipUpdate = false, this);
    }

    protected override void OnLateFrame()
    {
        if (_SkipUpdate)
            return;
        bool isUnderWater = Transform.Position.Y < OceanSampling.GetOceanSample(Transform.Position).Position.Y + HeightOffset;
        if (_IsUnderWater && !isUnderWater)
        {
            SetWetness(1);
            _RunOff.SetTargetFraction(0);
        }

        _IsUnderWater = isUnderWater;
    }

    protected override void OnDestroyed() => _SignalBus?.UnSubscribeFromAll(this);

    void BeginCut()
    {
        _SkipUpdate = true;
        _IsUnderWater = false;
        SetWetness(0);
    }

    void SetWetness(float share)
    {
        _RunOff.SetTargetFraction(share);
        _RunOff.SnapToTarget();
    }
}
