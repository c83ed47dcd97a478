/*
 * Gives the stages of a landing their own views by overriding a few steps of CameraArm, which does
 * the rest. Two arms only replace limits, shifts or the orbited point; the third also carries a
 * shift from frame to frame, which BeforeArmUpdate eases before the passes that place the camera
 * read it.
 */
using Zeph.Air;
using Zeph.Lifecycle;
using Zeph.Net.Pawns;
using Zeph.Rendering.Cameras;

namespace Zeph.CameraControl;

/// <summary>Follows a landing craft on its way to the shore.</summary>
public sealed class LandingProcessCameraArm : CameraArm
{
    public override CameraMode Mode => CameraMode.LandingProcess;
    /// <summary>
    /// These replace the target's own limits, so an angle taken over from another arm is clamped to
    /// them in the first update.
    /// </summary>
    public override float MinElevationLimit => Config.LandingProcess.Min;
    public override float MaxElevationLimit => Config.LandingProcess.Max;
}

/// <summary>Circles the point at which a group has landed.</summary>
public sealed class LandingGroupCameraArm : CameraArm
{
    public override CameraMode Mode => CameraMode.LandingGroup;

    protected override float WorldUpShift => Config.LandingGroup.Height;
    protected override float CameraForwardShift => Config.LandingGroup.Distance;
    protected override float TransformRightShift => 0;

    /// <summary>
    /// Until the unit has landing data and its landing point has a matrix, the camera circles the
    /// unit itself.
    /// </summary>
    protected override Vector3 GetTargetPosition() =>
        World.TryGet(Target.Entity, out LandingData landing) && World.TryGet(landing.LandingPointEntity, out WorldMatrix point)
            ? point.Position
            : Target.Position;
}

/// <summary>Backs off from a ship that is about to launch its craft, and further once a landing zone is in reach.</summary>
public sealed class StraightLandingCameraArm : CameraArm
{
    [Dependency] readonly PawnSelectedWeaponSocketService? _SelectedWeaponSocketService;

    ArmShift _Current, _Wanted;

    public override CameraMode Mode => CameraMode.StraightLanding;

    protected override bool StaysBehindUnit => true;
    protected override float WorldUpShift => Target.Height + _Current.Height;
    protected override float CameraForwardShift => Target.Distance + _Current.Distance;

    protected override Vector3 GetTargetPosition() => Target.Position.WithY(Math.Max(Target.Position.Y, 0));

    protected override void BeforeArmUpdate()
    {
        base.BeforeArmUpdate();
        var settings = Config.StraightLanding;
        if (!World.Has<DeadTag>(Target.Entity) && _SelectedWeaponSocketService is { } sockets
            && sockets.TryGetSelectedWeaponSocket(Target.GameId, out var socket) && World.TryGet(socket, out ActiveLandingZoneData zone))
        {
            // When the ship is dead or no selected socket has a zone, this is skipped and the last
            // wanted shift stays in force.
            _Wanted = zone.ActiveZoneId < 0 ? settings.Outside : settings.InSector;
        }

        float share = settings.Damping * App.Clock.DeltaTime;
        // Closes a share of the gap each frame: a damping of 2 and a frame of 0.02 seconds shrink
        // a gap of 50 by 2.
        _Current = new ArmShift(Maths.Lerp(_Current.Height, _Wanted.Height, share), Maths.Lerp(_Current.Distance, _Wanted.Distance, share));
    }
}
