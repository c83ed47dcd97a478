using Quill.Protocol;

namespace Zeph.Projectiles;

/// <summary>Finds out which of the enemy's projectiles are on their way to a unit.</summary>
public static class ThreatExtensions
{
    /// <summary>Metres between the middle of a ship and a torpedo that passes her closely. The longest ships measure 33 m.</summary>
    const float NearMiss = 20;

    /// <summary>Seconds for which a ship is expected to keep her course.</summary>
    const float Foresight = 15;

    /// <summary>Metres of height. A wing ship glides at one metre, and the torpedoes that run at the surface strike her.</summary>
    const float HitZone = 1.4f;

    /// <summary>Whether the projectile chases this enemy, or will reach her if she keeps her course and speed.</summary>
    public static bool Threatens(this World world, Entity projectile, Entity enemy) =>
        world.AreEnemies(projectile, enemy) && world.IsLiving(enemy)
        && (world.IsGuidedAt(projectile, enemy) || world.WillBlast(projectile, enemy) || world.WillPassClosely(projectile, enemy));

    /// <summary>Whether a torpedo of a spread runs above or below the unit.</summary>
    public static bool PassesInHeight(this World world, Entity torpedo, Vector3 unit) =>
        MathF.Abs(world.PositionOf(torpedo).Y - unit.Y) > HitZone;

    /// <summary>Whether the projectile chases the unit or another of its squadron.</summary>
    static bool IsGuidedAt(this World world, Entity projectile, Entity unit) =>
        world.TryGet(projectile, out ProjectileTrajectorySourceTargetData guidance)
        && world.TryGet(guidance.Target, out GameEntityId target) && world.TryGet(unit, out GameEntityId id)
        && target.Id.GetSquadronId() == id.Id.GetSquadronId();

    /// <summary>Whether a torpedo of a spread will hit the unit or pass her closely.</summary>
    static bool WillPassClosely(this World world, Entity torpedo, Entity unit)
    {
        var middle = world.PositionOf(unit);
        if (!world.Has<UnguidedTorpedoProjectileTag>(torpedo) || world.PassesInHeight(torpedo, middle))
            return false;

        var way = (middle - world.PositionOf(torpedo)).WithY(0);
        var approach = (world.Get<VelocityData>(torpedo).Velocity - world.VelocityOf(unit)).WithY(0);
        float seconds = Vector3.Dot(way, approach) / approach.LengthSquared();
        return seconds is > 0 and < Foresight && Vector3.Distance(way, approach * seconds) < NearMiss;
    }
}
