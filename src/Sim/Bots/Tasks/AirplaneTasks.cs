using Vantor.Behaviour;

namespace Zeph.Bots.Tasks;

/// <summary>Whether the airplane has yet to leave its ship.</summary>
public sealed class TakeOffProcess : UnitCondition
{
    protected override bool OnCheck() => World.IsEnabled<TakeOffData>(Unit);
}

/// <summary>Finds the place beyond the target from which the next run on it begins.</summary>
public sealed class FindApproachStartPosition : InstantAction
{
    public required Variable<EntityAIData> Target { get; init; }
    public required Variable<Vector3> OutputPosition { get; init; }
    public required float ApproachStartHeight { get; init; }
    public required float ApproachStartDistance { get; init; }

    protected override bool Do()
    {
        if (!World.TryGet(Unit, out WorldMatrix airplane) || !World.TryGetPosition(Target.Value.Entity, out var target))
            return false;
        var across = (target - airplane.Position).WithY(0).NormalizedOr(airplane.Forward);
        OutputPosition.Value = (target + across * ApproachStartDistance).WithY(ApproachStartHeight);
        return true;
    }
}

/// <summary>Steers an airplane as a player does, by its sight, which it lifts over the land that lies ahead.</summary>
public abstract class Fly : UnitAction
{
    /// <summary>Metres that are kept between the ground and a formation, and half that formation's width.</summary>
    const float GroundClearance = 8, HalfWidth = 11;

    /// <summary>Metres: above every peak.</summary>
    const float SoundingHeight = 200;

    /// <summary>A goal behind the wings would be reached by a loop, which scatters the formation.</summary>
    const float MaxTurnDegrees = 80;

    const float MaxClimbSlope = 1.4f;

    /// <summary>Metres ahead at which the ground is sounded.</summary>
    static readonly float[] _Soundings = [4, 12, 22, 34, 48, 64];

    /// <summary>From -1 for the slowest flight to 1 for the fastest.</summary>
    public float Throttle { get; init; }

    protected void SteerAlong(in WorldMatrix airplane, Vector3 way)
    {
        float heading = airplane.Forward.Heading();
        float turn = Maths.Clamp(Maths.DeltaAngle(heading, way.Heading()), -MaxTurnDegrees, MaxTurnDegrees);
        float slope = way.Y / MathF.Max(way.XZ().Length(), 1);
        slope = MathF.Max(slope, SlopeOverLand(airplane.Position, heading));
        slope = MathF.Max(slope, SlopeOverLand(airplane.Position, heading + turn));

        var course = Rotations.Euler(0, heading + turn, 0).Forward().WithY(Maths.Clamp(slope, -MaxClimbSlope, MaxClimbSlope));
        World.Look(Unit, airplane.Position, course.Normalized());
        World.Drive(Unit, new Vector2(0, Throttle));
    }

    /// <summary>The smallest slope that clears the land on a heading.</summary>
    float SlopeOverLand(Vector3 position, float heading)
    {
        var course = Rotations.Euler(0, heading, 0);
        float slope = float.MinValue;
        foreach (float ahead in _Soundings)
        {
            for (int side = -1; side <= 1; side++)
            {
                var place = position + course.Rotate(new Vector3(side * HalfWidth, 0, ahead));
                if (World.Bodies.CastRay(place.WithY(SoundingHeight), place.WithY(0), UnitReadings.Land, out var ground))
                    slope = MathF.Max(slope, (ground.Point.Y + GroundClearance - position.Y) / ahead);
            }
        }

        return slope;
    }
}

/// <summary>Flies to a place, and ends above or below it.</summary>
public sealed class FlyTo : Fly
{
    /// <summary>Metres. A nearer place is aimed at as if it were this far off, or its height would ask for a steep climb or dive.</summary>
    const float MinRun = 40;

    public required Variable<Vector3> TargetPosition { get; init; }

    /// <summary>In metres; at 0 the task never ends.</summary>
    public float StopDistance { get; init; }

    protected override void OnUpdate()
    {
        if (!World.TryGet(Unit, out WorldMatrix airplane))
            return;
        var way = TargetPosition.Value - airplane.Position;
        float distance = way.XZ().Length();
        var level = way.WithY(0).NormalizedOr(airplane.Forward);
        SteerAlong(airplane, (level * MathF.Max(distance, MinRun)).WithY(way.Y));
        if (distance < StopDistance)
            End(true);
    }
}

/// <summary>One run on the target, flown as the selected weapon needs it. It ends when the target is passed or too near.</summary>
public sealed class FlyAtTarget : Fly
{
    /// <summary>Metres within which a target that is not ahead lies inside the turning circle.</summary>
    const float PassingDistance = 30;

    /// <summary>The height of a run, and the distance over which it is reached, in metres.</summary>
    const float RunHeight = 14, SettlingDistance = 50;

    /// <summary>The nose goes down on the target from this share of the weapon's range.</summary>
    const float DiveRangeShare = 1.15f;

    Vector3 _Error;

    public required Variable<EntityAIData> Target { get; init; }

    /// <summary>Metres by which the aim may be off, for each 100 m of distance.</summary>
    public Variable<float> AimError { get; init; } = new(0);

    protected override void OnStart() => _Error = Gunnery.DrawAimError(ref Tree.Random, AimError.Value);

    protected override void OnUpdate()
    {
        var target = Target.Value.Entity;
        var group = World.SelectedGroupOf(Unit);
        if (!World.TryGet(Unit, out WorldMatrix airplane) || !World.TryGetPosition(target, out var place))
        {
            End(false);
            return;
        }

        World.TryGet(group, out WeaponRangeData range);
        var weapon = World.FirstWeaponOf(group);
        bool dropsBombs = World.Has<AirbombTag>(weapon);
        float distance = (place - airplane.Position).XZ().Length();
        if (dropsBombs)
            place += World.VelocityOf(target) * (distance / MathF.Max(World.VelocityOf(Unit).Length(), 1));
        else if (World.Has<TurretTag>(weapon))
            place = Gunnery.GetPredictedPosition(place, World.VelocityOf(target), airplane.Position, World.ProjectileSpeedOf(weapon));

        var way = place + _Error * distance - airplane.Position;
        bool fliesLevel = !World.IsAircraft(target) && (dropsBombs || distance > DiveRangeShare * range.MaxRange);
        SteerAlong(airplane, fliesLevel ? (way.WithY(0).Normalized() * SettlingDistance).WithY(RunHeight - airplane.Position.Y) : way);

        bool isPassed = distance < PassingDistance && Vector3.Dot(airplane.Forward.WithY(0), way) < 0;
        if (isPassed || distance < range.MinRange)
            End(true);
    }
}

/// <summary>Whether an airplane's selected weapon would hit the target from here.</summary>
public sealed class IsInFiringPosition : TargetCondition
{
    /// <summary>Metres from which a drone is sent: it flies straight, and a long flat dive ends in a wave or a hill.</summary>
    const float DroneRange = 80;

    protected override bool OnCheck()
    {
        var group = World.SelectedGroupOf(Unit);
        var weapon = World.FirstWeaponOf(group);
        if (!World.TryGet(group, out WeaponRangeData range))
            return false;
        if (World.Has<AirbombTag>(weapon))
            return World.WouldBombHit(Unit, weapon, Other);

        float reach = World.Has<KamikazeLauncherTag>(weapon) ? DroneRange : range.MaxRange;
        return World.Distance(Unit, Other) <= reach && !World.Get<TargetData>(Unit).Target.IsNull
            && World.HasLineOfFire(Unit, Other) && World.HasWaterToRun(Unit, weapon, Other);
    }
}
