namespace Zeph.Weapons.Reloading;

/// <summary>The beginning of a reload, whether the last round or the player asked for it.</summary>
static class Reload
{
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
}
