using Vantor.Bodies;

namespace Zeph.Projectiles;

/// <summary>What all bursts have in common, be it a shell's or a fire ship's.</summary>
public static class Blast
{
    /// <summary>All that a burst can hurt.</summary>
    public static readonly CollisionFilter Filter = new(PhysicsCategoryConfig.Projectile, PhysicsCategoryConfig.SplashCast);

    /// <summary>The share of the damage: all of it up to the inner radius, and falling evenly to nothing at the outer.</summary>
    public static float ShareAt(float distance, float innerRadius, float outerRadius) =>
        outerRadius > innerRadius ? 1 - Maths.InverseLerp(innerRadius, outerRadius, distance) : 1;
}
