using Vantor.Behaviour;
using Vantor.Navigation;

namespace Zeph.Bots.Tasks;

/// <summary>Steers a ship to a place, round the land and clear of other ships. It replans on every tick and ends on arrival.</summary>
public sealed class VesselMoveTo : UnitAction, IInitActionTask
{
    /// <summary>Metres that a destination may lie off the navigation mesh.</summary>
    const float DestinationTolerance = 10;

    /// <summary>The ship steers for the first corner that is at least this many metres along its path.</summary>
    const float PathSweepDistance = 5;

    /// <summary>
    /// Seconds: the least time for which a ship goes astern once it has to, and the longest while its bow still points at land. It gathers
    /// way so slowly that less would hardly turn it.
    /// </summary>
    const float MinAsternSeconds = 24, MaxAsternSeconds = 60;

    /// <summary>A ship is aground if after this many seconds astern it makes less sternway than this, in metres a second.</summary>
    const float SecondsToGatherWay = 10, MinSternway = -0.1f;

    /// <summary>A ship that pushes this hard is so close that the turn away must not lead through her, even if it takes longer.</summary>
    const float ClosePush = 0.5f;

    /// <summary>Metres that one hull must lie lower than another to pass under her.</summary>
    const float Headroom = 3;

    const float EnginePowerUnit = 1000;

    static readonly Query _Hulls = Query.All<MainPawnTag, TransformViewData>();

    [Dependency] readonly VesselMoveConfig _VesselMoveConfig = null!;
    [Dependency] readonly CustomNavmeshBake? _Navigation;

    readonly PIDController _RudderPID = new(kp: 2, ki: 0, kd: 0);
    readonly List<Vector3> _Path = [];

    public required Variable<Vector3> Target { get; init; }

    /// <summary>Set on arrival, and when the destination cannot be reached.</summary>
    public Variable<bool> IsTargetAchieved { get; init; } = new(false);

    /// <summary>The ship plans from where it will be after this many seconds, since it is slow to answer its helm.</summary>
    public Variable<float> MovePredictionTime { get; init; } = new(0);

    /// <summary>Metres beyond half its length within which the ship has arrived.</summary>
    public Variable<float> StopDistance { get; init; } = new(0);

    /// <summary>Whether <see cref="PreferredSpeed"/> bounds the throttle.</summary>
    public bool UseBlackboardSpeed { get; init; }
    public Variable<float> PreferredSpeed { get; init; } = new(1);
    public Variable<bool> IgnoreSeparation { get; init; } = new(false);

    /// <summary>When the ship began to go astern. A tree's branches share it, or the next one would send her ahead again too soon.</summary>
    public Variable<float> AsternSince { get; init; } = new(0);

    /// <summary>A wing ship stops or goes astern for a sharp turn. If this is set it keeps its way, as it should under fire.</summary>
    public bool KeepsWay { get; init; }

    /// <summary>Metres within which other ships push it away.</summary>
    public float SeparationRadius { get; init; } = 30;

    /// <summary>The share of the angle from the course to straight away from the others by which the strongest push turns it.</summary>
    public float SeparationSteerIntensity { get; init; } = 0.45f;

    /// <summary>How much a push from ahead reduces the throttle.</summary>
    public float SeparationStopIntensity { get; init; } = 1.75f;

    /// <summary>
    /// The most throttle while the bow points at land. The rudder turns a slow ship as fast as a quick one, and so in a smaller circle.
    /// </summary>
    public float TurnThrottle { get; init; } = 1;

    /// <summary>The corners of the last plan.</summary>
    public IReadOnlyList<Vector3> Path => _Path;

    float Length => World.TryGet(Unit, out AimRailData rail) ? rail.Length : 0;

    public void Init()
    {
        _RudderPID.Reset();
        AsternSince.Value = float.NegativeInfinity;
    }

    /// <summary>Whole steps only, and no more either way than the preferred speed if there is one.</summary>
    internal static float Throttle(float wanted, float? preferred) => Maths.Clamp(
        MathF.Round(wanted),
        preferred < 0 ? MathF.Max(preferred.Value, -1) : -1,
        preferred >= 0 ? MathF.Min(preferred.Value, 1) : 1);

    protected override void OnUpdate()
    {
        if (_Navigation?.Mesh is not { } mesh || !World.TryGet(Unit, out TransformViewData pose))
            return;

        var velocity = World.VelocityOf(Unit);
        var predicted = Predicted(pose.Position, velocity);
        if (!Plan(mesh, predicted))
            return;

        int corner = SteeringCorner();
        var way = _Path[corner] - predicted;
        if (corner == _Path.Count - 1 && way.Length() < Length / 2 + StopDistance.Value)
            Arrive();
        else
            Steer(mesh, pose, velocity, way.Normalized(), IgnoreSeparation.Value ? Vector3.Zero : PushOfOthers(predicted));
    }

    Vector3 Predicted(Vector3 position, Vector3 velocity) => (position + velocity * MovePredictionTime.Value).WithY(0);

    bool Plan(NavigationMesh mesh, Vector3 predicted)
    {
        // However far the ship has strayed into the shallows, it must find its way out.
        mesh.Sample(predicted, float.PositiveInfinity, out var from);
        if (!mesh.Sample(Target.Value, DestinationTolerance, out var to))
        {
            IsTargetAchieved.Value = true;
            return false;
        }

        if (mesh.CalculatePath(from, to, _Path))
            return true;
        Log.Once(LogLevel.Warning, "Invalid path");
        IsTargetAchieved.Value = true;
        End(false);
        return false;
    }

    int SteeringCorner()
    {
        int corner = 0;
        for (float left = PathSweepDistance; left > 0 && corner < _Path.Count - 1; corner++)
            left -= Vector3.Distance(_Path[corner], _Path[corner + 1]);
        return corner;
    }

    void Arrive()
    {
        World.Drive(Unit, Vector2.Zero);
        _RudderPID.Reset();
        IsTargetAchieved.Value = true;
        End(true);
    }

    /// <summary>
    /// Wrecks push too, and so do ships that the unit has not detected: nobody misses one at this distance. But a submarine that has dived
    /// goes unnoticed, as does a wreck that has gone down, and there is room above them.
    /// </summary>
    Vector3 PushOfOthers(Vector3 predicted)
    {
        var push = Vector3.Zero;
        float height = World.Get<TransformViewData>(Unit).Position.Y;
        foreach (var other in World.Each(_Hulls))
        {
            var place = World.Get<TransformViewData>(other).Position;
            if (other == Unit || MathF.Abs(place.Y - height) > Headroom)
                continue;
            var offset = Predicted(place, World.VelocityOf(other)) - predicted;
            push -= offset.Normalized() * Maths.Clamp01(1 - offset.Length() / SeparationRadius);
        }

        return push;
    }

    void Steer(NavigationMesh mesh, in TransformViewData pose, Vector3 velocity, Vector3 direction, Vector3 push)
    {
        var forward = pose.Rotation.Forward().WithY(0).Normalized();
        float headway = Vector3.Dot(forward, velocity);
        float strength = Maths.Clamp01(push.Length());
        float course = Maths.LerpAngle(direction.Heading(), push.Heading(), strength * SeparationSteerIntensity);
        var pilot = new Pilot(World, mesh, pose.Position, forward.Heading(), Length);
        float turn = Maths.DeltaAngle(forward.Heading(), course);
        if (strength > ClosePush && LeadsThroughOther(turn, Maths.DeltaAngle(forward.Heading(), (-push).Heading())))
            turn = -turn;
        float offCourse = pilot.SafeTurn(turn);
        float fromAhead = Maths.Clamp01(-Vector3.Dot(forward, push.Normalized()));
        float speed = Maths.Clamp01(1 - SeparationStopIntensity * strength * fromAhead);

        float throttle = World.Has<InfluenceDirectionOnThrottle>(Unit) && !KeepsWay
            ? Throttle(MathF.Cos(offCourse * Maths.ToRadians) * speed, preferred: null)
            : Throttle(speed, UseBlackboardSpeed ? PreferredSpeed.Value : null);

        if (TurnThrottle < 1 && !World.Has<InfluenceDirectionOnThrottle>(Unit) && !pilot.IsOpen(0))
            throttle = MathF.Min(throttle, TurnThrottle);
        if (DecideToGoAstern(pilot, headway))
        {
            throttle = -1;
            offCourse = pilot.SafeTurnAstern(offCourse);
        }

        float rudder = _RudderPID.Update(offCourse / 180, Clock.Current.DeltaTime) * RudderGain();
        World.Drive(Unit, new Vector2(Maths.Clamp(headway < 0 ? -rudder : rudder, -1, 1), throttle));
    }

    static bool LeadsThroughOther(float turn, float toOther) => toOther / turn is > 0 and < 1;

    bool DecideToGoAstern(in Pilot pilot, float headway)
    {
        double astern = Now - AsternSince.Value;
        bool isDone = astern > MinAsternSeconds && (astern > MaxAsternSeconds || pilot.IsOpen(0));
        if (isDone && pilot.HasRoomAhead(headway))
            return false;

        // The keel can be aground where the water looks open.
        bool isHeld = astern is > SecondsToGatherWay and < MaxAsternSeconds && headway > MinSternway;
        bool hasRoom = pilot.HasRoomAstern() && !isHeld;
        if (!hasRoom)
            AsternSince.Value = float.NegativeInfinity;
        else if (isDone)
            AsternSince.Value = (float)Now;
        return hasRoom;
    }

    float RudderGain() => World.TryGet(Unit, out ShipControlsData controls)
        ? _VesselMoveConfig.RudderByEnginePower.Evaluate(World.Get<Engine>(controls.Engine).CurrentEnginePower / EnginePowerUnit) + 1
        : 1;
}
