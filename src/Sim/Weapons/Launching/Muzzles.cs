namespace Zeph.Weapons.Launching;

/// <summary>Where, when and under which id one projectile leaves its weapon.</summary>
readonly record struct Departure(Vector3 Position, Quaternion Rotation, int Timestamp, uint ProjectileId);

/// <summary>What the launches of all kinds of weapon share.</summary>
static class Muzzles
{
    /// <summary>Own weapons that fire in this frame.</summary>
    public static Query Shooting { get; } =
        Query.All<IsShootingTag, ShootingStatusData, WeaponMagasinData, ShootPivotElement, ShootDataPrefabData, LocalTag>();

    /// <summary>Takes a round from the magazine and gives it to the muzzle whose turn it is.</summary>
    /// <returns>Null for a weapon without muzzles, which loses the round.</returns>
    public static Departure? SpendRound(this World world, Entity weapon)
    {
        world.Get<WeaponMagasinData>(weapon).CurrentMagasin--;
        var muzzles = world.Buffer<ShootPivotElement>(weapon);
        if (muzzles.IsEmpty)
            return null;

        ref int next = ref world.Get<ShootingStatusData>(weapon).NextPivotIndex;
        var muzzle = muzzles[next].Entity;
        next = (next + 1) % muzzles.Count;

        var pose = world.Get<TransformViewData>(muzzle);
        uint projectileId = world.Get<GameEntityId>(muzzle).Id + world.Get<LastAllocatedId>(muzzle).AllocateId();
        return new Departure(pose.Position, pose.Rotation, world.Singleton<ServerTime>().ServerTimestamp, projectileId);
    }

    /// <summary>Whether a launcher of guided projectiles may fire: it wastes none on a wreck, but needs no target.</summary>
    public static bool CanLaunchAtTarget(this World world, Entity launcher) =>
        world.HasMuzzle(launcher) && !world.Has<DeadTag>(world.Get<TargetData>(launcher).Target);

    public static bool HasMuzzle(this World world, Entity weapon) => !world.Buffer<ShootPivotElement>(weapon).IsEmpty;

    /// <summary>0 for a weapon without a target.</summary>
    public static uint TargetIdOf(this World world, Entity weapon) =>
        world.TryGet(world.Get<TargetData>(weapon).Target, out GameEntityId target) ? target.Id : 0;

    /// <summary>Leaves the record of a shot, which is sent later in this frame.</summary>
    public static void RecordShot<T>(this World world, Entity weapon, in T record) where T : IComponent =>
        world.Get<T>(world.Instantiate(world.Get<ShootDataPrefabData>(weapon).Prefab)) = record;
}
