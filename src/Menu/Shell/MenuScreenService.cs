using Quill.Services;
using Quill.Signals;

namespace Zeph.Shell;

/// <summary>The service behind one screen. It remembers its selection all the time, but touches widgets only while it is shown.</summary>
public abstract class MenuScreenService<TState> : ILoadableService, IUnloadableService where TState : UIState
{
    [Dependency] protected readonly UIPanelService _UIPanelService = null!;
    [Dependency] protected readonly SignalBus _SignalBus = null!;

    bool _WasEntered;

    protected bool IsActive { get; private set; }

    public virtual void Load()
    {
        _UIPanelService.AddCallbackToState<TState>(UIPanelService.CallbackType.Enter, Enter);
        _UIPanelService.AddCallbackToState<TState>(UIPanelService.CallbackType.Exit, Exit);
    }

    public virtual void Unload() => IsActive = false;

    /// <summary>Runs before the first <see cref="OnEnter"/>, when the panels have been built. They disappear with the service.</summary>
    protected virtual void ConnectControls() { }

    protected virtual void OnEnter() { }

    protected virtual void OnExit() { }

    protected void Listen<TSignal>(Action<TSignal> handler) => _SignalBus.Subscribe(handler, this);

    void Enter()
    {
        if (!_WasEntered)
            ConnectControls();
        _WasEntered = true;
        IsActive = true;
        OnEnter();
    }

    void Exit()
    {
        IsActive = false;
        OnExit();
    }
}
