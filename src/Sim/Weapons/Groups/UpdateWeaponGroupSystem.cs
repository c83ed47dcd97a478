/*
 * Goes through each group's weapons twice. AddState gathers what holds for the whole group and
 * counts the weapons on target; AddRounds then needs that finished count to decide whose times and
 * rounds may enter the sum. UpdateWeaponStatusSystem turns the sum into the status of the group.
 */
namespace Zeph.Weapons.Groups;

/// <summary>
/// Sums up each group of weapons for its button. Times and rounds are those of the readiest weapon that bears on the target,
/// or of the readiest of all while none does.
/// </summary>
public sealed class UpdateWeaponGroupSystem : EntitySystem
{
    protected override void OnUpdate()
    {
        foreach (var group in World.Each<WeaponSocketGroup, WeaponGroupData, SocketItemElementData>())
        {
            // A group whose owner is not due keeps its earlier sum, since Reset comes only after
            // this check.
            if (!World.IsDue(World.OwnerOf(group)))
                continue;

            ref var sum = ref World.Get<WeaponGroupData>(group);
            var weapons = World.Buffer<SocketItemElementData>(group);
            sum.Reset();
            foreach (var weapon in weapons)
                AddState(ref sum, weapon.Entity);

            foreach (var weapon in weapons)
            {
                // With reloads of 0, 4 and 6 seconds and only the last two weapons on target, the
                // group shows 4. With none on target all three count, and it shows 0.
                if (sum.AimedCount == 0 || IsOnTarget(weapon.Entity))
                    AddRounds(ref sum, weapon.Entity);
            }
        }
    }

    void AddState(ref WeaponGroupData sum, Entity weapon)
    {
        sum.AmmunitionInfinity = World.Get<AmmunitionData>(weapon).Infinity;
        sum.Fire |= World.Get<ShootingStatusData>(weapon).Fire;
        sum.Available |= World.IsEnabled<WeaponAvailableTag>(weapon);
        if (IsOnTarget(weapon))
            sum.AimedCount++;
        if (World.TryGet(weapon, out TurretDispersionData spread))
            sum.TurretDispersion = MathF.Max(sum.TurretDispersion, spread.DispersionFraction);
        if (World.TryGet(weapon, out ShootSectorData fan))
        {
            sum.AdditionalRangeAngleSelected = fan.SelectAdditionalSector;
            sum.AdditionalRangeAngleIsLow = fan.MainRange > fan.AdditionalRange;
        }
    }

    /// <summary>
    /// Each value is compared on its own, so the shortest reload and the fullest magazine can come
    /// from different weapons.
    /// </summary>
    void AddRounds(ref WeaponGroupData sum, Entity weapon)
    {
        var timers = World.Get<RechargingData>(weapon);
        sum.RechargeTime = MathF.Min(sum.RechargeTime, timers.RechargeTime);
        sum.ShootWaitTime = MathF.Min(sum.ShootWaitTime, timers.ShootWaitTime);
        sum.AmmunitionCount = MathF.Max(sum.AmmunitionCount, World.Get<AmmunitionData>(weapon).AmmunitionCount);
        sum.CurrentMagasin = Math.Max(sum.CurrentMagasin, World.Get<WeaponMagasinData>(weapon).CurrentMagasin);
    }

    /// <summary>
    /// A weapon that is aimed but may not fire does not count as on target.
    /// </summary>
    bool IsOnTarget(Entity weapon) => World.Get<AimData>(weapon).Aimed && World.IsEnabled<WeaponAvailableTag>(weapon);
}
