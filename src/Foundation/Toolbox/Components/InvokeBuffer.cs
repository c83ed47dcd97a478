using Quill.Toolbox;

namespace Zeph.Toolbox.Components;

/// <summary>Of all actions pushed in one frame, runs the last, once, in the next frame.</summary>
[UnusedByGame]
public sealed class InvokeBuffer(Component fiberHost) : IDisposable
{
    Action? _Action;
    Routine? _Fiber;

    /// <param name="ignore">Runs the action at once, and leaves a waiting one as it is.</param>
    public void Push(Action action, bool ignore = false)
    {
        if (ignore)
        {
            action();
            return;
        }

        _Action = action;
        if (_Fiber is not { IsPending: true })
            fiberHost.StartFiberSafe(VantorUtils.CallAfter(Wait.NextFrame, RunAction), ref _Fiber);
    }

    /// <summary>Drops the waiting action.</summary>
    public void Dispose() => fiberHost.StopFiberSafe(ref _Fiber);

    void RunAction()
    {
        _Fiber = null;
        _Action?.Invoke();
    }
}
