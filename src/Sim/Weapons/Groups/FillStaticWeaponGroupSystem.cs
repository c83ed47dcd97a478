/*
 * Turns each group that carries the refresh tag into one block of fixed values, read from the last
 * weapon in its buffer. A vehicle group gets only its reload time, while Describe reads the other
 * groups' values from that weapon's components. UpdateWeaponStatusSystem later divides by these
 * times and sizes to fill the group's bar.
 */
namespace Zeph.Weapons.Groups;

/// <summary>Stores once what never changes about a new group. Its weapons are alike, so any of them stands for all.</summary>
public sealed class FillStaticWeaponGroupSystem : EntitySystem
{
    protected override void OnUpdate()
    {
        foreach (var group in World.Each<WeaponGroupStaticDataRefreshTag, WeaponGroupStaticData, SocketItemElementData>())
        {
            // Goes before the check for weapons, so a group that is still empty is not tried again
            // until something tags it anew.
            World.Remove<WeaponGroupStaticDataRefreshTag>(group);
            var items = World.Buffer<SocketItemElementData>(group);
            if (items is not [.., var last])
                continue;

            // The other values of a vehicle group stay at zero. With a MagasinSize of 0,
            // MagazineShare shows a full bar instead of dividing by it.
            World.Get<WeaponGroupStaticData>(group) = World.Has<VehicleSocketGroup>(group)
                ? new WeaponGroupStaticData { RechargeCooldown = World.Get<RechargingData>(last.Entity).RechargeCooldownTime }
                : Describe(last.Entity, items.Count);
        }
    }

    WeaponGroupStaticData Describe(Entity weapon, int count)
    {
        var timers = World.Get<RechargingData>(weapon);
        World.TryGet(weapon, out TurretDispersionData spread);
        World.TryGet(weapon, out FiredProjectileData fired);
        World.TryGet(weapon, out ShootSectorData fan);
        return new WeaponGroupStaticData
        {
            MagasinSize = World.Get<WeaponMagasinData>(weapon).MagasinSize,
            WeaponCount = count,
            RechargeCooldown = timers.RechargeCooldownTime,
            ShootCooldownTime = timers.ShootCooldownTime,
            MinDispersion = spread.MinHorizontalDispersion,
            MaxDispersion = spread.MaxHorizontalDispersion,
            DamageSplashRadius = fired.SplashRadius,
            DetectionRadius = fired.DetectionRadius,
            VoleyShoot = World.Has<WeaponVolleyTag>(weapon),
            CanChangeAngleSector = fan.HasAdditionalRange,
        };
    }
}
