/*
 * Compares the distance from each local group to its aim point with its weapon range, then
 * restarts locks by the result. The range pass comes first, so that the lock pass reads this
 * frame's flag.
 */
namespace Zeph.Weapons.Availability;

/// <summary>Finds out whether each own group's target is in range. A lock on a target out of range never gets under way.</summary>
public sealed class WeaponGroupCheckDistanceSystem : EntitySystem
{
    static readonly Query _Groups = Query.All<SocketGroupId, TargetData, WeaponGroupData, LocalTag>();
    static readonly Query _Ranged = _Groups.And<WeaponRangeData, WorldMatrix>();
    static readonly Query _Locking = _Groups.And<WeaponTargetLockData>();

    protected override void OnUpdate()
    {
        foreach (var group in World.Each(_Ranged))
        {
            if (World.AimPointOf(group) is not { } point)
                continue;

            float distance = Vector3.Distance(World.PositionOf(group), point);
            // Too near counts as well: with a range of 50 to 400, a distance of 30 sets the flag.
            World.Get<WeaponGroupData>(group).TargetIsOutOfRange = !World.Get<WeaponRangeData>(group).Covers(distance);
        }

        foreach (var group in World.Each(_Locking))
        {
            // Without a target, WeaponTargetSlowUnlockData keeps the lock from restarting.
            bool restarts = World.Get<TargetData>(group).Target.IsNull
                ? !World.Has<WeaponTargetSlowUnlockData>(group)
                : World.Get<WeaponGroupData>(group).TargetIsOutOfRange;
            if (restarts)
                World.Get<WeaponTargetLockData>(group).Restart();
        }
    }
}
