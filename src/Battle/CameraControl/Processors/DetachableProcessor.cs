using Quill.Protocol;
using Quill.Signals;
using Zeph.Air;
using Zeph.Lifecycle;
using Zeph.Net;
using Zeph.Physics;
using Zeph.Weapons;

namespace Zeph.CameraControl;

/// <summary>Lets go of a unit that dies or dives at its victim: the camera drifts on with its last speed and comes to rest.</summary>
public sealed class DetachableProcessor : BaseArmProcessor
{
    const float RestSpeed = 0.01f;

    /// <summary>
    /// A drone is followed until it is this many metres from its victim: seen from where it was launched, its strike would be a speck.
    /// </summary>
    const float StrikeDistance = 25;

    [Dependency] readonly SignalBus _SignalBus = null!;
    [Dependency] readonly PlayerIdsService? _PlayerIdsService;

    Vector3 _Velocity, _Position;
    float _CurrentInertiaTime;
    bool _SignalSent;

    public bool IsInertiaOn { get; private set; }

    public override void Refresh() => IsInertiaOn = _SignalSent = false;

    public override void BeforeArmUpdate()
    {
        if (!IsInertiaOn && (World.Has<DeadTag>(Target.Entity) || IsAboutToStrike()))
            Detach();
        if (!IsInertiaOn)
            return;

        float seconds = App.Clock.DeltaTime;
        _CurrentInertiaTime -= seconds;
        _Velocity *= 1 - Maths.Clamp01(Config.Detachable.Damper * seconds);
        _Position += _Velocity * seconds;

        // A hull coasts much further than the camera would drift, and its sinking must stay in view: only the camera's height lets go of
        // it.
        if (World.Has<ShipTag>(Target.Entity))
            _Position = Target.GetTargetPosition(OwnerCameraArm.CameraForward).WithY(_Position.Y);
        if (_SignalSent || _CurrentInertiaTime > 0 || _Velocity.Length() > RestSpeed)
            return;
        _SignalSent = true;
        _SignalBus.FireSignal(new InertiaFinishSignal(_PlayerIdsService?.IsLocal(Target.GameId.GetShortPlayerId()) ?? true));
    }

    public override Vector3 ProcessTargetPosition(Vector3 position) => IsInertiaOn ? _Position : position;

    bool IsAboutToStrike()
    {
        if (!World.Has<KamikazeTag>(Target.Entity))
            return false;
        return !World.TryGet(Target.Entity, out TargetData victim)
            || Vector3.Distance(World.PositionOf(Target.Entity), victim.TargetPosition) < StrikeDistance;
    }

    void Detach()
    {
        _Velocity = World.VelocityOf(Target.Entity);
        _Position = Target.GetTargetPosition(OwnerCameraArm.CameraForward);
        _CurrentInertiaTime = Config.Detachable.MinInertiaSeconds;
        IsInertiaOn = true;
    }
}
