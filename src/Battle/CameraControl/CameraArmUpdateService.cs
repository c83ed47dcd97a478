namespace Zeph.CameraControl;

/// <summary>Moves the active camera arms every frame.</summary>
[NotBuilt]
public sealed class CameraArmUpdateService;
