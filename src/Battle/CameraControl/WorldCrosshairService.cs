namespace Zeph.CameraControl;

/// <summary>World crosshair.</summary>
[NotBuilt]
public sealed class WorldCrosshairService;
