using System.Collections;
using TamberLib.Backend;

namespace Quill.Toolbox;

/// <summary>
/// Calls back once when a moment of the calendar has passed. It looks at the date in every frame, so it is never early and also rings
/// when the computer has slept or its clock was set.
/// </summary>
public sealed class Alarm(Component host, ITimeProvider time) : IDisposable
{
    Routine? _Waiting;

    /// <summary>Replaces the call that was waiting. A moment that has passed already rings in the next frame.</summary>
    public void Set(DateTime moment, Action callback) => SetFor(now => now > moment, callback);

    /// <summary>As <see cref="Set"/>, for whatever can be told from the date.</summary>
    public void SetFor(Func<DateTime, bool> isDue, Action callback) => host.StartFiberSafe(Ring(isDue, callback), ref _Waiting);

    public void Stop() => host.StopFiberSafe(ref _Waiting);

    public void Dispose() => Stop();

    IEnumerator Ring(Func<DateTime, bool> isDue, Action callback)
    {
        do
            yield return Wait.NextFrame;
        while (!isDue(time.Now));
        callback();
    }
}
