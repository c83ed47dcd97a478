/*
 * Bakes the components by which the movement systems tell shells, flames, mortar shells and bombs
 * apart. Each Bake lets the base add the shared components, then adds a tag and a share of
 * gravity; the movement queries ask for both.
 */
namespace Zeph.Projectiles;

/// <summary>A gun's shell.</summary>
public class BulletProjectileAuthoring : BaseProjectileAuthoring
{
    public float GravityFactor;

    public override void Bake(Baker baker)
    {
        base.Bake(baker);
        baker.Add<CannonProjectileTag>();
        // Lets ProjectileOceanInteractionSystem end the shell when it dives too deep; mortar
        // shells and bombs get no such tag here and sink instead.
        baker.Add<ProjectileWaterCollisionTag>();
        baker.Add(new CannonGravityFactor { Value = GravityFactor });
    }
}

/// <summary>A jet of flame, which flies as a shell does.</summary>
public sealed class FlamethrowerProjectileAuthoring : BulletProjectileAuthoring;

/// <summary>A mortar's shell.</summary>
public sealed class MortarProjectileAuthoring : BaseProjectileAuthoring
{
    public float GravityFactor = 1;

    public override void Bake(Baker baker)
    {
        base.Bake(baker);
        baker.Add<MortarProjectileTag>();
        baker.Add(new CannonGravityFactor { Value = GravityFactor });
    }
}

public sealed class AirbombProjectileAuthoring : BaseProjectileAuthoring
{
    public float GravityFactor = 1;

    public override void Bake(Baker baker)
    {
        base.Bake(baker);
        baker.Add<AirbombProjectileTag>();
        // Must exist before launch, when a real bomb's predicted fall is written into it.
        baker.Add<AirbombInitialData>();
        baker.Add(new CannonGravityFactor { Value = GravityFactor });
    }
}
