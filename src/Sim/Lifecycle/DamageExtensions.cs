namespace Zeph.Lifecycle;

static class DamageExtensions
{
    /// <summary>Shows at once a loss of health that no projectile has caused. A negative one heals.</summary>
    /// <param name="timestamp">The room's time at which it happened.</param>
    /// <param name="place">Where a ship that dies of it founders first; without one, amidships.</param>
    public static void Hurt(this World world, Entity victim, uint sourceId, float amount, int timestamp, Vector3? place = null) =>
        world.Buffer<InputDamage>(victim).Add(new InputDamage
        {
            DamageSourceId = sourceId,
            DamageAmount = amount,
            HitPosition = place ?? world.Get<TransformData>(victim).Position,
            HitTimestamp = timestamp,
            IsLocal = true,
        });

    /// <summary>Has the player of a ship warned that she is taking damage.</summary>
    public static void Alert(this World world, Entity pawn)
    {
        if (world.Has<LocalTag>(pawn) && world.Has<ProjectileDangerAlertData>(pawn))
            world.Get<ProjectileDangerAlertData>(pawn).LastDamageTimestamp = world.Singleton<ServerTime>().ServerTimestamp;
    }
}
