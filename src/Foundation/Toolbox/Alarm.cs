using System.Collections;
using TamberLib.Remote.Backend;

namespace Quill.Toolbox;

/// <summary>
/// Calls back once when a given date and time has passed. It checks the date in every frame, so it is never early, and also works when the
/// computer has slept or its clock was changed.
/// </summary>
public sealed class Alarm
{
    Routine? _Waiting;

    /// <summary>Replaces the waiting call. A time in the past calls back in the next frame.</summary>
    public void Set(DateTime moment, Action callback) => SetFor(now => now > moment, callback);

    /// <summary>Like <see cref="Set"/>, for any condition that depends on the date.</summary>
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
