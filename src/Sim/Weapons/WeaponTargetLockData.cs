namespace Zeph.Weapons;

/// <summary>The countdown to a lock, which runs while a target is held.</summary>
public struct WeaponTargetLockData : IComponent
{
    /// <summary>The lock was won or lost since somebody last reset this.</summary>
    public bool LockChanged;

    /// <summary>The full countdown in seconds.</summary>
    public float TargetLockTimeout;

    /// <summary>Seconds left.</summary>
    public float TargetLockTime
    {
        readonly get;
        set
        {
            LockChanged |= value > 0 != field > 0;
            field = value;
        }
    }

    /// <summary>1 when the countdown begins, 0 when locked.</summary>
    public readonly float TargetLockValue => TargetLockTimeout > 0 ? TargetLockTime / TargetLockTimeout : 0;

    public readonly bool TargetLock => !(TargetLockValue > 0);

    public void Restart() => TargetLockTime = TargetLockTimeout;

    public void ResetLockChanged() => LockChanged = false;
}
