using Vantor.Bodies;

namespace Zeph.Weapons.Targeting;

/// <summary>Finds for each own pawn the enemy under its sight, and the point of the world that the sight points at.</summary>
public sealed class FocusSystem : EntitySystem
{
    const float SightLength = 10_000;

    /// <summary>Metres below a target's aim point from which the sight points at the water before it instead.</summary>
    const float HeightTolerance = 0.85f;

    /// <summary>
    /// Metres over the sea by which a sight may lead its target. Further off it points at something else, such as where a ship has vanished
    /// in smoke.
    /// </summary>
    internal const float MaxLead = 25;

    /// <summary>Metres by which the sight must reach the water before a body to count as pointing at the water.</summary>
    const float WaterMargin = 1;

    static readonly Query _Dead = Query.All<TargetData, LocalTag, DeadTag>().None<KamikazeTag>();

    static readonly Query _Living =
        Query.All<TargetData, LocalTag, SightData, FocusingData, PossibleTarget>().None<KamikazeTag, DeadTag>();

    protected override void OnUpdate()
    {
        foreach (var wreck in World.Each(_Dead))
            World.Get<TargetData>(wreck).Target = Entity.Null;

        foreach (var pawn in World.Each(_Living))
        {
            if (!World.IsDue(pawn) || IsWingman(pawn))
                continue;

            var sight = World.Get<SightData>(pawn);
            ref var aim = ref World.Get<TargetData>(pawn);
            aim.Target = World.EnemyInSight(pawn, World.Get<FocusingData>(pawn).FocusingTargetLayers, aim.Target);
            aim.TargetPosition = aim.Target.IsNull ? GetFreePosition(pawn, sight, height: 0) : GetFocusPosition(pawn, sight, aim.Target);
        }
    }

    /// <summary>A wingman has its leader's target. One of its own in between would restart the lock of its weapons.</summary>
    bool IsWingman(Entity pawn) => World.Has<SquadronMemberTag>(pawn) && !World.Has<SquadronLeaderTag>(pawn);

    /// <summary>A sight that passes beside or above its target still uses the target's distance, so the player can lead a ship.</summary>
    Vector3 GetFocusPosition(Entity pawn, in SightData sight, Entity target)
    {
        if (Cast(sight, SightLength, PhysicsCategoryConfig.TargetsCast, out var hit) && hit.Entity == target)
            return hit.Point;

        var aimPoint = World.AimPointOf(target, sight);
        var line = new Ray(sight.Position, sight.Forward);
        float depth = Vector3.Dot(line.Direction, aimPoint - sight.Position);
        var abeam = line.At(depth);
        if (Vector2.Distance(abeam.XZ(), aimPoint.XZ()) > MaxLead)
            return GetFreePosition(pawn, sight, height: 0);
        if (depth > 0 && abeam.Y >= aimPoint.Y - HeightTolerance)
            return abeam;

        return GetFreePosition(pawn, sight, World.PositionOf(target).Y);
    }

    /// <summary>Where the sight first meets a body or the level of this height; failing both, a point far away.</summary>
    Vector3 GetFreePosition(Entity pawn, in SightData sight, float height)
    {
        var line = new Ray(sight.Position, sight.Forward);
        float toLevel = Maths.Approximately(line.Direction.Y, 0) ? 0 : (height - sight.Position.Y) / line.Direction.Y;
        float reach = toLevel > 0 ? Math.Min(toLevel + WaterMargin, SightLength) : SightLength;
        if (Cast(sight, reach, PhysicsCategoryConfig.TargetWithGroundCast, out var hit) && hit.Entity != pawn)
            return hit.Point;
        if (toLevel > 0)
            return line.At(toLevel);

        bool aimsAtSky = (World.Get<FocusingData>(pawn).FocusingTargetLayers & FocusLayerType.Air) != 0;
        return aimsAtSky ? line.At(SightLength) : line.At(SightLength).WithY(0);
    }

    bool Cast(in SightData sight, float reach, uint categories, out RayHit hit) =>
        World.Bodies.CastRay(sight.Position, sight.Position + sight.Forward * reach, CollisionFilter.Against(categories), out hit);
}
