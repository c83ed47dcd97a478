using VantorDI;

namespace Zeph.CameraControl;

/// <summary>Lets the wheel or a pinch shorten and lengthen the arm, in steps that suit the size of the target.</summary>
public sealed class DistanceZoomProcessor : BaseArmProcessor
{
    [Dependency] readonly OnZoomInput? _ZoomInput;

    InputSmoother _Zoom;
    float _ZoomShift;

    DistanceZoomSettings Settings => Config.DistanceZoom;
    float RestDistance => Target.Distance * Settings.DistanceFactor * (Settings.FactorByLength?.Evaluate(OwnerCameraArm.TargetLength) ?? 1);

    public override void Refresh() => (_Zoom, _ZoomShift) = (default, 0);

    public override void BeforeArmUpdate() =>
        _ZoomShift -= _Zoom.Next(_ZoomInput?.TargetScaleDelta ?? 0, OwnerCameraArm.Parts.Input.Damping) * Settings.Sens * RestDistance;

    public override float ProcessWorldUpShift(float shift) => shift + _ZoomShift * Settings.Rise;

    public override float ProcessCameraForwardShift(float shift)
    {
        float wanted = shift * Settings.DistanceFactor + _ZoomShift;
        float allowed = Maths.Clamp(wanted, Settings.MinFactor * RestDistance, Settings.MaxFactor * RestDistance);

        // What went past a bound is forgotten, so that turning back acts at once.
        _ZoomShift -= wanted - allowed;
        return allowed;
    }
}
