using System.Collections;
using Quill.Toolbox;

namespace TamberLib.Toolbox.Components;

/// <summary>Waits whose callback may be null.</summary>
[UnusedByGame]
public static class FiberUtil
{
    /// <summary>Unlike <see cref="Wait.RealSeconds"/>, a time of 0 does not wait for a frame.</summary>
    public static IEnumerator WaitForRealSeconds(float time)
    {
        if (time > 0)
            yield return Wait.RealSeconds(time);
    }

    public static Routine WaitForEndFrame(this Component host, Action? callback) => host.Start(WaitForEndFrameFiber(callback));

    public static IEnumerator WaitForEndFrameFiber(Action? callback) => VantorUtils.CallAfter(Wait.EndOfFrame, callback);

    public static Routine DelayMethod(this Component host, float delay, Action? callback) => host.Start(WaitForDelay(delay, callback));

    public static IEnumerator WaitForDelay(float delay, Action? callback) => VantorUtils.CallAfter(Wait.Seconds(delay), callback);
}
