using Vantor.Bodies;

namespace Zeph.Weapons.Targeting;

/// <summary>Finds for each own pawn the enemy under its sight, and the point of the world that the sight means.</summary>
public sealed class FocusSystem : EntitySystem
{
    /// <summary>The score by which another target must beat the present one.</summary>
    const float StickyFactor = 0.15f;

    /// <summary>The share of the zoom's narrowing that the window does not follow.</summary>
    const float ZoomRelief = 0.75f;

    const float SightLength = 10_000;

    /// <summary>Metres below a target's aim point from which the sight means the water before it.</summary>
    const float HeightTolerance = 0.85f;

    /// <summary>Metres by which the sight must reach the water before a body, to mean the water.</summary>
    const float WaterMargin = 1;

    static readonly SightWindow _Window = new(HalfWidth: 20, HalfHeight: 10);

    static readonly Query _Dead = Query.All<TargetData, LocalTag, DeadTag>().None<KamikazeTag>();

    static readonly Query _Living =
        Query.All<TargetData, LocalTag, SightData, FocusingData, PossibleTarget>().None<KamikazeTag, DeadTag>();

    protected override void OnUpdate()
    {
        foreach (var wreck in World.Each(_Dead))
            World.Get<TargetData>(wreck).Target = Entity.Null;

        foreach (var pawn in World.Each(_Living))
        {
            if (!World.IsDue(pawn))
                continue;

            var sight = World.Get<SightData>(pawn);
            var window = _Window.Scaled(float.Lerp(SightWindow.ZoomShareOf(World, pawn), 1, ZoomRelief));
            ref var aim = ref World.Get<TargetData>(pawn);
            aim.Target = GetFocusTarget(pawn, sight, window, aim.Target);
            aim.TargetPosition = aim.Target.IsNull ? GetFreePosition(pawn, sight, height: 0) : GetFocusPosition(pawn, sight, aim.Target);
        }
    }

    Entity GetFocusTarget(Entity pawn, in SightData sight, SightWindow window, Entity current)
    {
        var layers = World.Get<FocusingData>(pawn).FocusingTargetLayers;
        var best = new BestCandidate();
        foreach (var possible in World.Buffer<PossibleTarget>(pawn))
        {
            var candidate = possible.Entity;
            if (!CanBeFocused(candidate, layers) || !World.AreEnemies(pawn, candidate))
                continue;

            var way = World.AimPointOf(candidate, sight) - sight.Position;
            float distance = way.Length();
            if (distance > SightWindow.DetectionDistance || Vector3.Dot(sight.Forward, way) <= 0)
                continue;

            bool isCurrent = candidate == current;
            float sideways = SightWindow.AngleAlong(sight.Right, way);
            float upwards = SightWindow.AngleAlong(sight.Up, way);
            if (sideways > window.HalfWidth || upwards > window.HeightFor(isCurrent))
                continue;

            float bonus = isCurrent ? StickyFactor : 0;
            best.Offer(candidate, SightWindow.DistanceScore(distance) + window.AngleScore(sideways, upwards) + bonus);
        }

        return best.Entity;
    }

    /// <remarks>Missiles are most of what a pawn sees in a fight, so they go first.</remarks>
    bool CanBeFocused(Entity candidate, FocusLayerType layers) =>
        !World.Has<ProjectileTimings>(candidate)
        && World.IsInLayers(candidate, layers)
        && World.Has<WorldMatrix>(candidate)
        && !World.Has<FocusDisableTag>(candidate);

    /// <summary>A sight that passes beside or above its target still means the target's distance: so the player leads a ship.</summary>
    Vector3 GetFocusPosition(Entity pawn, in SightData sight, Entity target)
    {
        if (Cast(sight, SightLength, PhysicsCategoryConfig.TargetsCast, out var hit) && hit.Entity == target)
            return hit.Point;

        var aimPoint = World.AimPointOf(target, sight);
        var line = new Ray(sight.Position, sight.Forward);
        float depth = Vector3.Dot(line.Direction, aimPoint - sight.Position);
        if (depth > 0 && line.At(depth).Y >= aimPoint.Y - HeightTolerance)
            return line.At(depth);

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
        World.Bodies.Ray(sight.Position, sight.Position + sight.Forward * reach, CollisionFilter.Against(categories), out hit);
}
