using System.Runtime.CompilerServices;

namespace Zeph.UI.Windows;

/// <summary>Lets asynchronous code await a window: its result callback keeps the result and then calls <see cref="Invoke"/>.</summary>
public sealed class WindowWaiterWrapper
{
    public event Action? OnWindowClose;

    public void Invoke() => OnWindowClose?.Invoke();

    public WindowAwaiter GetAwaiter() => new(this);
}

/// <summary>Resumes once, inside the call that invokes the wrapper.</summary>
public readonly struct WindowAwaiter(WindowWaiterWrapper wrapper) : INotifyCompletion
{
    public bool IsCompleted => false;

    public string GetResult() => "";

    public void OnCompleted(Action continuation)
    {
        var awaited = wrapper;
        awaited.OnWindowClose += Resume;

        void Resume()
        {
            awaited.OnWindowClose -= Resume;
            continuation();
        }
    }
}
