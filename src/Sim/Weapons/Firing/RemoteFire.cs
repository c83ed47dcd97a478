using Zeph.Weapons.Reloading;

namespace Zeph.Weapons.Firing;

/// <summary>Derives the state of another client's weapon from its shots. Apart from that, only the angles of its joints are sent.</summary>
static class RemoteFire
{
    /// <summary>Seconds by which the next shot of a burst may be late.</summary>
    const float Lateness = 0.3f;

    /// <summary>Keeps the weapon firing, as hot and as loaded as on its own client, and selects it if it is fired by hand.</summary>
    public static void FollowShot(this World world, Entity weapon, bool isFake)
    {
        CountRound(world, weapon);
        world.EndShot(weapon, isFake);
        world.Get<ShootingStatusData>(weapon).RemoteFireTime = world.Get<RechargingData>(weapon).ShootCooldownTime + Lateness;
        if (world.Has<ShootDispersionData>(weapon))
            world.Get<ShootDispersionData>(weapon).HasShoot = true;
        if (world.IsFiredByHand(world.OwnerOf(weapon)))
            world.SelectGroupOf(weapon);
    }

    /// <summary>
    /// Rounds may have been missed, or lost by an early reload. So a shot early in a reload counts as the last of the old magazine, and one
    /// late in it as the first of the new.
    /// </summary>
    static void CountRound(World world, Entity weapon)
    {
        ref var magazine = ref world.Get<WeaponMagasinData>(weapon);
        ref var timers = ref world.Get<RechargingData>(weapon);
        if (timers.IsRecharging && timers.RechargeTime < timers.RechargeCooldownTime / 2)
        {
            timers.RechargeTime = 0;
            world.FillMagazine(weapon);
        }

        magazine.CurrentMagasin = Math.Max(magazine.CurrentMagasin - 1, 0);
    }
}
