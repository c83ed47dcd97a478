namespace Zeph.Weapons.Reloading;

/// <summary>What follows a shot, and the start of a reload, whether the last round or the player caused it.</summary>
static class Reload
{
    /// <summary>Starts the pause before the next shot or, after the last round, the reload.</summary>
    public static void EndShot(this World world, Entity weapon, bool wasFake)
    {
        if (world.Get<WeaponMagasinData>(weapon).CurrentMagasin <= 0)
        {
            world.Get<ShootingStatusData>(weapon).Fire = false;
            world.StartReload(weapon);
            return;
        }

        ref var timers = ref world.Get<RechargingData>(weapon);
        if (!wasFake)
            timers.ShootWaitTime = timers.ShootCooldownTime;
        if (!world.Has<FakeShotRechargingData>(weapon))
            return;

        ref var fake = ref world.Get<FakeShotRechargingData>(weapon);
        fake.FakeCooldownTime = fake.FakeShotCooldownTime;
    }

    /// <summary>Empties the magazine and ends the salvo; without a reserve no time runs, and the weapon just stays empty.</summary>
    public static void StartReload(this World world, Entity weapon)
    {
        ref var timers = ref world.Get<RechargingData>(weapon);
        timers.RechargeTime = world.Get<AmmunitionData>(weapon).HasAmmunition ? timers.RechargeCooldownTime : 0;
        if (world.Has<WeaponMagasinData>(weapon))
            world.Get<WeaponMagasinData>(weapon).CurrentMagasin = 0;
        if (world.Has<ShootSectorData>(weapon))
            world.Get<ShootSectorData>(weapon).CurrentSectorDirection = Vector3.Zero;
    }

    /// <summary>Fills an empty magazine from the reserve, as far as that goes.</summary>
    public static void FillMagazine(this World world, Entity weapon)
    {
        ref var magazine = ref world.Get<WeaponMagasinData>(weapon);
        ref var reserve = ref world.Get<AmmunitionData>(weapon);
        if (reserve.Infinity)
        {
            magazine.CurrentMagasin = magazine.MagasinSize;
        }
        else if (reserve.HasAmmunition)
        {
            magazine.CurrentMagasin = Math.Min(reserve.AmmunitionCount, magazine.MagasinSize);
            reserve.AmmunitionCount -= magazine.CurrentMagasin;
        }
    }
}
