using Quill.Signals;
using Zeph.Core;
using Zeph.Items;
using Zeph.Net.Pawns;
using Zeph.Rendering.Cameras;
using Zeph.Weapons;

namespace Zeph.CameraControl;

/// <summary>
/// The camera target of a unit that fights: its selected weapon chooses the mode, and it lets go of the camera when it dies.
/// </summary>
public abstract class UnitCameraTargetView : BaseCameraTargetView
{
    [Dependency] readonly PawnSelectedWeaponSocketService? _PawnSelectedWeaponSocketService;
    [Dependency] readonly CameraSwitchService? _CameraSwitchService;
    [Dependency] readonly IPlayerGameState? _PlayerGameStatesService;

    bool _Dead, _HasNewWeapon;

    public required ViewRail ViewRail { get; init; }

    public float Length => ViewRail.Length;
    public bool IsCameraTarget => _CameraSwitchService?.CurrentCameraTarget(this) == true;

    /// <summary>Whether a change of weapon may change the camera now.</summary>
    protected abstract bool KeepsCamera { get; }

    protected abstract CameraMode ModeAfterDeath { get; }

    public override Vector3 GetTargetPosition(Vector3 cameraForward) => ViewRail.Project(cameraForward);

    public override void InitializeView(World world, Entity entity)
    {
        base.InitializeView(world, entity);
        _Dead = _HasNewWeapon = false;
        FirstTeam = world.TryGet(entity, out TeamData team) && team.TeamID == 0;
        SignalBus.Subscribe<ChangeWeaponSocketSignal>(OnChangeWeapon, this);
        SignalBus.Subscribe<DeadSignal>(OnDead, this);
        SignalBus.Subscribe<WorldDisposeSignal>(_ => SignalBus.UnSubscribeFromAll(this), this);
    }

    public override void UpdateView(World world, Entity entity)
    {
        AnswerWeaponChange();
        base.UpdateView(world, entity);
    }

    /// <summary>Asks for the camera of the weapon chosen since the last update, if the unit lives and is still followed.</summary>
    protected void AnswerWeaponChange()
    {
        if (_HasNewWeapon && Controlled && KeepsCamera && _PlayerGameStatesService?.LocalCanPlay != false)
            RequestCameraOfWeapon();
        _HasNewWeapon = false;
    }

    protected override CameraTargetData ReadTags() => World.TryGet(Entity, out CameraTargetData tags) ? tags : base.ReadTags();

    protected override void Follow(CameraTargetData tags)
    {
        if (!_Dead || !IsWanted(tags))
            base.Follow(tags);
    }

    protected abstract void RequestCameraOfWeapon();

    /// <summary>The crosshair of the selected weapon group, if there is one.</summary>
    protected CrosshairType? SelectedCrosshair(out Entity socket)
    {
        socket = default;
        return _PawnSelectedWeaponSocketService?.TryGetSelectedWeaponSocket(GameId, out socket) == true
            && World.TryGet(socket, out CrosshairTypeData type) ? type.Crosshair : null;
    }

    /// <summary>Takes over the selected weapon's zoom and range, and returns its camera mode, or else the one given.</summary>
    protected CameraMode AdoptWeapon(CameraMode otherwise)
    {
        var mode = SelectedCrosshair(out var socket) switch
        {
            CrosshairType.HeavyRocket => CameraMode.HeavyRocket,
            CrosshairType.Airbomb => CameraMode.Airbomb,
            CrosshairType.UnguidedTorpedo => CameraMode.UnguidedTorpedo,
            CrosshairType.StraightLanding => CameraMode.StraightLanding,
            _ => otherwise,
        };
        if (mode is CameraMode.HeavyRocket && World.TryGet(socket, out WeaponRangeData range))
        {
            HeavyRocketMinRange = range.MinRange;
            HeavyRocketMaxRange = range.MaxRange;
        }

        if (World.TryGet(socket, out WeaponCameraData camera))
            FovMult = camera.FovMult;
        return mode;
    }

    /// <summary>Makes the next arm look along the unit.</summary>
    protected void ResetCameraData(float elevation) => SetCameraData(Transform.Forward.WithY(0).Normalized(), elevation);

    void OnChangeWeapon(ChangeWeaponSocketSignal signal) => _HasNewWeapon |= signal.PawnId == GameId;

    void OnDead(DeadSignal signal)
    {
        if (!Controlled || signal.GameId != GameId)
            return;
        _Dead = true;

        // When the last unit dies, the camera stays where it is, unless it is looking at another place.
        if (_PlayerGameStatesService?.LocalCanPlay != false || CurrentCameraMode is CameraMode.HeavyRocket)
            RequestCamera(ModeAfterDeath);
        Controlled = false;
    }
}
