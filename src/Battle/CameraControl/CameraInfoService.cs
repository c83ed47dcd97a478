namespace Zeph.CameraControl;

/// <summary>Tells the entity world where the camera is.</summary>
[NotBuilt]
public sealed class CameraInfoService;
