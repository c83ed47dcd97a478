using Vantor.Bodies;
using Zeph.Projectiles.Flight;

namespace Zeph.Projectiles.Casting;

/// <summary>Finds what a projectile strikes in each step, or else the enemy near enough to set off its fuse.</summary>
public sealed class ProjectileCastHitSystem : EntitySystem
{
    /// <summary>For a fuse, the water begins at this height.</summary>
    const float FuseWaterline = -1;

    static readonly Query _Cast = FlightExtensions.Flying
        .And<PhysicsCollisionData, ProjectileSplashDetectionData>()
        .And<ProjectilePairData>()
        .None<DelayCastingHitData>();

    readonly List<Overlap> _Near = [];
    readonly BodyGrid?[] _Enemies = new BodyGrid?[byte.MaxValue + 1];
    BodyGrid _Solid = null!;

    /// <summary>The projectile whose fuse is being tried; a field, so that the delegate below is allocated only once.</summary>
    Entity _Fused;

    Func<Entity, bool> SetsOffFuse => field ??= body => World.SetsOff(_Fused, body);

    protected override void OnCreate() =>
        _Solid = World.Bodies.Grid(CollisionFilter.Against(~PhysicsCategoryConfig.Projectile));

    protected override void OnUpdate()
    {
        var collisions = World.Column<PhysicsCollisionData>();
        var fuses = World.Column<ProjectileSplashDetectionData>();
        foreach (var projectile in World.Each(_Cast))
        {
            var steps = World.StepsOf(projectile);
            var categories = collisions[projectile];
            var fuse = fuses[projectile];
            _Fused = projectile;
            if (steps.Count == 0 || !IsNearAnything(steps, categories, fuse))
                continue;

            var filter = new CollisionFilter(categories.BelongsTo, categories.CollidesWith);
            for (int step = 0; step < steps.Count; step++)
                if (!TryStrike(projectile, steps, step, filter) && fuse.SplashDetectionRadius > 0)
                    Burst(projectile, steps, step, fuse, filter);
        }
    }

    /// <summary>Most projectiles are in empty air most of the time: one look at the box around their steps saves all casts.</summary>
    bool IsNearAnything(FlightSteps steps, PhysicsCollisionData categories, ProjectileSplashDetectionData fuse)
    {
        Vector3 low = steps.StartOf(0).Position, high = low;
        for (int step = 0; step < steps.Count; step++)
        {
            Vector3 start = steps.StartOf(step).Position, end = steps.ReachOf(step);
            low = Vector3.MinNative(low, Vector3.MinNative(start, end));
            high = Vector3.MaxNative(high, Vector3.MaxNative(start, end));
        }

        if (_Solid.MayBeIn(low, high, categories.CollidesWith))
            return true;

        var reach = new Vector3(fuse.SplashDetectionRadius);
        bool meetsProjectiles = (categories.CollidesWith & PhysicsCategoryConfig.Projectile) != 0;
        return (meetsProjectiles || fuse.SplashDetectionRadius > 0)
            && EnemiesOf(World.TeamOf(_Fused)).MayBeIn(low - reach, high + reach);
    }

    /// <summary>Most projectiles with a fuse are bodies themselves, amid their salvo, so each team has a grid without its own.</summary>
    BodyGrid EnemiesOf(byte team) => _Enemies[team] ?? AddGridOfEnemies(team);

    BodyGrid AddGridOfEnemies(byte team) =>
        _Enemies[team] = World.Bodies.Grid(Blast.Filter, body => World.IsLivingEnemy(body, team));

    bool TryStrike(Entity projectile, FlightSteps steps, int step, CollisionFilter filter)
    {
        if (!World.Bodies.CastRay(steps.StartOf(step).Position, steps.ReachOf(step), filter, out var hit) || !CanStrike(projectile, hit))
            return false;

        var impact = new Impact(hit.Point, hit.Category, hit.Normal, hit.Entity);
        World.EndFlight(projectile, step, impact, ticks: (int)(hit.Fraction * steps.TicksOf(step)));
        return true;
    }

    /// <summary>
    /// Land stops everything. An allied ship does too, though it takes no damage; but a player's own units let their shots pass, since the
    /// escorts keep station right beside the tubes.
    /// </summary>
    bool CanStrike(Entity projectile, in RayHit hit)
    {
        if (hit.Category == PhysicsCategoryConfig.Ground)
            return true;

        var body = hit.Entity;
        bool isAlliedProjectile = World.Has<ProjectileTag>(body) && World.IsOfSameTeam(projectile, body);
        return World.Has<HitableTag>(body) && !isAlliedProjectile && !World.IsOfSamePlayer(projectile, body)
            && body != World.Get<SourceData>(projectile).Source;
    }

    /// <summary>Only what the projectile could strike sets off its fuse: a heavy missile is not spent on a missile that flies past.</summary>
    void Burst(Entity projectile, FlightSteps steps, int step, ProjectileSplashDetectionData fuse, CollisionFilter filter)
    {
        bool isUnderWater = steps.StartOf(step).Position.Y <= FuseWaterline;
        var medium = isUnderWater ? RadiusDetectionHitType.UnderWater : RadiusDetectionHitType.OverWater;
        var end = steps.ReachOf(step);
        var targets = filter with { CollidesWith = filter.CollidesWith & PhysicsCategoryConfig.SplashCast };
        if ((fuse.SplashType & medium) != 0 && World.Bodies.OverlapSphere(end, fuse.SplashDetectionRadius, targets, _Near, SetsOffFuse))
            World.EndFlight(projectile, step, new Impact(end, isUnderWater ? PhysicsCategoryConfig.Ocean : PhysicsCategoryConfig.Ship));
    }
}
