using Quill.Services;
using Quill.Signals;
using Zeph.Core;
using Zeph.Rendering.Cameras;
using Zeph.Toolbox;

namespace Zeph.CameraControl;

/// <summary>
/// Tells the simulation every frame where the camera is and how it is zoomed, through the <see cref="CameraInfo"/> singleton. The view that
/// it tells does not shake: weapons and aircraft follow it.
/// </summary>
public sealed class CameraInfoService : ILoadableService, IUnloadableService
{
    [Dependency] readonly World _World = null!;
    [Dependency] readonly SignalBus _SignalBus = null!;
    [Dependency] readonly CameraSwitchService _CameraSwitchService = null!;
    [Dependency] readonly CameraUpdatePoint _CameraUpdatePoint = null!;
    [Dependency] readonly MainCamera _MainCamera = null!;

    Entity _CameraInfoEntity;

    public Vector3 Position => _MainCamera.Transform.Position;
    public Vector3 Forward => _MainCamera.Brain.SteadyOrientation.Forward();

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
        var view = _MainCamera.Brain.SteadyOrientation;
        info.Position = Position;
        info.Forward = view.Forward();
        info.Right = view.Right();
        info.Up = view.Up();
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
