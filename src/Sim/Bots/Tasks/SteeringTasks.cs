using Vantor.Behaviour;
using Vantor.Bodies;

namespace Zeph.Bots.Tasks;

/// <summary>Holds rudder (x) and throttle (y). It never ends on its own.</summary>
public sealed class MoveTask : UnitAction
{
    public Variable<Vector2> InputMove { get; init; } = new(Vector2.Zero);

    protected override void OnUpdate() => World.Drive(Unit, InputMove.Value);
}

/// <summary>Follows a straight line over open water until the ship is near the line's end, which may move on.</summary>
public sealed class FirstShipVesselMoveTo : UnitAction
{
    /// <summary>Metres along the line to the point that the ship steers for.</summary>
    const float LookAhead = 10;

    /// <summary>Metres over which it eases off, or a ship behind a moving place would keep stopping and starting its engine.</summary>
    const float EasingDistance = 5;

    /// <summary>Full rudder is given from 24 degrees off course.</summary>
    const float RudderGain = 2.5f;

    public required Variable<Vector3> StartTarget { get; init; }
    public required Variable<Vector3> Target { get; init; }
    public Variable<float> MovePredictionTime { get; init; } = new(0);
    public Variable<float> StopDistance { get; init; } = new(0);
    public Variable<float> PreferredSpeed { get; init; } = new(1);
    public bool UseBlackboardSpeed { get; init; }

    protected override void OnUpdate()
    {
        if (!World.TryGet(Unit, out WorldMatrix ship))
            return;
        var body = World.Get<BodyVelocity>(Unit);
        var predicted = (ship.Position + body.Linear * MovePredictionTime.Value).WithY(0);
        var way = Target.Value - predicted;
        if (way.Length() < StopDistance.Value)
        {
            World.Drive(Unit, Vector2.Zero);
            End(true);
            return;
        }

        // A ship waits for a place that it has passed: turning back would break the line.
        var line = (Target.Value - StartTarget.Value).WithY(0).Normalized();
        float left = Vector3.Dot(way, line) - StopDistance.Value;
        var direction = (Vectors.ProjectOnPlane(way, line) + line * LookAhead).Normalized();

        // A heavy hull swings on, and without foresight it would weave from side to side.
        float swing = body.Angular.Y * Maths.ToDegrees * MovePredictionTime.Value;
        var heading = Rotations.Euler(0, ship.Forward.Heading() + swing, 0);
        float rudder = Maths.Clamp(RudderGain * Vector3.Dot(direction, heading.Right()), -1, 1);
        if (Vector3.Dot(direction, heading.Forward()) < 0)
            rudder = rudder >= 0 ? 1 : -1;
        if (Vector3.Dot(body.Linear, ship.Forward) < 0)
            rudder = -rudder;
        float throttle = VesselMoveTo.Throttle(PreferredSpeed.Value, UseBlackboardSpeed ? PreferredSpeed.Value : null);
        World.Drive(Unit, new Vector2(rudder, throttle * Maths.Clamp01(left / EasingDistance)));
    }
}

/// <summary>Reads the current throttle and heading.</summary>
public sealed class ReadMoveData : InstantAction
{
    public required Variable<float> PreferredSpeed { get; init; }
    public required Variable<Vector3> TargetDirection { get; init; }

    protected override bool Do()
    {
        if (!World.TryGet(Unit, out MoveData input) || !World.TryGet(Unit, out WorldMatrix ship))
            return false;
        PreferredSpeed.Value = input.Value.Y;
        TargetDirection.Value = ship.Forward;
        return true;
    }
}

/// <summary>Raises a flag when the unit has hardly moved since the last check although its engine pushes; it never lowers it.</summary>
public sealed class CheckForTrap : InstantAction, IInitActionTask
{
    /// <summary>In metres a second.</summary>
    const float UnderWayFrom = 1, AsternFrom = -0.2f;

    double _LastCheckTime;

    /// <summary>Null if she was going astern then: such a ship comes through the same place again as she gathers way.</summary>
    Vector3? _LastCheckPosition;

    /// <summary>Seconds between two checks.</summary>
    public required float CheckTime { get; init; }

    /// <summary>Metres that count as not having moved.</summary>
    public required float Precision { get; init; }

    public required Variable<bool> IsStack { get; init; }

    public void Init()
    {
        _LastCheckTime = double.NegativeInfinity;
        _LastCheckPosition = null;
    }

    protected override bool Do()
    {
        if (!World.TryGet(Unit, out WorldMatrix ship))
            return false;
        if (Now - _LastCheckTime < CheckTime)
            return true;

        bool hasStayed = _LastCheckPosition is { } last && Vector3.Distance(last, ship.Position) < Precision;
        bool pushes = World.TryGet(Unit, out MoveData input) && input.Value.Y > 0;
        float headway = Vector3.Dot(World.VelocityOf(Unit), ship.Forward);
        IsStack.Value |= hasStayed && pushes && headway < UnderWayFrom;
        _LastCheckPosition = headway > AsternFrom ? ship.Position : null;
        _LastCheckTime = Now;
        return true;
    }
}
