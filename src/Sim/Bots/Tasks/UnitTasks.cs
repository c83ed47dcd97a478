using Vantor.Behaviour;
using Vantor.Bodies;

namespace Zeph.Bots.Tasks;

// Any entity on a blackboard may have sunk since the last tick, so no task takes a component for granted.

/// <summary>An action of the unit that its tree drives.</summary>
public abstract class UnitAction : ActionTask
{
    [Dependency] protected readonly World World = null!;

    public required Variable<EntityAIData> ControlledEntity { get; init; }

    protected Entity Unit => ControlledEntity.Value.Entity;
}

/// <summary>An action that succeeds or fails in the tick in which it starts.</summary>
public abstract class InstantAction : UnitAction
{
    protected abstract bool Do();

    protected sealed override void OnStart() => End(Do());
}

/// <summary>A question about the unit that its tree drives.</summary>
public abstract class UnitCondition : ConditionTask
{
    [Dependency] protected readonly World World = null!;

    public required Variable<EntityAIData> ControlledEntity { get; init; }

    protected Entity Unit => ControlledEntity.Value.Entity;
}

/// <summary>What many tasks ask about units. One that is gone has no place, no speed and no health.</summary>
static class UnitReadings
{
    public static CollisionFilter Land => CollisionFilter.Against(PhysicsCategoryConfig.Ground);

    public static bool TryGetPosition(this World world, Entity unit, out Vector3 position)
    {
        bool isPlaced = world.TryGet(unit, out WorldMatrix matrix);
        position = matrix.Position;
        return isPlaced;
    }

    /// <summary>NaN, for which every comparison is false, when either is gone.</summary>
    public static float Distance(this World world, Entity one, Entity other) =>
        world.TryGetPosition(one, out var from) && world.TryGetPosition(other, out var to) ? Vector3.Distance(from, to) : float.NaN;

    /// <summary>Seen or not; the null entity when none is left.</summary>
    public static Entity NearestEnemyOf(this World world, Entity unit, Query kind, Entity except = default)
    {
        var nearest = Entity.Null;
        foreach (var other in world.Each(kind))
        {
            bool isWanted = other != except && world.AreEnemies(unit, other);
            if (isWanted && (nearest.IsNull || world.Distance(unit, other) < world.Distance(unit, nearest)))
                nearest = other;
        }

        return nearest;
    }

    public static float HealthShare(this World world, Entity unit) =>
        world.TryGet(unit, out HealthData health) && health.MaxHealth > 0 ? health.RawHealth / health.MaxHealth : 0;

    /// <summary>The health that the room knows. For the player's ship, what will be left when all that flies at it has hit.</summary>
    public static float PredictedHealthShare(this World world, Entity unit) =>
        world.TryGet(unit, out HealthData health) && health.MaxHealth > 0 ? health.PredictedHealth / health.MaxHealth : 0;

    /// <summary>Whether any weapon of the unit can be aimed at the target where it is now: on the water, below it or aloft.</summary>
    public static bool CanAimAt(this World world, Entity unit, Entity target) =>
        world.TryGet(unit, out GeneralFocusingData focusing) && world.IsInLayers(target, focusing.FocusingTargetLayers);

    /// <summary>The input that a player's controls would write: x is the rudder and y the throttle.</summary>
    public static void Drive(this World world, Entity unit, Vector2 input)
    {
        if (world.Has<MoveData>(unit) && float.IsFinite(input.X + input.Y))
            world.Get<MoveData>(unit).Value = input;
    }

    public static bool PullTrigger(this World world, Entity unit, bool fire)
    {
        if (!world.Has<FireData>(unit))
            return false;
        world.Get<FireData>(unit).Fire = fire;
        return true;
    }

    public static void Look(this World world, Entity unit, Vector3 from, Vector3 direction)
    {
        if (world.Has<SightData>(unit))
            world.Get<SightData>(unit) = SightData.Along(from, direction);
    }
}
