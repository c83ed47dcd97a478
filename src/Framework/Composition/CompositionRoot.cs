using Quill.Tasks;
using VantorDI;

namespace Quill.Composition;

/// <summary>Owns the global container and its child for the current context, and switches from one context to the next.</summary>
public sealed class CompositionRoot
{
    [ThreadStatic] static DisposableContainer? _Global;
    [ThreadStatic] static DisposableContainer? _OfContext;

    CompositionRootContext? _CurrentContext;

    public CompositionRoot()
    {
        GlobalContainer.RegisterInstance(this).RegisterInstance(GlobalContainer);
        ContainerHolder.Container = Container;
        GameInitState.InitComplete = true;
    }

    /// <summary>Holds the registrations of the start-up, for the whole run.</summary>
    public static Container GlobalContainer => _Global ??= NewContainer(parent: null);

    /// <summary>The current context's container; the global one until the first switch.</summary>
    public static Container Container => _OfContext ?? GlobalContainer;

    /// <summary>True from the start of a switch until it has succeeded or failed.</summary>
    public bool SwitchInProgress { get; private set; }

    /// <summary>Forgets this thread's containers, without releasing anything, so that another application can start on it.</summary>
    public static void Reset()
    {
        _Global = _OfContext = null;
        ContainerHolder.Container = GlobalContainer;
        GameInitState.InitComplete = false;
    }

    /// <summary>
    /// Unloads the current context, releases its services and loads the given one. One of the callbacks reports the result.
    /// </summary>
    /// <remarks>After a failed unload the old context stays as it is; after a failed load the new one is current but released.</remarks>
    public void SwitchContext(
        CompositionRootContext context,
        Action? loadSuccess = null,
        Action<Task, Exception>? unloadFailed = null,
        Action<Task, Exception>? loadFailed = null)
    {
        if (SwitchInProgress)
            throw new InvalidOperationException("context switch already in progress");

        SwitchInProgress = true;
        if (_CurrentContext is null)
            Enter();
        else
            _CurrentContext.Unload(Enter, UnloadFailed);

        void Enter()
        {
            _OfContext?.Dispose();
            _CurrentContext = context;
            _OfContext = NewContainer(GlobalContainer);
            ContainerHolder.Container = Container.RegisterInstance(Container);
            context.Load(Loaded, LoadFailed);
        }

        void Loaded()
        {
            SwitchInProgress = false;
            loadSuccess?.Invoke();
        }

        void LoadFailed(Task task, Exception exception)
        {
            SwitchInProgress = false;
            _OfContext?.Dispose();
            loadFailed?.Invoke(task, exception);
        }

        void UnloadFailed(Task task, Exception exception)
        {
            SwitchInProgress = false;
            unloadFailed?.Invoke(task, exception);
        }
    }

    static DisposableContainer NewContainer(Container? parent)
    {
        var container = new DisposableContainer { ParentContainer = parent };
        container.ReportToLog();
        return container;
    }
}
