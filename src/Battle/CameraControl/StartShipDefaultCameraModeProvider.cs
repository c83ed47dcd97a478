namespace Zeph.CameraControl;

/// <summary>Remembers the camera mode of the first-ship scene.</summary>
[NotBuilt]
public sealed class StartShipDefaultCameraModeProvider : IDefaultCameraModeProvider;
