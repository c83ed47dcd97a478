namespace Zeph.CameraControl;

/// <summary>Turns long camera blends into cuts.</summary>
[NotBuilt]
public sealed class CamrigEventsService;
