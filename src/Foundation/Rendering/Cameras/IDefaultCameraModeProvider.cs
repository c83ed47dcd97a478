namespace Zeph.Rendering.Cameras;

/// <summary>The camera mode for targets that do not ask for one.</summary>
public interface IDefaultCameraModeProvider
{
    CameraMode DefaultCameraMode { get; }

    void SetDefaultCameraMode(CameraMode mode);
}
