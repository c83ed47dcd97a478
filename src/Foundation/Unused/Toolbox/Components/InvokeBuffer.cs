using Quill.Toolbox;

namespace Zeph.Toolbox.Components;

/// <summary>Runs only the last of the actions pushed in one frame, once, in the next frame.</summary>
[UnusedByGame]
public sealed class InvokeBuffer(Component fiberHost) : IDisposable
{
    Action? _Action;
    Routine? _Fiber;

    /// <param name="ignore">Runs the action at once, without affecting a waiting one.</param>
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
