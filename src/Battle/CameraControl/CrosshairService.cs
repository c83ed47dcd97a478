namespace Zeph.CameraControl;

/// <summary>Screen crosshair per weapon.</summary>
[NotBuilt]
public sealed class CrosshairService;
