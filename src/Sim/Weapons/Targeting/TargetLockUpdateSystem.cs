namespace Zeph.Weapons.Targeting;

/// <summary>Runs the countdown to a lock. That of rocket launchers climbs back, just as slowly, while they have no target.</summary>
public sealed class TargetLockUpdateSystem : EntitySystem
{
    protected override void OnUpdate()
    {
        foreach (var group in World.Each<WeaponTargetLockData, TargetData, LocalTag>())
        {
            bool fades = World.Get<TargetData>(group).Target.IsNull && World.Has<WeaponTargetSlowUnlockData>(group);
            ref var countdown = ref World.Get<WeaponTargetLockData>(group);
            float step = fades ? DeltaTime : -DeltaTime;
            countdown.TargetLockTime = Maths.Clamp(countdown.TargetLockTime + step, 0, countdown.TargetLockTimeout);
        }
    }
}
