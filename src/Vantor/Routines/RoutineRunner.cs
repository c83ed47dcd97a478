using System.Collections;

namespace Vantor;

/// <summary>Runs all routines, in the order in which they were started.</summary>
public sealed class RoutineRunner
{
    readonly Clock _Clock;
    readonly List<Routine> _Routines = [];

    internal RoutineRunner(Clock clock) => _Clock = clock;

    /// <summary>Runs the first step within the call. Without a host it lasts until it ends or is stopped.</summary>
    public Routine Start(IEnumerator steps, Component? host = null)
    {
        var routine = new Routine(steps, host, _Clock);
        _Routines.Add(routine);
        routine.Resume();
        return routine;
    }

    internal void StopAll(Component? host = null)
    {
        for (int i = 0, count = _Routines.Count; i < count; i++)
        {
            if (host is null || _Routines[i].Host == host)
                _Routines[i].Stop();
        }
    }

    internal void Run(RoutineTurn turn)
    {
        for (int i = 0, count = _Routines.Count; i < count; i++)
        {
            var routine = _Routines[i];
            if (routine.LostHost)
                routine.Stop();
            else if (!routine.IsDone && routine.Turn == turn)
                routine.Resume();
        }

        _Routines.RemoveAll(static routine => routine.IsDone);
    }
}
