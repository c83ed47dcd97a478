using Quill.Referee.Pawns;
using Quill.Toolbox;
using Vantor.Behaviour;

namespace Zeph.Bots.Tasks;

/// <summary>Pushes the stick fully towards a place, whichever way the nose points. The stick stays there when it ends.</summary>
public sealed class HelicopterMoveTo : UnitAction
{
    public required Variable<Vector3> Target { get; init; }
    public Variable<float> StopDistance { get; init; } = new(0);

    protected override void OnUpdate()
    {
        if (!World.TryGet(Unit, out TransformData pose))
        {
            End(false);
            return;
        }

        var way = (Target.Value - pose.Position).WithY(0);
        if (way.Length() < StopDistance.Value)
            End(true);

        float bearing = way == Vector3.Zero ? 0 : Maths.DeltaAngle(pose.Forward.Heading(), way.Heading());
        World.Drive(Unit, Rotations.Euler(0, bearing, 0).Forward().XZ());
    }
}

/// <summary>Draws the unit towards a place in every frame: from tick to tick it would jerk. It runs until it is interrupted.</summary>
public abstract class EasingAction : UnitAction
{
    [Dependency] readonly VantorEventProvider _VantorEventProvider = null!;

    public required Variable<Vector3> Target { get; init; }

    /// <summary>The share of the remaining distance that it covers in a second.</summary>
    public Variable<float> Lerp { get; init; } = new(1);

    /// <returns>False when the unit has gone.</returns>
    protected abstract bool Ease(float share);

    protected override void OnStart() => _VantorEventProvider.OnUpdate += Step;

    protected sealed override void OnStop() => _VantorEventProvider.OnUpdate -= Step;

    void Step()
    {
        if (World.IsDisposed || !World.IsLiving(Unit) || !Ease(Maths.Clamp01(Lerp.Value * Clock.Current.DeltaTime)))
            End(true);
    }
}

/// <summary>Sets a helicopter's height regardless of the ground, until <see cref="WaitForLandingEnd"/>.</summary>
public sealed class LerpAltitudeToTarget : EasingAction
{
    public Variable<float> HeightOffset { get; init; } = new(0);

    protected override void OnStart()
    {
        base.OnStart();
        if (World.Exists(Unit))
            World.Add<LockDynamicAltitudeTag>(Unit);
    }

    protected override bool Ease(float share)
    {
        if (!World.Has<HelicopterAltitudeData>(Unit))
            return false;
        ref var altitude = ref World.Get<HelicopterAltitudeData>(Unit);
        altitude.FlyAltitude = float.Lerp(altitude.FlyAltitude, Target.Value.Y + HeightOffset.Value, share);
        return true;
    }
}

/// <summary>Moves the unit itself, at its own height.</summary>
public sealed class LerpPositionToTarget : EasingAction
{
    protected override bool Ease(float share)
    {
        if (!World.Has<TransformData>(Unit))
            return false;
        ref var pose = ref World.Get<TransformData>(Unit);
        pose.Position = Vector3.Lerp(pose.Position, Target.Value.WithY(pose.Position.Y), share);
        return true;
    }
}

/// <summary>Looks the way that a rotation faces.</summary>
public sealed class LookAtRotation : LookAt
{
    public required Variable<Quaternion> TargetRotation { get; init; }

    protected override Vector3 GetViewDirection(in WorldMatrix unit, Vector3 viewPosition) => TargetRotation.Value.Forward();
}

/// <summary>Tracks where a squadron's ship is, or without a ship a place just behind the landing. It never ends.</summary>
public sealed class GetMotherShipPosition : ActionTask
{
    const float Retreat = 10;

    [Dependency] readonly World _World = null!;

    public required Variable<EntityAIData> Squadron { get; init; }
    public required Variable<Vector3> TargetPosition { get; init; }
    public required Variable<Quaternion> TargetRotation { get; init; }
    public required Variable<Vector3> LandingPosition { get; init; }

    protected override void OnUpdate()
    {
        var ship = _World.OwnerOf(Squadron.Value.Entity);
        if (_World.IsLiving(ship))
        {
            TargetPosition.Value = _World.PositionOf(ship);
            TargetRotation.Value = _World.Get<WorldMatrix>(ship).Rotation;
        }
        else if (_World.TryGet(Squadron.Value.Entity, out WorldMatrix squadron))
            TargetPosition.Value = LandingPosition.Value - Retreat * squadron.Forward;
    }
}

/// <summary>Tracks a helicopter's place on the deck that it left, where its squadron stands in a row. It fails without the ship.</summary>
public sealed class FindPlaceOnDeck : UnitAction
{
    /// <summary>Metres between two helicopters on deck.</summary>
    const float Spacing = 4.5f;

    [Dependency] readonly ISquadronInfoService _SquadronInfoService = null!;

    public required Variable<Vector3> Output { get; init; }

    protected override void OnUpdate()
    {
        uint id = World.Get<GameEntityId>(Unit).Id;
        var launcher = World.LauncherOf(_SquadronInfoService.GetSquadronLauncherGameId(id));
        if (!World.IsLiving(World.CarrierOf(launcher)))
        {
            End(false);
            return;
        }

        var squadron = _SquadronInfoService.GetSquadronParticipants(_SquadronInfoService.GetSquadronGameId(id));
        float place = squadron.TakeWhile(member => member != id).Count() - (squadron.Count - 1) / 2f;
        var deck = World.ComputeMatrix(launcher);
        Output.Value = deck.Position + deck.Forward * (place * Spacing);
    }
}

/// <summary>
/// Chooses the nearest enemy; a submarine counts as much nearer, an airplane, which it cannot catch, as further. While the torpedoes
/// reload, the gun is used on whatever is near, but a dived submarine is not left for anything further off, since she would be lost.
/// </summary>
public sealed class SelectHelicopterTarget : SelectTargetTask
{
    const float SubmarineShare = 0.3f, AirplaneShare = 4;

    /// <summary>Metres that a dived submarine counts as being away at least, while nothing will soon be loaded for her.</summary>
    const float MinDistanceWhileReloading = 120;

    /// <summary>
    /// Seconds until the next choice. A torpedo that is loaded before then counts as ready, or it would be fired at the other target.
    /// </summary>
    public required Variable<float> KeepTime { get; init; }

    protected override Entity SelectTarget(List<Entity> candidates) => NearestOf(candidates);

    protected override float DistanceTo(Entity candidate)
    {
        float distance = base.DistanceTo(candidate);
        if (World.IsUnderWater(candidate) && !HasReadyFor(candidate))
            return MathF.Max(distance, MinDistanceWhileReloading);
        if (World.Has<ShipDiveData>(candidate))
            return distance * SubmarineShare;
        return distance * (World.Has<AirplaneTag>(candidate) ? AirplaneShare : 1);
    }

    bool HasReadyFor(Entity candidate)
    {
        foreach (var group in World.Buffer<SocketGroupElementData>(Unit))
        {
            if (World.IsMadeFor(group.Entity, candidate) && World.TryGet(group.Entity, out WeaponGroupData state)
                && !state.IsEmpty && state.RechargeTime <= KeepTime.Value)
                return true;
        }

        return false;
    }
}
