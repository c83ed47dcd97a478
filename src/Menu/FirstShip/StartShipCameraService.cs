/*
 * Ties the default camera mode to the two first-ship screens through callbacks on their entry.
 * StartShipSpawnService answers the signal that the list fires by aiming the camera at the whole
 * group.
 */
using Quill.Services;
using Quill.Signals;
using Zeph.Rendering.Cameras;

namespace Zeph.FirstShip;

/// <summary>Chooses the camera's view for each screen. It takes effect when the camera moves to the screen's target.</summary>
public sealed class StartShipCameraService : ILoadableService
{
    [Dependency] readonly UIPanelService _UIPanelService = null!;
    [Dependency] readonly IDefaultCameraModeProvider _CameraModeProvider = null!;
    [Dependency] readonly SignalBus _SignalBus = null!;

    public void Load()
    {
        _UIPanelService.AddCallbackToState<StartShipsListUIState>(UIPanelService.CallbackType.Enter, ShowAll);
        _UIPanelService.AddCallbackToState<ApplySelectedShipUIState>(UIPanelService.CallbackType.Enter, ShowOne);
    }

    void ShowAll()
    {
        _CameraModeProvider.SetDefaultCameraMode(CameraMode.StartShipsGroup);
        // Comes after the mode, because this signal leads to the camera move that uses it.
        _SignalBus.FireSignal(new SelectShipSignal(null));
    }

    /// <summary>
    /// The signal that names the ship comes from StartShipsListPanelService.Select.
    /// </summary>
    void ShowOne() => _CameraModeProvider.SetDefaultCameraMode(CameraMode.StartShipSelectedShip);
}
