using Vantor.Bodies;

namespace Zeph.Weapons;

/// <summary>Whether a shot would reach its target if it were fired now: the player's sight shows it, and bots wait for it.</summary>
public static class ShotForecast
{
    const float DeckHeight = 1.5f;

    /// <summary>Metres that are added to half a stick of bombs, for a pilot who looks only a few times a second.</summary>
    const float ReleaseMargin = 2;

    /// <summary>Metres beside the target at which bombs are still worth dropping.</summary>
    const float SideTolerance = 7;

    static readonly CollisionFilter _Land = CollisionFilter.Against(PhysicsCategoryConfig.Ground);

    /// <summary>Whether no land lies between the two decks. The eye sits higher than shells fly, and sees over low islands.</summary>
    public static bool HasLineOfFire(this World world, Entity unit, Entity target) =>
        world.TryGet(unit, out WorldMatrix from) && world.TryGet(target, out WorldMatrix to)
        && !world.Bodies.Ray(OnDeck(from.Position), OnDeck(to.Position), _Land, out _);

    /// <summary>Whether a group's bombs would fall across any enemy that its crew sees. Close by, the sight looks over enemies.</summary>
    public static bool WouldBombsHit(this World world, Entity aircraft, Entity group)
    {
        if (!world.TryGet(group, out FocusingData prey) || !world.TryGetBuffer<PossibleTarget>(aircraft, out var possibleTargets))
            return false;

        var bay = world.FirstWeaponOf(group);
        foreach (var possible in possibleTargets)
        {
            var candidate = possible.Entity;
            bool isPrey = world.TryGet(candidate, out FocusData focus) && (focus.FocusTargetType & prey.FocusingTargetType) != 0
                && world.AreEnemies(aircraft, candidate);
            if (isPrey && world.WouldBombHit(aircraft, bay, candidate))
                return true;
        }

        return false;
    }

    /// <summary>Whether a stick of bombs would fall across the target.</summary>
    public static bool WouldBombHit(this World world, Entity aircraft, Entity bay, Entity target)
    {
        if (!world.TryGet(target, out WorldMatrix place))
            return false;

        var position = world.PositionOf(aircraft);
        var launch = world.VelocityOf(aircraft) * world.Get<SpeedData>(bay).Speed;
        float drop = MathF.Max(position.Y - place.Position.Y, 0);
        float seconds = (launch.Y + MathF.Sqrt(launch.Y * launch.Y + 2 * BodySpace.EarthGravity * drop)) / BodySpace.EarthGravity;
        var miss = position + launch * seconds - (place.Position + world.VelocityOf(target) * seconds);
        var course = launch.WithY(0).Normalized();
        float stickSeconds = world.Get<WeaponMagasinData>(bay).MagasinSize * world.Get<RechargingData>(bay).ShootCooldownTime;
        float halfStick = world.VelocityOf(aircraft).Length() * stickSeconds / 2;
        return MathF.Abs(Vector3.Dot(miss, course)) < halfStick + ReleaseMargin
            && Vectors.ProjectOnPlane(miss.WithY(0), course).Length() < SideTolerance;
    }

    static Vector3 OnDeck(Vector3 position) => position.WithY(MathF.Max(position.Y, DeckHeight));
}
