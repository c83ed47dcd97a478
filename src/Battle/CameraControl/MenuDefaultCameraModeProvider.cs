namespace Zeph.CameraControl;

/// <summary>Remembers the menu's camera mode.</summary>
[NotBuilt]
public sealed class MenuDefaultCameraModeProvider : IDefaultCameraModeProvider;
