namespace Zeph.CameraControl;

/// <summary>The camera mode for targets that ask for none.</summary>
[NotBuilt]
public interface IDefaultCameraModeProvider;
