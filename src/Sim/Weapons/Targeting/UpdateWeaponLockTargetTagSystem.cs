namespace Zeph.Weapons.Targeting;

/// <summary>Frees the weapons of a group that has won its lock, and holds back those of one that has lost it.</summary>
public sealed class UpdateWeaponLockTargetTagSystem : EntitySystem
{
    protected override void OnUpdate()
    {
        foreach (var group in World.Each<WeaponTargetLockData, SocketItemElementData, LocalTag>())
        {
            ref var countdown = ref World.Get<WeaponTargetLockData>(group);
            if (!countdown.LockChanged)
                continue;

            foreach (var weapon in World.Buffer<SocketItemElementData>(group))
                World.Enable<WeaponTargetLockTag>(weapon.Entity, countdown.TargetLock);
            countdown.ResetLockChanged();
        }
    }
}
