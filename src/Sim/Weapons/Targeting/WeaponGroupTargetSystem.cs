/*
 * Runs two passes over the local groups that do not aim automatically. The first copies the pawn's
 * whole TargetData to the following groups; the second writes the selected leading group's target
 * back to the pawn. A target written back therefore reaches the following groups on the next
 * update.
 */
namespace Zeph.Weapons.Targeting;

/// <summary>
/// Hands a pawn's target to its groups, where a new target restarts the lock. Groups for torpedo spreads and landings choose their own
/// target, and the selected one hands it to the pawn.
/// </summary>
public sealed class WeaponGroupTargetSystem : EntitySystem
{
    static readonly Query _Steered = Query.All<SocketGroupId, OwnerData, TargetData, LocalTag>().None<AutoAimWeaponTag>();
    static readonly Query _Following = _Steered.None<UnguidedTorpedoGroupTag, ActiveLandingZoneData>();
    static readonly Query _Leading = _Steered.And<SelectedSocketGroupTag>().Any<UnguidedTorpedoGroupTag, ActiveLandingZoneData>();

    protected override void OnUpdate()
    {
        foreach (var group in World.Each(_Following))
        {
            if (!World.TryGet(World.OwnerOf(group), out TargetData wanted))
                continue;

            ref var held = ref World.Get<TargetData>(group);
            // This must precede the assignment below, which overwrites the held target that the
            // lock is compared with.
            if (World.Has<WeaponTargetLockData>(group))
                UpdateLock(group, held.Target, wanted.Target);
            held = wanted;
        }

        foreach (var group in World.Each(_Leading))
        {
            var pawn = World.OwnerOf(group);
            if (World.Has<TargetData>(pawn))
                World.Get<TargetData>(pawn).Target = World.Get<TargetData>(group).Target;
        }
    }

    void UpdateLock(Entity group, Entity held, Entity wanted)
    {
        ref var countdown = ref World.Get<WeaponTargetLockData>(group);
        if (!World.Has<WeaponTargetSlowUnlockData>(group))
        {
            // A held null target also restarts the countdown, so it cannot run down while there is
            // nothing to lock.
            if (held != wanted || held.IsNull)
                countdown.Restart();
        }
        else if (!wanted.IsNull)
        {
            // LastTarget outlasts a spell without a target: losing A and finding A again resumes
            // the countdown, while finding B restarts it.
            ref var memory = ref World.Get<WeaponTargetSlowUnlockData>(group);
            if (wanted != held && wanted != memory.LastTarget)
                countdown.Restart();
            memory.LastTarget = wanted;
        }
    }
}
