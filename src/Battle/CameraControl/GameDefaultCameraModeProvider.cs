namespace Zeph.CameraControl;

/// <summary>Default camera mode.</summary>
[NotBuilt]
public sealed class GameDefaultCameraModeProvider : IDefaultCameraModeProvider;
