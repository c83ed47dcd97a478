using Vantor.Behaviour;

namespace Zeph.Bots.Tasks;

/// <summary>Finds a place by those of the unit and its target, and fails when either is gone.</summary>
public abstract class PlaceByTarget : InstantAction
{
    public required Variable<EntityAIData> Target { get; init; }
    public required Variable<Vector3> Output { get; init; }

    protected abstract Vector3 Find(in WorldMatrix unit, Vector3 target);

    protected sealed override bool Do()
    {
        if (!World.TryGet(Unit, out WorldMatrix unit) || !World.TryGetPosition(Target.Value.Entity, out var target))
            return false;
        Output.Value = Find(unit, target);
        return true;
    }
}

/// <summary>The target's own place.</summary>
public sealed class TargetPosition : PlaceByTarget
{
    protected override Vector3 Find(in WorldMatrix unit, Vector3 target) => target;
}

/// <summary>A point a given number of metres straight away from the target.</summary>
public sealed class FleeFromTargetPosition : PlaceByTarget
{
    public required float FleeDistance { get; init; }

    protected override Vector3 Find(in WorldMatrix unit, Vector3 target) =>
        unit.Position + (unit.Position - target).Normalized() * FleeDistance;
}

/// <summary>A point on a circle round the target, a given angle ahead of the unit in the direction in which it already circles.</summary>
public sealed class OrbitTargetPosition : PlaceByTarget
{
    public Variable<float> Radius { get; init; } = new(50);
    public Variable<float> TargetAngle { get; init; } = new(30);

    protected override Vector3 Find(in WorldMatrix unit, Vector3 target)
    {
        var toTarget = (target - unit.Position).Normalized();
        float turn = Vector3.Dot(unit.Right, toTarget) >= 0 ? TargetAngle.Value : -TargetAngle.Value;
        return target + Rotations.AngleAxis(turn, Vectors.Up).Rotate(-toTarget) * Radius.Value;
    }
}

/// <summary>Draws a place, unless the one that was drawn before has not been reached yet.</summary>
public abstract class RandomPlace : InstantAction
{
    public required Variable<Vector3> Output { get; init; }
    public Variable<bool> IsTargetAchieved { get; init; } = new(false);
    public float Height { get; init; }

    protected abstract Vector3 Draw(in WorldMatrix unit);

    protected sealed override bool Do()
    {
        if (!World.TryGet(Unit, out WorldMatrix unit))
            return false;
        if (IsTargetAchieved.Value || Output.Value == Vector3.Zero)
            Output.Value = Draw(unit).WithY(Height);
        IsTargetAchieved.Value = false;
        return true;
    }
}

/// <summary>Draws a place ahead of the unit, up to <see cref="Width"/> metres to either side.</summary>
public sealed class RandomForwardPosition : RandomPlace
{
    static readonly Query _Ships = Query.All<MainPawnTag, WorldMatrix>().None<DeadTag>();

    public Variable<float> MinDistance { get; init; } = new(0);
    public Variable<float> MaxDistance { get; init; } = new(0);
    public Variable<float> Width { get; init; } = new(0);

    /// <summary>
    /// Metres further to the side on which the unit lies in its fleet, for each metre between it and the fleet's middle. Ships that crossed
    /// each other's lanes would push each other off their course, and some back to where they came from.
    /// </summary>
    public float Spread { get; init; }

    protected override Vector3 Draw(in WorldMatrix unit) => unit.Position
        + unit.Forward * Tree.Random.Range(MinDistance.Value, MaxDistance.Value)
        + unit.Right * Tree.Random.Range(-Width.Value, Width.Value)
        + unit.Right * (Vector3.Dot(unit.Position - MiddleOfFleet(), unit.Right) * Spread);

    Vector3 MiddleOfFleet()
    {
        var sum = Vector3.Zero;
        int ships = 0;
        foreach (var ship in World.Each(_Ships))
        {
            if (World.AreEnemies(Unit, ship))
                continue;
            sum += World.PositionOf(ship);
            ships++;
        }

        return sum / Math.Max(ships, 1);
    }
}

/// <summary>
/// A captain's hunch: somewhere ahead of the enemy ship, seen or not, that the unit can reach first. Ships that its weapons can hit now
/// take precedence. Without it the last two ships of a battle would search the islands for each other until the time is up.
/// </summary>
public sealed class SuspectedEnemyPosition : InstantAction
{
    static readonly Query _Ships = Query.All<MainPawnTag, WorldMatrix>().None<DeadTag>();

    [Dependency] readonly CustomNavmeshBake? _Navigation;

    readonly List<Vector3> _Way = [];

    public required Variable<Vector3> Output { get; init; }

    /// <summary>
    /// Seconds of the enemy's course to look ahead. Two ships that each made for the other's position would chase each other round an
    /// island.
    /// </summary>
    public float Foresight { get; init; } = 40;

    /// <summary>Metres by which the hunch may be wrong.</summary>
    public Variable<float> Scatter { get; init; } = new(0);

    protected override bool Do()
    {
        var enemy = FirstReached(mustBeHittable: true);
        if (enemy.IsNull)
            enemy = FirstReached(mustBeHittable: false);
        if (!World.TryGetPosition(enemy, out var place))
            return false;
        var ahead = place + World.VelocityOf(enemy) * Foresight;
        Output.Value = ahead.WithY(0) + Tree.Random.InsideUnitCircle().AtHeight(0) * Scatter.Value;
        return true;
    }

    Entity FirstReached(bool mustBeHittable)
    {
        var first = Entity.Null;
        float shortest = float.PositiveInfinity;
        foreach (var ship in World.Each(_Ships))
        {
            bool isWanted = World.AreEnemies(Unit, ship) && (!mustBeHittable || World.CanAimAt(Unit, ship));
            if (!isWanted)
                continue;

            float way = SailingDistanceTo(ship);
            if (way < shortest)
            {
                first = ship;
                shortest = way;
            }
        }

        return first;
    }

    /// <summary>Metres to sail, round the land.</summary>
    float SailingDistanceTo(Entity ship)
    {
        if (_Navigation?.Mesh is not { } mesh)
            return World.Distance(Unit, ship);

        mesh.Sample(World.PositionOf(Unit), float.PositiveInfinity, out var from);
        mesh.Sample(World.PositionOf(ship), float.PositiveInfinity, out var to);
        if (!mesh.CalculatePath(from, to, _Way))
            return World.Distance(Unit, ship);

        float way = 0;
        for (int corner = 1; corner < _Way.Count; corner++)
            way += Vector3.Distance(_Way[corner - 1], _Way[corner]);
        return way;
    }
}

/// <summary>
/// A place behind the foremost friend that can draw fire. It fails unless the unit is so far ahead that the enemy would fire at it
/// instead.
/// </summary>
public sealed class BehindTheLinePosition : InstantAction
{
    static readonly Query _Ships = Query.All<MainPawnTag, WorldMatrix>().None<DeadTag, ShipDiveData>();

    public required Variable<Vector3> Output { get; init; }

    /// <summary>Metres from the nearest enemy beyond which the unit may lead.</summary>
    public required float Danger { get; init; }

    /// <summary>Metres behind the friend.</summary>
    public required float Depth { get; init; }

    protected override bool Do()
    {
        var enemy = World.NearestEnemyOf(Unit, _Ships);
        if (enemy.IsNull || World.Distance(Unit, enemy) > Danger)
            return false;
        var friend = World.NearestEnemyOf(enemy, _Ships, except: Unit);
        if (friend.IsNull || World.Distance(friend, enemy) < World.Distance(Unit, enemy))
            return false;

        var line = World.PositionOf(friend);
        Output.Value = line + (line - World.PositionOf(enemy)).Normalized() * Depth;
        return true;
    }
}

/// <summary>
/// Moves a place that lies far out in towards the middle of the map. Ships that circle or flee into opposite corners would sail for
/// minutes before they meet again.
/// </summary>
public sealed class KeepNearMiddle : InstantAction
{
    public required Variable<Vector3> Position { get; init; }

    /// <summary>A place may lie as far out as this unit does.</summary>
    public required Variable<EntityAIData> Target { get; init; }

    /// <summary>Metres from the middle.</summary>
    public required float MaxDistance { get; init; }

    protected override bool Do()
    {
        float target = World.TryGetPosition(Target.Value.Entity, out var place) ? place.XZ().Length() : 0;
        float most = MathF.Max(MaxDistance, target);
        float distance = Position.Value.XZ().Length();
        if (distance > most)
            Position.Value *= most / distance;
        return true;
    }
}

/// <summary>
/// Moves a place that lies further from the target than the unit does back abeam of it. A ship that is within its range already would
/// otherwise turn its stern on the enemy to reach a wider circle.
/// </summary>
public sealed class HoldDistance : InstantAction
{
    public required Variable<Vector3> Position { get; init; }
    public required Variable<EntityAIData> Target { get; init; }

    protected override bool Do()
    {
        if (!World.TryGetPosition(Unit, out var unit) || !World.TryGetPosition(Target.Value.Entity, out var target))
            return false;
        var away = (unit - target).WithY(0).Normalized();
        Position.Value -= away * MathF.Max(Vector3.Dot(Position.Value - unit, away), 0);
        return true;
    }
}

/// <summary>Moves a place onto the nearest navigable water, and fails if the unit is then practically there already.</summary>
public sealed class KeepOnWater : InstantAction
{
    /// <summary>Metres that a place on land is moved beyond the shore: a ship that arrives bow on needs room to turn away.</summary>
    const float SeaRoom = 35;

    [Dependency] readonly CustomNavmeshBake? _Navigation;

    public required Variable<Vector3> Position { get; init; }
    public float MinDistance { get; init; }

    protected override bool Do()
    {
        if (_Navigation?.Mesh is not { } mesh || !World.TryGetPosition(Unit, out var unit))
            return false;
        var wanted = Position.Value.WithY(0);
        if (!mesh.Sample(wanted, maxDistance: 0, out var onWater))
            mesh.Sample(onWater + (onWater - wanted).Normalized() * SeaRoom, float.PositiveInfinity, out onWater);
        Position.Value = onWater;
        return Vector3.Distance(onWater, unit) >= MinDistance;
    }
}

/// <summary>Steps along a direction to the first place with open water ahead of it. It waits while the ship is to lie still.</summary>
public sealed class FindPositionForDirectMove : UnitAction
{
    const int MaxSteps = 200;

    /// <summary>Metres: the height from which it looks for land below a place, and the water that must be open ahead of it.</summary>
    const float SoundingHeight = 100, OpenAhead = 20;

    public required Variable<Vector3> TargetDirection { get; init; }
    public required Variable<Vector3> TargetPosition { get; init; }
    public Variable<float> PreferredSpeed { get; init; } = new(1);

    /// <summary>Metres at full speed.</summary>
    public required float Step { get; init; }

    protected override void OnUpdate()
    {
        if (PreferredSpeed.Value == 0 || !World.TryGetPosition(Unit, out var place))
            return;
        var direction = TargetDirection.Value;
        for (int step = 0; step < MaxSteps; step++)
        {
            place += direction * Step * PreferredSpeed.Value;
            if (MeetsLand(place + Vectors.Up * SoundingHeight, place) || MeetsLand(place, place + direction * OpenAhead))
                continue;
            TargetPosition.Value = place;
            End(true);
            return;
        }

        End(false);
    }

    bool MeetsLand(Vector3 from, Vector3 to) => World.Bodies.CastRay(from, to, UnitReadings.Land, out _);
}
