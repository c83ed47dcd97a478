namespace Zeph.CameraControl;

/// <summary>Measures how far the camera is under water.</summary>
[NotBuilt]
public sealed class CameraWaterImmersingService;
