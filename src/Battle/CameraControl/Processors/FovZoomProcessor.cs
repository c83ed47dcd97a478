using Quill.Signals;
using Vantor.Drawing;
using Zeph.Core;

namespace Zeph.CameraControl;

/// <summary>The binoculars: while the zoom is on, they narrow the field of view, the more the further away the camera looks.</summary>
public sealed class FovZoomProcessor : BaseArmProcessor, IDependent
{
    [Dependency] readonly SignalBus _SignalBus = null!;

    float? _CurrentFov;

    public bool Zoom { get; private set; }
    public float Fov => _CurrentFov ?? CameraArm.NominalFov;
    public Vector2 ZoomFOVRange => Config.FovZoom.Fov;

    public void OnInjected()
    {
        OwnerCameraArm.Camera.Volume = new PostEffects { Vignette = Config.FovZoom.Vignette };
        _SignalBus.Subscribe<ZoomChangedSignal>(signal => Zoom = signal.ZoomEnabled, this);
        _SignalBus.Subscribe<DeadSignal>(signal => Zoom &= OwnerCameraArm.ArmTarget?.GameId != signal.GameId, this);
    }

    public override void Dispose() => _SignalBus?.UnSubscribeFromAll(this);

    public override void AfterArmUpdate()
    {
        float wanted = Zoom ? ZoomedFov() : OwnerCameraArm.BaseFov;
        _CurrentFov = Maths.Lerp(_CurrentFov ?? OwnerCameraArm.BaseFov, wanted, App.Clock.DeltaTime * Config.FovZoom.Damping);
        OwnerCameraArm.Camera.VolumeWeight = Maths.Clamp01(1 - Fov / OwnerCameraArm.BaseFov);
    }

    public override float ProcessFov(float fov) => _CurrentFov ?? fov;

    float ZoomedFov()
    {
        float distance = Vector3.Distance(OwnerCameraArm.GetLookPosition(), Transform.Position);
        return Maths.Lerp(Target.FOV, CameraInfo.ZoomedFov(ZoomFOVRange, distance), Target.FovMult);
    }
}
