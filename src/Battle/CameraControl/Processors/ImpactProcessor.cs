namespace Zeph.CameraControl;

/// <summary>
/// Shakes the camera at the intensity of the <see cref="ImpactFeedbackService"/>. A longer arm shakes more, but not one that the player has
/// lengthened, and binoculars do not magnify the shake.
/// </summary>
public sealed class ImpactProcessor : BaseArmProcessor
{
    const float DistanceCoef = 0.15f;

    [Dependency] readonly ImpactFeedbackService? _FeedbackService;

    public override void BeforeArmUpdate()
    {
        if (_FeedbackService is not { } feedback)
            return;
        float intensity = feedback.CameraShakeEnabled ? feedback.CurrentIntensity : 0;
        float length = float.Lerp(ArmLength() / Config.Impact.DefaultDistance, 1, DistanceCoef);
        float openness = OwnerCameraArm.Camera.FieldOfView / OwnerCameraArm.BaseFov;
        OwnerCameraArm.Camera.NoiseGain = Config.Impact.MaxAmplitude * intensity * length * openness;
    }

    /// <summary>
    /// The length for which the shake is scaled. It does not grow with the view from above, which may be half a map away from its unit.
    /// </summary>
    float ArmLength() => Config.Impact.FixedDistance
        ?? (OwnerCameraArm is GameTopDownCameraArm ? Config.Impact.DefaultDistance : OwnerCameraArm.UsualLength);
}
