namespace Zeph.CameraControl;

/// <summary>Camera shake on impacts.</summary>
[NotBuilt]
public sealed class ImpactFeedbackService;
