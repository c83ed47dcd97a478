using Quill.EcsView;
using Vantor.Bodies;
using Zeph.Items.Records;

namespace Zeph.Prefabs;

/// <summary>The template of every family of projectiles.</summary>
static class ProjectilePrefabs
{
    /// <summary>Much larger than a rocket's body: point defence leads along a straight line, while a rocket dives and weaves.</summary>
    const float ShootableRadius = 2;

    const float VisibleRadius = 0.4f;

    static readonly (ProjectileTargets Target, uint Category)[] _Categories =
    [
        (ProjectileTargets.Projectile, PhysicsCategoryConfig.Projectile),
        (ProjectileTargets.Ship, PhysicsCategoryConfig.Ship),
        (ProjectileTargets.Ground, PhysicsCategoryConfig.Ground),
        (ProjectileTargets.Helicopter, PhysicsCategoryConfig.Helicopter),
        (ProjectileTargets.Airplane, PhysicsCategoryConfig.Airplane),
        (ProjectileTargets.LandingVehicle, PhysicsCategoryConfig.LandingVehicle),
    ];

    [TemplateFamily(PrefabPaths.Projectiles)]
    static IEnumerable<Template> All() => ItemCatalogue.Shipped.Projectiles
        .Select(projectile => PrefabParts.Prefab(PrefabPaths.Projectiles + projectile.Id, root => Fill(root, projectile)));

    static void Fill(SceneObject root, ProjectileRecord projectile)
    {
        var kind = KindOf(projectile);
        kind.Speed = projectile.Speed;
        kind.MaxDeltaTime = projectile.MaxDeltaTime;
        kind.MaxWaterDive = projectile.MaxWaterDive;
        kind.VirtualOffset = projectile.VirtualOffset;
        kind.CollidesWith = _Categories
            .Where(pair => projectile.CollidesWith.HasFlag(pair.Target))
            .Aggregate(0u, (mask, pair) => mask | pair.Category);
        if (kind is GuidedProjectileAuthoring guided)
            Steer(guided, projectile.Guidance ?? throw new PlainException("Its file has no guidance."));
        root.Add(kind);
        root.Add(new ManualViewAuthoring { Id = ViewIds.Of(projectile.Id) });
        if (!projectile.Destroyable && !projectile.Visible)
            return;

        float radius = projectile.Destroyable ? ShootableRadius : VisibleRadius;
        root.Add<Authoring>(projectile.Destroyable ? new DestroyableProjectileAuthoring() : new VisibleProjectileAuthoring());
        root.AddCollider(ColliderShape.Sphere(radius), PhysicsCategoryConfig.Projectile, CollisionResponse.QueriesOnly);
        root.AddAimRail(2 * radius, height: 0);
    }

    static BaseProjectileAuthoring KindOf(ProjectileRecord projectile) => projectile.Type switch
    {
        ProjectileKind.Bullet => new BulletProjectileAuthoring { GravityFactor = projectile.GravityFactor },
        ProjectileKind.Mortar => new MortarProjectileAuthoring { GravityFactor = projectile.GravityFactor },
        ProjectileKind.Flamethrower => new FlamethrowerProjectileAuthoring { GravityFactor = projectile.GravityFactor },
        ProjectileKind.Airbomb => new AirbombProjectileAuthoring { GravityFactor = projectile.GravityFactor },
        ProjectileKind.Rocket => new RocketProjectileAuthoring { PredictionForce = projectile.Guidance?.PredictionForce ?? 0 },
        ProjectileKind.Torpedo => new TorpedoProjectileAuthoring(),
        ProjectileKind.UnguidedTorpedo => new UnguidedTorpedoProjectileAuthoring(),
        ProjectileKind.NavalMine =>
            new NavalMineProjectileAuthoring { PursueTarget = projectile.PursueTarget, CreateHitDelay = projectile.HitDelay },
        var type => throw new PlainException($"There is no projectile of type {type}."),
    };

    static void Steer(GuidedProjectileAuthoring guided, Guidance guidance)
    {
        guided.AccelerationTime = guidance.AccelerationTime;
        guided.SpeedCurve = CurveThrough(guidance.SpeedCurve);
        guided.HeightCurve = CurveThrough(guidance.HeightCurve);
        guided.HeightScale = guidance.HeightScale;
        guided.OffsetCurve = CurveThrough(guidance.OffsetCurve);
        guided.OffsetScale = guidance.OffsetScale;
        guided.MinRotationSpeedDamping = guidance.MinRotationSpeedDamping;
        guided.MaxRotationSpeedDamping = guidance.MaxRotationSpeedDamping;
    }

    static CubicCurveData CurveThrough(Vector4 values) =>
        new(new(0, values.X), new(1 / 3f, values.Y), new(2 / 3f, values.Z), new(1, values.W));
}
