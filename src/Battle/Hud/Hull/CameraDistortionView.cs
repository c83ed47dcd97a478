using Quill.Signals;
using Vantor.Drawing;
using VantorDI;
using Zeph.Physics;
using Zeph.Signals;

namespace Zeph.Hud.Hull;

/// <summary>Lets water run off the lens when the camera rises out of the sea. A cut from below to above leaves the lens dry.</summary>
public sealed class CameraDistortionView : Component
{
    const float RunOffSeconds = 1.4f;

    /// <summary>Metres above the waves up to which the lens still counts as under water.</summary>
    const float HeightOffset = 0.05f;

    [Dependency] readonly SignalBus _SignalBus = null!;

    bool _IsUnderWater, _SkipUpdate;

    public required PostVolume Water { get; init; }

    public static CameraDistortionView Build(SceneObject camera)
    {
        var film = new PostEffects { Wobble = 1, Blur = 0.35f, ColorFringe = 0.5f };
        return camera.Add(new CameraDistortionView { Water = camera.Add(new PostVolume { Effects = film, Weight = 0, Priority = 1 }) });
    }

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
        bool hasRisen = _IsUnderWater && !isUnderWater;
        Water.Weight = hasRisen ? 1 : Maths.MoveTowards(Water.Weight, 0, App.Clock.DeltaTime / RunOffSeconds);
        _IsUnderWater = isUnderWater;
    }

    protected override void OnDestroyed() => _SignalBus?.UnSubscribeFromAll(this);

    void BeginCut()
    {
        _SkipUpdate = true;
        _IsUnderWater = false;
        Water.Weight = 0;
    }
}
