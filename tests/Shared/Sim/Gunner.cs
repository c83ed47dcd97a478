// The gallery compiles this file too, without the global usings of the simulation's tests.
using MessagePack;
using Quill.Protocol.Configs;
using Quill.Protocol.Messages;
using Quill.Serialization;
using Quill.Signals;
using Vantor.Entities;
using Zeph.Core;
using Zeph.Items;
using Zeph.Items.Records;
using Zeph.Lifecycle;
using Zeph.Projectiles;
using Zeph.Projectiles.Ballistic;
using Zeph.Weapons;

namespace Zeph.Tests.Projectiles;

/// <summary>Fires weapons directly, without spread, reload or lock: it creates the shots that the weapon systems would.</summary>
/// <param name="listed">The battle's weapons; each is entered before its first shot.</param>
public sealed class Gunner(World world, SignalBus bus, WeaponConfigs listed)
{
    const float RunningHeight = -0.4f;

    public static byte[] Encode<T>(T record) => MessagePackSerializer.Serialize(record, MessagePackFormat.Options);

    /// <summary>The ship's weapons whose item id contains this text.</summary>
    public List<Entity> WeaponsOf(Entity ship, string kind) =>
    [
        .. world.Buffer<SocketGroupElementData>(ship).SelectMany(group => world.Buffer<SocketItemElementData>(group.Entity))
            .Select(item => item.Entity).Where(weapon => world.Get<ItemIdData>(weapon).ItemId.Contains(kind, StringComparison.Ordinal)),
    ];

    /// <summary>
    /// Throws for an item that is not a weapon.
    /// </summary>
    public WeaponItem ItemOf(Entity weapon) => (WeaponItem)ItemCatalogue.Shipped.Find(world.Get<ItemIdData>(weapon).ItemId)!;

    /// <summary>The next shot of a weapon at a point; a homing projectile goes for the target.</summary>
    public ShootData Aim(Entity weapon, Vector3 point, Entity target = default)
    {
        List(weapon);
        var muzzles = world.Buffer<ShootPivotElement>(weapon);
        // A reference into the component, so the advance below is stored there. Three muzzles take
        // turns as 0, 1, 2, 0, and aiming alone moves on, even if the shot is never fired.
        ref int next = ref world.Get<ShootingStatusData>(weapon).NextPivotIndex;
        var muzzle = muzzles[next].Entity;
        next = (next + 1) % muzzles.Count;

        var pose = world.Get<WorldMatrix>(muzzle);
        var projectile = world.Get<FiredProjectileData>(weapon).ProjectileEntity;
        var way = point - pose.Position;
        // A rocket whose muzzle points within about 26 degrees of straight up leaves along the
        // muzzle; everything else is laid on the point.
        var direction = world.Has<RocketProjectileTag>(projectile) && pose.Forward.Y > 0.9f ? pose.Forward : Lay(projectile, way);
        // The result is ignored because a target is optional: a shot at a bare point is built in
        // the same way.
        world.TryGet(target, out GameEntityId targetId);
        return new ShootData
        {
            Position = pose.Position,
            Rotation = Rotations.Look(direction).ToEuler(),
            ShootTimestamp = world.Singleton<ServerTime>().ServerTimestamp,
            ProjectileId = world.Get<GameEntityId>(muzzle).Id + world.Get<LastAllocatedId>(muzzle).AllocateId(),
            AttachedData = Attachment(weapon, pose.Position, point, targetId.Id),
        };
    }

    /// <returns>The id of the projectile.</returns>
    public uint Fire(Entity weapon, Vector3 point, Entity target = default) => Fire(Aim(weapon, point, target));

    /// <summary>
    /// Takes a shot as it is, so a test can alter what Aim returned before firing it. The id comes
    /// from the shot itself, not from any answer on the bus.
    /// </summary>
    public uint Fire(ShootData shot)
    {
        bus.FireSignal(shot);
        return shot.ProjectileId;
    }

    /// <summary>The direction of the trajectory towards a point: the low one, except for a mortar.</summary>
    Vector3 Lay(Entity projectile, Vector3 way)
    {
        float speed = world.Get<SpeedData>(projectile).Speed;
        // Without gravity the path is straight, and the formula below would divide by zero.
        // Without speed there is no arc to compute.
        if (!world.TryGet(projectile, out CannonGravityFactor share) || share.Value == 0 || speed == 0)
            return way;

        if (world.Has<MortarProjectileTag>(projectile))
            return Lob.DirectionOf(way, speed, -world.Bodies.Gravity.Y * share.Value);

        // Pull is the downward acceleration as a positive number, and range is the horizontal
        // distance only.
        float pull = -world.Bodies.Gravity.Y * share.Value, range = way.XZ().Length(), square = speed * speed;
        // The smaller root of the ballistic equation, scaled by the range so that it can serve as
        // the height of the direction vector. Speed 100, pull 10 and a level target at 600 give
        // (10000 - 8000) / 10 = 200, a slope of one in three. The point must be within reach, on
        // level ground 1000 in this example; beyond that the root is taken of a negative number
        // and the result is NaN.
        float rise = (square - MathF.Sqrt(square * square - pull * (pull * range * range + 2 * way.Y * square))) / pull;
        return way.WithY(rise);
    }

    /// <summary>
    /// The order matters: a weapon with a detonation height gets the heavy rocket's data whatever
    /// its type. An unguided torpedo gets a level direction, since the height difference to the
    /// point is dropped. Kinds that are not listed send no attachment.
    /// </summary>
    byte[]? Attachment(Entity weapon, Vector3 muzzle, Vector3 point, uint targetId) => ItemOf(weapon).Mechanism switch
    {
        { HeavyRocketDetonationHeight: not null } => Encode(new HeavyRocketShootAttachedData { TargetPosition = point }),
        { Type: WeaponKind.RocketLauncher } => Encode(new RocketShootAttachedData { TargetId = targetId, OffsetFraction = 0.5f }),
        { Type: WeaponKind.TorpedoLauncher } => Encode(new TorpedoShootAttachedData { TargetId = targetId, OffsetFraction = 0.5f }),
        { Type: WeaponKind.UnguidedTorpedoLauncher } => Encode(
            new UnguidedTorpedoShootAttachedData { Direction = (point - muzzle).WithY(0), RootPosition = muzzle, Height = RunningHeight }),
        { Type: WeaponKind.Airbomb } => Encode(new AirbombShootAttachedData { Speed = 20 }),
        _ => null,
    };

    /// <summary>
    /// Does nothing when the id is already listed, so entries from the battle's own configuration
    /// are kept and repeated shots add no duplicates.
    /// </summary>
    void List(Entity weapon)
    {
        uint id = world.Get<GameEntityId>(weapon).Id;
        if (listed.Weapons.Exists(known => known.GameId == id))
            return;

        // The entry is built from the item's catalogue stats, without buffs, and is owned by the
        // pawn that carries the weapon.
        var item = ItemOf(weapon);
        listed.Weapons.Add(new BaseWeaponInfo
        {
            GameId = id,
            WeaponItemId = item.Id,
            OwnerGameId = world.Get<GameEntityId>(world.CarrierOf(weapon)).Id,
            ProjectileMaxHealth = item.Stats.ProjectileHealth,
            ProjectileLifeTime = item.Stats.ProjectileLifeTime,
            Buffs = [],
        });
    }
}
