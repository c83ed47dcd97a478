/*
 * Decides which camera arm has the view. Signals for a new target, the end of the game or a change
 * of state lead to ChangeCameraMode, which settles the mode, picks an arm registered for it, lets
 * the previous arm leave and the next one enter. A leaving arm keeps moving for a short time so
 * that the blend away from it stays live, and a timer in _ArmsDelays then switches it off. Arms
 * must be registered before a mode is asked for, and Initialize must run before the first change.
 */
using Quill.Protocol.Snapshots;
using Quill.Services;
using Quill.Signals;
using Vantor.Drawing.Rigs;
using Zeph.Rendering.Cameras;

namespace Zeph.CameraControl;

/// <summary>Keeps the scene's arms by mode, and hands the view from one to the next when a target asks for it.</summary>
public sealed class CameraSwitchService : ILoadableService, IUnloadableService, IActiveCameraArm
{
    /// <summary>Real seconds for which an arm still moves after it has handed over; a blend must be over by then.</summary>
    const float LeaveSeconds = 0.6f;

    /// <summary>
    /// The entering arm must outrank the one that it replaces, as both stay active during the
    /// blend.
    /// </summary>
    const int ActivePriority = 2, LeavingPriority = 1;

    [Dependency] readonly SignalBus _SignalBus = null!;
    [Dependency] readonly Container _Container = null!;
    [Dependency] readonly IDefaultCameraModeProvider _DefaultCameraModeProvider = null!;

    readonly Dictionary<CameraMode, List<ICameraArm>> _RegisteredArms = [];
    /// <summary>
    /// The pending switch-off of each arm that has handed over, at most one per arm.
    /// </summary>
    readonly Dictionary<ICameraArm, IDisposable> _ArmsDelays = [];
    readonly ChangeCameraController _ChangeCameraController = new();

    public ICameraArm? CurrentActiveArm { get; private set; }

    ICameraArm? IActiveCameraArm.ActiveCameraArm => CurrentActiveArm;

    public void Load()
    {
        _SignalBus.Subscribe<SetCameraTargetSignal>(signal => ChangeCameraMode(signal.Mode, signal.Target), this);
        _SignalBus.Subscribe<GameEndSignal>(_ => EnableDefaultMode(), this);
        _SignalBus.Subscribe<StateChangedSignal>(OnStateChanged, this);
    }

    /// <summary>Runs once the services that decide on modes exist, which is later than this one.</summary>
    public void Initialize() => _Container.Inject(_ChangeCameraController);

    public void Unload()
    {
        // A timer left running would still fire signals and change its arm after the unload.
        foreach (var delay in _ArmsDelays.Values)
            delay.Dispose();
        _ArmsDelays.Clear();
        _RegisteredArms.Clear();
        CurrentActiveArm = null;
    }

    public void Register(ICameraArm arm)
    {
        // Creates the list for the first arm of a mode and keeps an existing one. The order of
        // registration is the order in which arms take turns.
        _RegisteredArms.TryAdd(arm.ExtractKey().Mode, []);
        _RegisteredArms[arm.ExtractKey().Mode].Add(arm);
    }

    public bool Unregister(ICameraArm arm)
    {
        // The timer holds the arm and would otherwise still act on it after it is gone.
        CancelSwitchOff(arm);
        return _RegisteredArms.TryGetValue(arm.ExtractKey().Mode, out var arms) && arms.Remove(arm);
    }

    public bool CurrentCameraTarget(ICameraTargetView view) => CurrentActiveArm?.IsTarget(view) == true;

    void OnStateChanged(StateChangedSignal signal)
    {
        if (signal.NewState is GameState.InProgress)
            EnableDefaultMode();
    }

    void EnableDefaultMode()
    {
        // Keeps the current target and changes only the mode; before any arm is active there is
        // nothing to switch.
        if (CurrentActiveArm is { } active)
            ChangeCameraMode(_DefaultCameraModeProvider.DefaultCameraMode, active.ArmTarget);
    }

    void ChangeCameraMode(CameraMode desired, ICameraTargetView? target)
    {
        var previous = CurrentActiveArm;
        var key = new CameraArmKey(_ChangeCameraController.ProcessCameraMode(desired));

        // An observer gets the overview, whatever camera the unit asks for; and a unit may ask in every frame.
        var shown = previous?.ExtractKey().Mode;
        if (previous?.IsTarget(target) == true && (shown == desired || shown == key.Mode))
            return;

        if (_RegisteredArms.GetValueOrDefault(key.Mode) is not { Count: > 0 } arms)
        {
            Log.Error($"Dont have camera arm for mode {key.Mode} and target {target}");
            return;
        }

        // Stays -1 when there is no previous arm or it belongs to another mode, so that the choice
        // below begins at the first arm.
        int place = previous is null ? -1 : arms.IndexOf(previous);
        // Losing the target within the same mode needs no other arm: this one stays active and
        // only lets go.
        if (target is null && place >= 0)
        {
            previous!.SetTarget(null);
            return;
        }

        if (previous is not null)
            Leave(previous, key);
        // Takes turns: with two arms, place 0 leads to 1 and place 1 back to 0. With a single arm,
        // (0 + 1) % 1 gives the same arm again; it leaves and enters at once, so Leave must come
        // first for Enter to cancel its switch-off.
        var next = arms[(place + 1) % arms.Count];
        Enter(next, key, target);
        if (target is not null)
            _ChangeCameraController.ProcessCameraChange(previous, next, target);
        else if (previous is CameraArm from && next is CameraArm to)
            HoldView(from.Camera, to.Camera);
        CurrentActiveArm = next;
    }

    /// <summary>An arm without a target never moves, and would show whatever it last looked at.</summary>
    static void HoldView(RigCamera shown, RigCamera held)
    {
        held.Transform.SetPose(shown.Transform.Position, shown.Transform.Rotation);
        held.FieldOfView = shown.FieldOfView;
    }

    void Enter(ICameraArm arm, CameraArmKey key, ICameraTargetView? target)
    {
        // The arm may have left moments ago, and its old timer would switch it off in the middle
        // of its new turn.
        CancelSwitchOff(arm);
        _SignalBus.FireSignal(new AddArmToUpdateSignal(key, arm));
        arm.SetTarget(target);
        arm.SetPriority(ActivePriority);
        arm.SetActive(true);
        target?.SetCurrentCameraMode(key.Mode);
    }

    void Leave(ICameraArm arm, CameraArmKey key)
    {
        CancelSwitchOff(arm);
        arm.SetPriority(LeavingPriority);
        // Until this runs, the arm still gets updates and keeps its target, so the outgoing side
        // of the blend follows the ship.
        _ArmsDelays[arm] = Clock.Current.After(LeaveSeconds, () =>
        {
            _ArmsDelays.Remove(arm);
            _SignalBus.FireSignal(new RemoveArmFromUpdateSignal(key, arm));
            arm.SetActive(false);
            arm.SetTarget(null);
        });
    }

    void CancelSwitchOff(ICameraArm arm)
    {
        if (_ArmsDelays.Remove(arm, out var delay))
            delay.Dispose();
    }
}
