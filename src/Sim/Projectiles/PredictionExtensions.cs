namespace Zeph.Projectiles;

/// <summary>A rule of thumb for where to send a heavy rocket.</summary>
public static class PredictionExtensions
{
    const float AimHeight = 1.2f;

    public static Vector3 GetPrediction(this World world, Entity sourceShip, Entity target, Entity weapon)
    {
        var position = world.Get<TransformData>(target).Position;
        var distance = (position - world.PositionOf(sourceShip)).XZ().Length();
        var speed = world.Get<SpeedData>(world.Get<FiredProjectileData>(weapon).ProjectileEntity).Speed;
        var delay = world.Get<ProjectileDelayMovementData>(weapon).DelayTicks.TicksToSeconds();
        return (position + world.VelocityOf(target) * CalculateApproximatedTime(distance, speed, delay)).WithY(AimHeight);
    }

    /// <summary>Seconds of lead: the full estimate up to 100 m, falling to half of it at 500 m.</summary>
    public static float CalculateApproximatedTime(float distance, float speed, float delay) =>
        distance * speed * 0.0016f * Maths.Clamp((900 - distance) / 800, 0.5f, 1) + delay;
}
