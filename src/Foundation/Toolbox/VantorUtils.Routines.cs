using System.Collections;

namespace Quill.Toolbox;

/// <summary>Everyday helpers of feature code: waiting, scene objects, geometry, and the forms of numbers and durations.</summary>
public static partial class VantorUtils
{
    /// <summary>Calls back once after this many seconds of game time or real time.</summary>
    public static Routine DelayedAction(this Component host, float delay, Action callback, bool realtime = false) =>
        host.Start(realtime ? DelayedActionRealtimeTask(delay, callback) : DelayedActionTask(delay, callback));

    public static Routine WaitUntil(this Component host, Func<bool> condition, Action callback) =>
        host.Start(WaitUntilTask(condition, callback));

    public static IEnumerator DelayedActionTask(float delay, Action callback) => CallAfter(Wait.Seconds(delay), callback);

    public static IEnumerator DelayedActionRealtimeTask(float delay, Action callback) => CallAfter(Wait.RealSeconds(delay), callback);

    public static IEnumerator WaitUntilTask(Func<bool> condition, Action callback) => CallAfter(Wait.Until(condition), callback);

    /// <summary>Replaces the routine in the slot. Does nothing at all on an inactive host.</summary>
    public static void StartFiberSafe(this Component host, IEnumerator routine, ref Routine? slot)
    {
        if (!host.Object.ActiveInHierarchy)
            return;
        host.Stop(slot);
        slot = host.Start(routine);
    }

    public static void StopFiberSafe(this Component host, ref Routine? slot)
    {
        host.Stop(slot);
        slot = null;
    }

    internal static IEnumerator CallAfter(Wait wait, Action? callback)
    {
        yield return wait;
        callback?.Invoke();
    }
}
