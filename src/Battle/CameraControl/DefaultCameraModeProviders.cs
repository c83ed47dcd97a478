using Zeph.Rendering.Cameras;

namespace Zeph.CameraControl;

/// <summary>In a battle the default is always the view from behind.</summary>
public sealed class GameDefaultCameraModeProvider : IDefaultCameraModeProvider
{
    public CameraMode DefaultCameraMode => CameraMode.Default;

    public void SetDefaultCameraMode(CameraMode mode) { }
}

/// <summary>In the port each screen sets its own default.</summary>
public sealed class MenuDefaultCameraModeProvider : IDefaultCameraModeProvider
{
    public CameraMode DefaultCameraMode { get; private set; } = CameraMode.HomeMenu;

    public void SetDefaultCameraMode(CameraMode mode) => DefaultCameraMode = mode;
}

/// <summary>The first-ship scene shows all ships, or the chosen one.</summary>
public sealed class StartShipDefaultCameraModeProvider : IDefaultCameraModeProvider
{
    public CameraMode DefaultCameraMode { get; private set; } = CameraMode.StartShipsGroup;

    public void SetDefaultCameraMode(CameraMode mode) => DefaultCameraMode = mode;
}
