using Quill.Services;
using Quill.Signals;
using Vantor.Drawing.Rigs;
using Zeph.Core;
using Zeph.Rendering.Cameras;
using Zeph.Toolbox;

namespace Zeph.CameraControl;

/// <summary>
/// Tells the simulation every frame where the camera is and how it is zoomed, through the <see cref="CameraInfo"/> singleton. Weapons and
/// aircraft follow this view, so it does not shake, and during a blend it is already where that leads.
/// </summary>
public sealed class CameraInfoService : ILoadableService, IUnloadableService
{
    [Dependency] readonly World _World = null!;
    [Dependency] readonly SignalBus _SignalBus = null!;
    [Dependency] readonly CameraSwitchService _CameraSwitchService = null!;
    [Dependency] readonly CameraUpdatePoint _CameraUpdatePoint = null!;
    [Dependency] readonly MainCamera _MainCamera = null!;

    Entity _CameraInfoEntity;

    public Vector3 Position => View.RawPosition;
    public Vector3 Forward => View.RawOrientation.Forward();

    CameraState View => _MainCamera.Brain.Goal;

    public void Load()
    {
        _CameraInfoEntity = _World.Create(new CameraInfo());
        Update();
        _CameraUpdatePoint.OnUpdate += Update;
        _SignalBus.Subscribe<WorldDisposeSignal>(_ => Unload(), this);
    }

    public void Unload()
    {
        _CameraUpdatePoint.OnUpdate -= Update;
        _SignalBus.UnSubscribeFromAll(this);
    }

    void Update()
    {
        ref var info = ref _World.Get<CameraInfo>(_CameraInfoEntity);
        var view = View;
        info.Position = view.RawPosition;
        info.Forward = view.RawOrientation.Forward();
        info.Right = view.RawOrientation.Right();
        info.Up = view.RawOrientation.Up();
        if (_CameraSwitchService.CurrentActiveArm is { } arm && arm.TryGetProcessor(out FovZoomProcessor? zoom))
        {
            info.Zoom = zoom.Zoom;
            info.FOV = zoom.Fov;
            info.ZoomFOVRange = zoom.ZoomFOVRange;
        }
        else
            info.Zoom = false;
    }
}
