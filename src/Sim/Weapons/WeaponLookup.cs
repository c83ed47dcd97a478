namespace Zeph.Weapons;

/// <summary>Look-ups that several systems need for weapons.</summary>
public static class WeaponLookup
{
    /// <summary>The pawn's group with this number, or the null entity.</summary>
    public static Entity GroupOf(this World world, Entity pawn, int groupId)
    {
        foreach (var group in world.Buffer<SocketGroupElementData>(pawn))
        {
            if (world.Get<SocketGroupId>(group.Entity).Id == groupId)
                return group.Entity;
        }

        return Entity.Null;
    }

    /// <summary>The pawn's selected group; the null entity without one, or without the pawn.</summary>
    public static Entity SelectedGroupOf(this World world, Entity pawn) =>
        world.TryGet(pawn, out SelectedWeaponGroupData selected) ? world.GroupOf(pawn, selected.Id) : Entity.Null;

    /// <summary>The weapon that represents its group; the null entity for an empty one.</summary>
    public static Entity FirstWeaponOf(this World world, Entity group) =>
        world.TryGetBuffer<SocketItemElementData>(group, out var weapons) && weapons is [var first, ..] ? first.Entity : Entity.Null;

    /// <summary>Whether the unit's trigger fires the group's weapons: they are no launchers, and nothing else fires them.</summary>
    public static bool IsFiredByHand(this World world, Entity group) =>
        !world.Has<VehicleSocketGroup>(group) && !world.Has<AutoFireWeaponTag>(group)
        && !world.Has<HiddenWeaponTag>(world.FirstWeaponOf(group));

    /// <summary>Whether the projectile comes from a weapon that chooses its own targets.</summary>
    public static bool IsFiredAutomatically(this World world, Entity projectile) =>
        world.TryGet(projectile, out SourceData source) && world.Has<AutoFireWeaponTag>(source.WeaponSource);

    /// <summary>Whether a weapon or launcher has a round that it could fire at once.</summary>
    public static bool IsLoaded(this World world, Entity item) =>
        world.TryGet(item, out WeaponMagasinData magazine) && magazine.CurrentMagasin > 0
        && world.TryGet(item, out RechargingData timers) && !timers.IsRecharging;

    /// <summary>
    /// Whether a group's guns turn towards a point that none of them can ever reach, near or far: it takes a turn of the ship, not patience.
    /// </summary>
    public static bool IsOutOfArc(this World world, Entity group)
    {
        if (world.Get<WeaponGroupStatusData>(group).Status is not (WeaponStatus.Aiming or WeaponStatus.OutOfRange))
            return false;
        foreach (var weapon in world.Buffer<SocketItemElementData>(group))
        {
            if (!world.TryGet(weapon.Entity, out RotationData traverse) || traverse.Covers(traverse.AimRotationAngle))
                return false;
        }

        return true;
    }

    /// <summary>Whether a weapon's mount lets it turn towards a place.</summary>
    public static bool CanTurnTo(this World world, Entity weapon, Vector3 place)
    {
        if (!world.TryGet(weapon, out RotationData traverse))
            return true;
        var mount = world.Get<WorldMatrix>(weapon);
        return traverse.Covers(Maths.DeltaAngle(mount.Forward.Heading(), (place - mount.Position).Heading()));
    }

    /// <summary>Whether a group could never fire at what its pawn aims at, unless that or the pawn moves.</summary>
    public static bool IsOutOfReach(this World world, Entity group) =>
        world.TryGet(group, out WeaponGroupStatusData state)
        && (state.Status is WeaponStatus.Blocked or WeaponStatus.OutOfRangeBlock || world.IsOutOfArc(group));

    /// <summary>Metres a second; 0 for a weapon that fires no projectile.</summary>
    public static float ProjectileSpeedOf(this World world, Entity weapon) =>
        world.TryGet(weapon, out FiredProjectileData fired) && world.TryGet(fired.ProjectileEntity, out SpeedData flight)
            ? flight.Speed
            : 0;

    /// <summary>Whether a target is in one of these layers: on the water, below it or aloft.</summary>
    public static bool IsInLayers(this World world, Entity target, FocusLayerType layers) =>
        world.TryGet(target, out FocusData focus) && (focus.FocusLayer & layers) != 0;

    /// <summary>
    /// The point that a group is to hit. Heavy rockets fly to a place. Null without an aim, or for a target that has just gone.
    /// </summary>
    public static Vector3? AimPointOf(this World world, Entity group)
    {
        if (!world.TryGet(group, out TargetData aim))
            return null;
        if (aim.Target.IsNull || world.Has<HeavyRocketData>(group))
            return aim.TargetPosition;
        return world.TryGet(aim.Target, out WorldMatrix place) ? place.Position : null;
    }

    /// <summary>A pawn without sectors sends its torpedo spreads over the bow.</summary>
    public static SectorCrosshairData SectorCrosshairOf(this World world, Entity pawn) => world.TryGet(pawn, out SectorCrosshairData own)
        ? own
        : new SectorCrosshairData { Direction = world.Get<TransformData>(pawn).Forward.WithY(0).Normalized() };
}
