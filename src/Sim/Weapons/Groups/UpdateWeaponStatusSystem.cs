/*
 * Derives one status per group from its sum and its target, then the number and the bar share that
 * go with it. StatusOf tests the reasons in order and hands two cases on: WhyUnavailable for
 * groups that may not fire, StatusOfLock for those that must first lock on. WithValues then picks
 * the timer that suits the status. The sums and the static values must be filled before.
 */
namespace Zeph.Weapons.Groups;

/// <summary>Finds out why each own group does or does not fire. Of several reasons, the first in <see cref="StatusOf"/> counts.</summary>
public sealed class UpdateWeaponStatusSystem : EntitySystem
{
    static readonly Query _Groups = Query.All<WeaponGroupStatusData, WeaponGroupData, WeaponGroupStaticData, LocalTag>();

    protected override void OnUpdate()
    {
        foreach (var group in World.Each(_Groups))
        {
            if (!World.IsDue(World.OwnerOf(group)))
                continue;

            ref readonly var sum = ref World.Get<WeaponGroupData>(group);
            World.Get<WeaponGroupStatusData>(group) = WithValues(group, sum, StatusOf(group, sum));
        }
    }

    WeaponStatus StatusOf(Entity group, in WeaponGroupData sum)
    {
        if (sum.Fire || sum.IsActivated)
            return WeaponStatus.Active;
        if (sum.IsRecharging)
            return WeaponStatus.Reloading;
        // Comes before the test for ammunition, so a group that is both barred and empty gets its
        // answer from WhyUnavailable, which checks the rounds itself where they matter.
        if (!sum.Available)
            return WhyUnavailable(group, sum);
        if (sum.IsEmpty)
            return WeaponStatus.NoAmmo;

        bool hasTarget = World.TryGet(group, out TargetData aim) && !aim.Target.IsNull;
        // A group with a lock countdown is judged by that alone from here on; AimedCount and
        // MagazineFilled no longer count.
        if (World.TryGet(group, out WeaponTargetLockData countdown))
            return StatusOfLock(countdown, hasTarget, sum.TargetIsOutOfRange);
        if (hasTarget && sum.TargetIsOutOfRange)
            return WeaponStatus.OutOfRange;
        return sum.AimedCount > 0 && sum.MagazineFilled ? WeaponStatus.Ready : WeaponStatus.Aiming;
    }

    WeaponStatus WhyUnavailable(Entity group, in WeaponGroupData sum)
    {
        if (World.Has<UnguidedTorpedoGroupTag>(group))
            return WeaponStatus.Blocked;
        // Claim in HelicopterLandingLaunchSystem sets the hoist's count to 0, which is how a
        // landing under way can turn from OutOfRangeBlock to Blocked.
        if (World.Has<HelicopterLandingTag>(group))
            return sum.HasAmmunition ? WeaponStatus.OutOfRangeBlock : WeaponStatus.Blocked;

        bool sendsTroops = World.Has<StraightLandingTag>(group) || World.Has<LandingMotherShipPawnLauncherGroup>(group);
        if (sendsTroops || World.Has<HeavyRocketData>(group))
            return sum.IsEmpty ? WeaponStatus.NoAmmo : WeaponStatus.OutOfRangeBlock;
        return WeaponStatus.Inactive;
    }

    static WeaponStatus StatusOfLock(in WeaponTargetLockData countdown, bool hasTarget, bool isOutOfRange)
    {
        if (countdown.TargetLock)
            return WeaponStatus.Ready;
        if (hasTarget)
            return isOutOfRange ? WeaponStatus.OutOfRangeBlock : WeaponStatus.Capturing;

        // The value stands at 1 while nothing is captured. Without a target, 0.4 still shows as
        // Capturing until the value is back at 1, and only then as NoTarget.
        bool isFading = countdown.TargetLockValue < 1;
        return isFading ? WeaponStatus.Capturing : WeaponStatus.NoTarget;
    }

    WeaponGroupStatusData WithValues(Entity group, in WeaponGroupData sum, WeaponStatus status)
    {
        ref readonly var fixedValues = ref World.Get<WeaponGroupStaticData>(group);
        World.TryGet(group, out WeaponTargetLockData countdown);
        // Each status reads its own timer: 3 seconds left of a reload of 12 give a share of 0.25.
        // Statuses not named here show an empty bar.
        var (seconds, share) = status switch
        {
            WeaponStatus.Active or WeaponStatus.Ready => (0, MagazineShare(sum, fixedValues)),
            WeaponStatus.Reloading => (sum.RechargeTime, Maths.Clamp01(sum.RechargeTime / fixedValues.RechargeCooldown)),
            WeaponStatus.Capturing => (countdown.TargetLockTime, countdown.TargetLockValue),
            WeaponStatus.NoTarget => (0, 1),
            _ => (0f, 0f),
        };
        return new WeaponGroupStatusData { Status = status, CurrentValue = seconds, CurrentValueNormalized = share };
    }

    /// <summary>The round that has just left drains from the bar over the pause before the next one.</summary>
    static float MagazineShare(in WeaponGroupData sum, in WeaponGroupStaticData fixedValues)
    {
        // A weapon without a pause between shots drains the round over its reload instead.
        var (left, whole) = fixedValues.ShootCooldownTime > 0
            ? (sum.ShootWaitTime, fixedValues.ShootCooldownTime)
            : (sum.RechargeTime, fixedValues.RechargeCooldown);
        // With 3 of 5 rounds left and half of the pause to go, the share is (0.5 + 3) / 5 = 0.7.
        // It was 0.8 right after the shot and ends at 0.6.
        return whole > 0 && fixedValues.MagasinSize > 0 ? (left / whole + sum.CurrentMagasin) / fixedValues.MagasinSize : 1;
    }
}
