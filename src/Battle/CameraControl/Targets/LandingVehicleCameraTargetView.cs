using Quill.Signals;
using Zeph.Air;
using Zeph.Core;
using Zeph.Items;
using Zeph.Rendering.Cameras;

namespace Zeph.CameraControl;

/// <summary>The camera target of a landing craft: followed on its way, and seen from its landing point once it is ready there.</summary>
public sealed class LandingVehicleCameraTargetView : UnitCameraTargetView
{
    const float StartElevation = -10;

    bool _IsReady, _UpdateWhenReady;

    protected override bool KeepsCamera => !World.Has<PrepareToLoseCameraTargetTag>(Entity);
    protected override CameraMode ModeAfterDeath =>
        CurrentCameraMode is CameraMode.HeavyRocket ? CameraMode.LandingGroup : CurrentCameraMode;

    public override void InitializeView(World world, Entity entity)
    {
        base.InitializeView(world, entity);
        _IsReady = _UpdateWhenReady = false;
        CurrentCameraMode = CameraMode.LandingProcess;
    }

    public override void UpdateView(World world, Entity entity)
    {
        AnswerWeaponChange();
        if (!_IsReady && (world.Has<LandingReady>(entity) || world.Has<LandingBegin>(entity)))
        {
            _IsReady = true;
            CurrentCameraMode = CameraMode.LandingGroup;
            if (Controlled)
                RequestCameraOfWeapon();
        }

        if (_IsReady && _UpdateWhenReady && SelectedCrosshair(out _) is not (null or CrosshairType.Default))
        {
            _UpdateWhenReady = false;
            SignalBus.FireSignal(new ChangeWeaponSocketSignal(GameId));
            return;
        }

        var tags = ReadTags();
        if (IsWanted(tags))
        {
            Follow(tags);
            return;
        }

        Controlled = false;

        // Ashore the camera is so low that a downward sight would end on the vehicle's own emplacement.
        ResetCameraData(_IsReady ? 0 : StartElevation);
    }

    protected override void RequestOwnCamera()
    {
        if (_IsReady)
            RequestCameraOfWeapon();
        else
            RequestCamera(CurrentCameraMode);

        // A weapon that is not set up yet has no camera, and the previous camera would go on showing the unit that the player left.
        if (_UpdateWhenReady)
            RequestCamera(CameraMode.LandingGroup);
    }

    protected override void RequestCameraOfWeapon()
    {
        // A weapon that is not set up yet has the plain crosshair: the camera stays until the weapon is ready.
        if (SelectedCrosshair(out _) is CrosshairType.Default)
            _UpdateWhenReady = true;
        else
            RequestCamera(AdoptWeapon(_IsReady ? CameraMode.LandingGroup : CameraMode.LandingProcess));
    }
}
