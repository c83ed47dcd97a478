namespace Zeph.CameraControl;

/// <summary>
/// Lets the wheel or a pinch shorten and lengthen the arm, in steps that suit the size of the target. It does nothing while the view is
/// zoomed past the target, where it would only move the sight.
/// </summary>
public sealed class DistanceZoomProcessor : BaseArmProcessor
{
    [Dependency] readonly OnZoomInput? _ZoomInput;

    InputSmoother _Zoom;

    /// <summary>Metres beyond the usual distance; negative when zoomed in.</summary>
    float _BackedOff;

    DistanceZoomSettings Settings => Config.DistanceZoom;
    float SizeFactor => Settings.FactorByLength?.Evaluate(OwnerCameraArm.TargetLength) ?? 1;

    public override void Refresh() => _Zoom = default;

    public override void BeforeArmUpdate()
    {
        bool isZoomed = OwnerCameraArm.TryGetProcessor(out FovZoomProcessor? binoculars) && binoculars.Zoom;
        float input = OwnerCameraArm.IsCurrent && !isZoomed ? _ZoomInput?.TargetScaleDelta ?? 0 : 0;
        float closer = _Zoom.Next(input, OwnerCameraArm.Parts.Input.Damping) * Settings.Sens * SizeFactor;
        OwnerCameraArm.DistanceZoom =
            Maths.Clamp(OwnerCameraArm.DistanceZoom - closer, Settings.MinFactor * SizeFactor, Settings.MaxFactor * SizeFactor);
    }

    public override float ProcessWorldUpShift(float shift) => shift + _BackedOff * Settings.Rise;

    public override float ProcessCameraForwardShift(float shift)
    {
        float usual = shift * Settings.DistanceFactor;
        _BackedOff = (OwnerCameraArm.DistanceZoom - 1) * usual;
        return usual + _BackedOff;
    }
}
