using Quill.Services;
using Quill.Signals;
using Quill.UI.Markers;
using Zeph.Rendering.Cameras;
using Zeph.Toolbox;

namespace Zeph.CameraControl;

/// <summary>
/// Updates the cameras once a frame, after everything has moved: the arms in use, then the main camera, then the markers that depend on its
/// view.
/// </summary>
public sealed class CameraArmUpdateService : ILoadableService, IUnloadableService
{
    [Dependency] readonly SignalBus _SignalBus = null!;
    [Dependency] readonly MarkerService? _MarkerService;
    [Dependency] readonly CameraUpdatePoint _CameraUpdatePoint = null!;
    [Dependency] readonly MainCamera _MainCamera = null!;

    readonly List<ICameraArm> _UpdateableArms = [];

    public void Load()
    {
        _MainCamera.Brain.StepsByHand = true;
        _CameraUpdatePoint.OnUpdate += Update;
        _SignalBus.Subscribe<AddArmToUpdateSignal>(OnAddArm, this);
        _SignalBus.Subscribe<RemoveArmFromUpdateSignal>(signal => _UpdateableArms.Remove(signal.Arm), this);
        _SignalBus.Subscribe<CameraTargetCleanSignal>(OnTargetClean, this);
        _SignalBus.Subscribe<WorldDisposeSignal>(_ => Unload(), this);
    }

    public void Unload()
    {
        // The scene may outlive its world for the length of a transition, which needs the brain to move the camera.
        _MainCamera.Brain.StepsByHand = false;
        _CameraUpdatePoint.OnUpdate -= Update;
        _SignalBus.UnSubscribeFromAll(this);
    }

    void Update()
    {
        // By index, since a signal from an arm may add another arm.
        for (int i = 0; i < _UpdateableArms.Count; i++)
            _UpdateableArms[i].UpdateArm();
        _MainCamera.Brain.Step();
        _MarkerService?.Update();
    }

    void OnAddArm(AddArmToUpdateSignal signal)
    {
        if (!_UpdateableArms.Contains(signal.Arm))
            _UpdateableArms.Add(signal.Arm);
    }

    void OnTargetClean(CameraTargetCleanSignal signal)
    {
        foreach (var arm in _UpdateableArms)
        {
            if (arm.IsTarget(signal.Target))
                arm.SetTarget(null);
        }
    }
}
