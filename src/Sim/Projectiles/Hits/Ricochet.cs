namespace Zeph.Projectiles.Hits;

/// <summary>Whether a shell glances off, and where to. The flatter it strikes, the likelier; one that strikes square never does.</summary>
static class Ricochet
{
    public static RicochetData? Roll(World world, in HitData hit)
    {
        var projectile = hit.ProjectileEntity;
        var velocity = world.Get<VelocityData>(projectile).Velocity;
        if (!world.TryGet(hit.Target, out RicochetChanceData armour) || velocity == Vector3.Zero)
            return null;

        // The hit has its own dice, so that it ends the same way on every client, whatever else has been rolled.
        long projectileId = world.Get<GameEntityId>(projectile).Id;
        var dice = new SeededRandom(projectileId << 32 | (uint)hit.ShootTimestamp);
        float flatness = 1 - MathF.Abs(Vector3.Dot(velocity.Normalized(), hit.HitNormal));
        if (!dice.Chance(armour.Chance * (1 - world.Get<PenetrationChanceData>(projectile).Chance) * flatness))
            return null;

        return new RicochetData
        {
            Source = hit.Source,
            WeaponSource = hit.WeaponSource,
            Velocity = Deflect(velocity, hit.HitNormal, world.Singleton<RicochetInfoData>(), ref dice),
            ProjectileId = NextIdOf(world, hit.WeaponSource),
        };
    }

    /// <summary>The mirrored velocity, slowed and turned aside; the further it strays, the more speed it loses.</summary>
    static Vector3 Deflect(Vector3 velocity, Vector3 normal, in RicochetInfoData settings, ref SeededRandom dice)
    {
        float kept = dice.Range(1 - settings.MaxRandomDecelerationFactor, 1 - settings.MinRandomDecelerationFactor);
        float stray = dice.Range(0, settings.MaxAngleDeviation);
        float spin = dice.Range(0, 360f);
        float share = Maths.Clamp01(kept - settings.MaxAngleDecelerationFactor * (stray / settings.MaxAngleDeviation));

        var mirrored = Vector3.Reflect(velocity, normal);
        var tilted = Rotations.AngleAxis(stray, mirrored.Perpendicular()).Rotate(mirrored);
        var strayed = Rotations.AngleAxis(spin, mirrored).Rotate(tilted);

        // After a flat hit that may lead back into the plate.
        bool leaves = Vector3.Dot(strayed, normal) > 0;
        return (leaves ? strayed : Vector3.Reflect(strayed, normal)) * share;
    }

    static uint NextIdOf(World world, Entity weapon)
    {
        if (!world.TryGetBuffer<ShootPivotElement>(weapon, out var muzzles) || muzzles.IsEmpty)
            return 0;

        var muzzle = muzzles[world.Get<ShootingStatusData>(weapon).NextPivotIndex % muzzles.Count].Entity;
        return world.Get<GameEntityId>(muzzle).Id + world.Get<LastAllocatedId>(muzzle).AllocateId();
    }
}
