using Vantor.Behaviour;

namespace Zeph.Bots.Tasks;

/// <summary>Points the unit's sight on every tick, as the camera points a player's. It never ends, so it runs beside other tasks.</summary>
public abstract class LookAt : UnitAction
{
    /// <summary>From the unit to the eye, in the world's axes.</summary>
    public Vector3 ViewPositionOffset { get; init; }

    /// <summary>Zero when there is nothing to look at.</summary>
    protected abstract Vector3 GetViewDirection(in WorldMatrix unit, Vector3 viewPosition);

    protected sealed override void OnUpdate()
    {
        if (!World.TryGet(Unit, out WorldMatrix unit))
            return;
        var viewPosition = unit.Position + ViewPositionOffset;
        var direction = GetViewDirection(unit, viewPosition).Normalized();
        if (direction != Vector3.Zero)
            World.Look(Unit, viewPosition, direction);
    }
}

/// <summary>Looks over the bow.</summary>
public sealed class LookForward : LookAt
{
    protected override Vector3 GetViewDirection(in WorldMatrix unit, Vector3 viewPosition) => unit.Forward;
}

public sealed class LookAtPoint : LookAt
{
    public required Variable<Vector3> TargetPosition { get; init; }

    protected override Vector3 GetViewDirection(in WorldMatrix unit, Vector3 viewPosition) => TargetPosition.Value - viewPosition;
}

/// <summary>Looks at a target, or where it will be when the shot arrives.</summary>
public sealed class LookAtTarget : LookAt
{
    public required Variable<EntityAIData> Target { get; init; }
    public Variable<bool> UseTargetPrediction { get; init; } = new(false);
    public Variable<float> ProjectileSpeed { get; init; } = new(0);

    /// <summary>Metres by which the aim may be off, for each 100 m of distance. A run keeps the error that it begins with.</summary>
    public Variable<float> AimError { get; init; } = new(0);

    Vector3 _Error;

    protected override void OnStart() => _Error = Gunnery.DrawAimError(ref Tree.Random, AimError.Value);

    protected override Vector3 GetViewDirection(in WorldMatrix unit, Vector3 viewPosition)
    {
        var target = Target.Value.Entity;
        if (!World.TryGetPosition(target, out var place))
            return Vector3.Zero;
        if (UseTargetPrediction.Value)
            place = Gunnery.GetPredictedPosition(place, World.VelocityOf(target).WithY(0), unit.Position, ProjectileSpeed.Value);
        return place + _Error * Vector3.Distance(place, unit.Position) - viewPosition;
    }
}
