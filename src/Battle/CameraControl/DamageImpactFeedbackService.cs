namespace Zeph.CameraControl;

/// <summary>Feedback on damage taken.</summary>
[NotBuilt]
public sealed class DamageImpactFeedbackService;
