using System.Collections;
using System.Threading.Tasks;

namespace Vantor;

/// <summary>
/// A method that runs in steps, one each frame. It is done when it ends, is stopped or throws; the exception becomes its error.
/// </summary>
public sealed class Routine : Operation
{
    /// <summary>In seconds. Sums of frame times miss whole seconds by a rounding error.</summary>
    const double Tolerance = 1e-6;

    readonly Stack<IEnumerator> _Nested = new();
    readonly Clock _Clock;
    readonly Type _Steps;
    readonly int _HostDeactivations;
    object? _Awaited;
    double _Due;
    long _PausedInFrame;
    bool _IsRunningSteps;

    internal Routine(IEnumerator steps, Component? host, Clock clock)
    {
        _Nested.Push(steps);
        Host = host;
        _Clock = clock;
        _Steps = steps.GetType();
        _HostDeactivations = host?.Object.Deactivations ?? 0;
    }

    /// <summary>Whether the routine will go on. If its host was switched off it will not, even before it is marked as done.</summary>
    public bool IsPending => !IsDone && !LostHost;

    internal Component? Host { get; }
    internal RoutineTurn Turn => (_Awaited as Wait)?.Turn ?? RoutineTurn.Frame;

    internal bool LostHost =>
        Host is not null && (Host.IsDestroyed || !Host.Object.ActiveInHierarchy || Host.Object.Deactivations != _HostDeactivations);

    /// <summary>Ends the routine and runs its <c>finally</c> blocks. One that stops itself first runs on to its next wait.</summary>
    public void Stop()
    {
        Complete();
        if (!_IsRunningSteps)
            Unwind();
    }

    /// <summary>Runs the next step if the routine no longer has to wait.</summary>
    internal void Resume()
    {
        _IsRunningSteps = true;
        try
        {
            if (IsDue())
                RunToNextWait();
        }
        catch (Exception exception)
        {
            Log.Once(Host is null ? $"Routine {NameOf(_Steps)}" : $"Routine {NameOf(_Steps)} of {Host}", exception);
            Fail(exception);
        }

        _IsRunningSteps = false;
        if (IsDone)
            Unwind();
    }

    void RunToNextWait()
    {
        while (!IsDone && !LostHost && _Nested.TryPeek(out var steps))
        {
            if (!steps.MoveNext())
                _Nested.Pop();
            else if (steps.Current is IEnumerator inner)
                _Nested.Push(inner);
            else if (Pause(steps.Current ?? Wait.NextFrame))
                return;
        }

        Complete();
    }

    /// <summary>Returns false when there is nothing to wait for.</summary>
    bool Pause(object awaited)
    {
        _Awaited = awaited;
        _PausedInFrame = _Clock.Frame;
        if (awaited is not Wait { Condition: null } wait)
            return !IsWaitOver();
        _Due = Now(wait) + wait.Duration - Tolerance;
        return true;
    }

    bool IsDue() => (_Awaited is not Wait { Turn: RoutineTurn.Frame } || _Clock.Frame > _PausedInFrame) && IsWaitOver();

    bool IsWaitOver() => _Awaited switch
    {
        null => true,
        Wait wait => wait.Condition?.Invoke() ?? Now(wait) >= _Due,
        Operation operation => operation.IsDone,
        Task task => task.IsCompleted,
        _ => throw new InvalidOperationException($"A routine cannot wait for a {_Awaited.GetType().Name}."),
    };

    double Now(Wait wait) => wait.InRealTime ? _Clock.RealTime : _Clock.GameTime;

    void Unwind()
    {
        while (_Nested.TryPop(out var steps))
        {
            try
            {
                (steps as IDisposable)?.Dispose();
            }
            catch (Exception exception)
            {
                Log.Once($"Routine {NameOf(_Steps)}, while stopping", exception);
            }
        }
    }

    /// <summary>"Class.Method", from the name that the compiler gives to an iterator.</summary>
    static string NameOf(Type steps)
    {
        var owner = steps;
        while (owner.Name.StartsWith('<') && owner.DeclaringType is { } outer)
            owner = outer;
        return owner == steps ? steps.Name : $"{owner.Name}.{steps.Name.TrimStart('<').Split('>')[0]}";
    }
}
