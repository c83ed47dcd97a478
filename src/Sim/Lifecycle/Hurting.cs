namespace Zeph.Lifecycle;

static class Hurting
{
    /// <summary>Shows at once a loss of health that no projectile has caused. A negative one heals.</summary>
    /// <param name="timestamp">The room's time at which it happened.</param>
    public static void Hurt(this World world, Entity victim, uint sourceId, float amount, int timestamp) =>
        world.Buffer<InputDamage>(victim).Add(new InputDamage
        {
            DamageSourceId = sourceId,
            DamageAmount = amount,
            HitPosition = world.Get<TransformData>(victim).Position,
            HitTimestamp = timestamp,
            IsLocal = true,
        });
}
