using Quill.Services;
using Quill.Toolbox;
using Quill.UI.Windows;
using Zeph.Devices;

namespace Zeph.CameraControl;

/// <summary>Lets a gamepad look round the ship in port: the right stick turns the camera, the triggers zoom.</summary>
public sealed class PortStickService : ILoadableService, IUnloadableService
{
    const float NotchesPerSecond = 5;

    [Dependency] readonly VantorEventProvider _VantorEventProvider = null!;
    [Dependency] readonly IWindowsService _UIWindowsService = null!;
    [Dependency] readonly OnScreenDragInput _ScreenDragInput = null!;
    [Dependency] readonly OnZoomInput _ZoomInput = null!;
    [Dependency] readonly InputService _InputService = null!;

    readonly DeskSettings _Desk = CameraConfig.Shipped.Desk;

    public void Load() => _VantorEventProvider.OnUpdate += Update;

    public void Unload() => _VantorEventProvider.OnUpdate -= Update;

    void Update()
    {
        if (_UIWindowsService.AnyWindow)
            return;

        var controls = _InputService.Interface;
        _ScreenDragInput.AddDrag(_Desk.DragOf(controls.Look.Vector));
        if (controls.Closer.IsDown != controls.Farther.IsDown)
            _ZoomInput.AddNotches((controls.Closer.IsDown ? 1 : -1) * NotchesPerSecond * Clock.Current.RealDeltaTime);
    }
}
