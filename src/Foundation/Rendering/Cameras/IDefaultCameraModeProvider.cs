namespace Zeph.Rendering.Cameras;

/// <summary>The camera mode for targets that ask for none.</summary>
public interface IDefaultCameraModeProvider
{
    CameraMode DefaultCameraMode { get; }

    void SetDefaultCameraMode(CameraMode mode);
}
