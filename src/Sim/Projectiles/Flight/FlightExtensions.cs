using MessagePack;
using Quill.Serialization;

namespace Zeph.Projectiles.Flight;

/// <summary>What the systems of all kinds of projectile do alike.</summary>
static class FlightExtensions
{
    /// <summary>Metres from the middle of the map beyond which no honest shot names a place.</summary>
    const float Horizon = 100_000;

    /// <summary>Projectiles that their own movement model flies, and that can still hit something.</summary>
    public static readonly Query Flying = Query.All<SimulationResultData>().None<ProjectileTarget, RemoveTag>();

    public static FlightSteps StepsOf(this World world, Entity projectile) => new(world, projectile);

    /// <summary>Whether an honest shot could name the place; false if a coordinate is not a number.</summary>
    public static bool IsWithinReason(this Vector3 place) => place.LengthSquared() < Horizon * Horizon;

    /// <summary>Puts a projectile that is being made at the place where its flight begins.</summary>
    public static void Place(this Changes changes, Entity projectile, Vector3 position, Quaternion rotation)
    {
        changes.Add(projectile, new TransformData(position, rotation));
        changes.Set(projectile, new ProjectileSpawnTransformData { Position = position, Rotation = rotation });
        changes.Add<ProjectileDestroyTransformData>(projectile);
    }

    /// <summary>Turns the direction of a new projectile into its velocity, and marks it as set up.</summary>
    public static void Launch(this World world, Entity projectile, float speed)
    {
        world.Get<VelocityData>(projectile).Velocity *= speed;
        world.Disable<ShootAttachedData>(projectile);
    }

    /// <summary>Decodes bytes that another client may have written; false if they are not such a record.</summary>
    public static bool TryDecode<T>(this byte[]? bytes, out T record) where T : struct
    {
        record = default;
        if (bytes is null)
            return false;

        try
        {
            record = MessagePackSerializer.Deserialize<T>(bytes, MessagePackFormat.Untrusted);
            return true;
        }
        catch (MessagePackSerializationException)
        {
            return false;
        }
    }

    /// <summary>Removes a projectile that cannot fly, without a hit.</summary>
    public static void Discard(this World world, Entity projectile, string reason)
    {
        Log.Warning($"The projectile {world.Get<GameEntityId>(projectile).Id} is dropped: {reason}.");
        world.Add<RemoveTag>(projectile);
        if (world.Has<ShootAttachedData>(projectile))
            world.Disable<ShootAttachedData>(projectile);
    }

    /// <summary>Records how a flight ends. A later record replaces this one, so a projectile never leaves more than one hit.</summary>
    /// <param name="ticks">From the start of the step to the hit.</param>
    public static void EndFlight(this World world, Entity projectile, int step, in Impact impact, int ticks = 0)
    {
        var steps = world.StepsOf(projectile);
        steps.StopAt(step);
        var hit = world.HitOf(projectile, impact, steps.StartOf(step).ExistenceTimeTicks + ticks);
        world.Add(projectile, new ProjectileEndData { Hit = hit });
    }

    public static HitData HitOf(this World world, Entity projectile, in Impact impact, int ageTicks)
    {
        var source = world.Get<SourceData>(projectile);
        int shotAt = world.Get<ProjectileShootTimestamp>(projectile).ShootTimestamp;
        return new HitData
        {
            Target = impact.Target,
            // A torpedo or a mine can outlast the pawn that fired it, and is then its own source.
            Source = world.Has<TransformData>(source.Source) ? source.Source : projectile,
            WeaponSource = source.WeaponSource,
            ProjectileEntity = projectile,
            HitPosition = impact.Position,
            HitNormal = impact.Normal,
            HitPhysicsCategory = impact.Category,
            HitTimestamp = unchecked(shotAt + ageTicks),
            ShootTimestamp = shotAt,
        };
    }
}

/// <summary>Where and on what a flight ends; a burst has neither normal nor target.</summary>
readonly record struct Impact(Vector3 Position, uint Category, Vector3 Normal = default, Entity Target = default);
