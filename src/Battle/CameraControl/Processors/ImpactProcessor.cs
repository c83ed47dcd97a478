namespace Zeph.CameraControl;

/// <summary>Shakes the camera at the intensity of the <see cref="ImpactFeedbackService"/>; a longer arm shakes more.</summary>
public sealed class ImpactProcessor : BaseArmProcessor
{
    const float DistanceCoef = 0.15f;

    [Dependency] readonly ImpactFeedbackService? _FeedbackService;

    float? _NormalizedDistance;

    public override void Refresh() => _NormalizedDistance = null;

    public override void BeforeArmUpdate()
    {
        if (_FeedbackService is not { } feedback)
            return;
        float intensity = feedback.CameraShakeEnabled ? feedback.CurrentIntensity : 0;
        OwnerCameraArm.Camera.NoiseGain = Config.Impact.MaxAmplitude * intensity * _NormalizedDistance.GetValueOrDefault();
    }

    public override void AfterArmUpdate() =>
        _NormalizedDistance ??= float.Lerp(ArmLength() / Config.Impact.DefaultDistance, 1, DistanceCoef);

    // The view from above may be half a map away from its unit.
    float ArmLength() => Config.Impact.FixedDistance
        ?? (OwnerCameraArm is GameTopDownCameraArm
            ? Config.Impact.DefaultDistance
            : Vector3.Distance(Transform.Position, Target.GetTargetPosition(OwnerCameraArm.CameraForward)));
}
