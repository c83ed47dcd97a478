using System.Collections;
using TamberLib.Remote.Backend;

namespace Quill.Toolbox;

/// <summary>
/// Calls back once when a moment of the calendar has passed. It looks at the date in every frame, so it is never early and also rings
/// when the computer has slept or its clock was set.
/// </summary>
public sealed class Alarm
{
    Routine? _Waiting;

    /// <summary>Replaces the call that was waiting. A moment that has passed already rings in the next frame.</summary>
    public void Set(DateTime moment, Action callback) => SetFor(now => now > moment, callback);

    /// <summary>As <see cref="Set"/>, for whatever can be told from the date.</summary>
    public void SetFor(Func<DateTime, bool> isDue, Action callback)
    {
        Stop();
        _Waiting = App.Current.Routines.Start(Ring(isDue, callback));
    }

    public void Stop() => _Waiting?.Stop();

    static IEnumerator Ring(Func<DateTime, bool> isDue, Action callback)
    {
        var time = SharedTime.Current;
        do
            yield return Wait.NextFrame;
        while (!isDue(time.Now));
        callback();
    }
}
