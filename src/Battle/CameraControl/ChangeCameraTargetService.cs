namespace Zeph.CameraControl;

/// <summary>Moves the camera's target tag between entities.</summary>
[NotBuilt]
public sealed class ChangeCameraTargetService;
