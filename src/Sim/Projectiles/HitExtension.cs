namespace Zeph.Projectiles;

public static class HitExtension
{
    /// <summary>Records a new hit, and that its projectile ends there.</summary>
    public static void CreateHitEntity(this Changes changes, in HitData hit)
    {
        changes.Add(changes.Create(), hit);
        changes.Add(hit.ProjectileEntity, new ProjectileDestroyTransformData { Position = hit.HitPosition });
    }
}
