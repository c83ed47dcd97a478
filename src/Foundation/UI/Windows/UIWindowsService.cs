/*
 * Opens, covers, queues and closes windows, with one slot for the current modal window and one for
 * the current ordinary one. Load must run first, because it creates the two hosts that windows are
 * parented to. A scheduled window becomes a descriptor, which goes through OpenWindow into a slot
 * or waits in the queue. Closing a current window frees its slot, delivers its result and lets
 * SwitchToNextWindow choose what follows. Window objects come from one pool per window type, and
 * are pushed back or destroyed once hidden.
 */
using System.Reflection;
using Quill.Services;
using Quill.Toolbox;
using Vantor.Interface;
using Zeph.UI;

namespace Quill.UI.Windows;

/// <summary>Creates the objects that hold the windows.</summary>
public interface IWindowsHostProcessor
{
    SceneObject CreateWindowsHost(string name, int sortingOrder);
}

/// <summary>The stack of modal windows and the queue of ordinary ones. Both outlive a switch of context.</summary>
public sealed class UIWindowsService<THostProcessor> : IWindowsService, ILoadableService where THostProcessor : IWindowsHostProcessor, new()
{
    const int OrdinaryOrder = 50;

    [Dependency] readonly SceneObjectHierarchyService _SceneObjectHierarchyService = null!;

    readonly Dictionary<Type, PrefabPool<WindowBase>> _Pools = [];

    /// <summary>The modal windows that are covered, the most recently covered last.</summary>
    readonly List<WindowDescriptor> _ModalWindowsStack = [];
    readonly List<WindowDescriptor> _QueuedWindowsQueue = [];
    WindowDescriptor? _CurrentModalWindow, _CurrentQueuedWindow;
    SceneObject _CriticalWindowsHost = null!, _OrdinaryWindowsHost = null!;
    /// <summary>
    /// Raised before each id is made, so the first id is 00000001-0000-0000-0000-000000000000. A
    /// refused request uses no number.
    /// </summary>
    int _Scheduled;

    public event Action<string, Type>? WindowOpened, WindowClosed;

    /// <summary>
    /// Covered and waiting windows count here, while IsWindowActive and GetActiveWindow look only
    /// at the two current slots.
    /// </summary>
    public bool AnyWindow => (_CurrentModalWindow ?? _CurrentQueuedWindow) is not null
        || _ModalWindowsStack.Count + _QueuedWindowsQueue.Count > 0;

    IEnumerable<WindowDescriptor> All =>
        [.. new[] { _CurrentModalWindow, _CurrentQueuedWindow }.OfType<WindowDescriptor>(), .. _ModalWindowsStack, .. _QueuedWindowsQueue];

    public void Load()
    {
        var hosts = new THostProcessor();
        _CriticalWindowsHost = hosts.CreateWindowsHost("CriticalWindowsHost", ScreenOrder.CriticalWindows);
        _OrdinaryWindowsHost = hosts.CreateWindowsHost("OrdinaryWindowsHost", OrdinaryOrder);
    }

    public bool IsWindowActive(Type windowType) => _CurrentModalWindow?.Type == windowType || _CurrentQueuedWindow?.Type == windowType;

    public WindowBase? GetActiveWindow() => (_CurrentModalWindow ?? _CurrentQueuedWindow)?.Window;

    /// <summary>
    /// The cast also holds for value types when no result was set, because RawResult then boxes the
    /// default, such as false for a bool.
    /// </summary>
    public string? ScheduleWindowOpening<TWindow, TResult, TSetupData>(
        WindowParameters parameters, TSetupData setupData, Action<TResult>? resultAction = null)
        where TWindow : WindowBase<TResult, TSetupData> =>
        ScheduleWindowOpening(typeof(TWindow), parameters, setupData, result => resultAction?.Invoke((TResult)result!));

    public string? ScheduleWindowOpening(
        Type windowType, WindowParameters parameters, object? setupData, Action<object?>? resultAction = null)
    {
        if (windowType.GetCustomAttribute<WindowAttribute>() is not { Name: var name })
        {
            Log.Error($"{windowType} name not set");
            return null;
        }

        // With Only, a window of the same name that is open, covered or waiting refuses the
        // request, and the caller gets null instead of an id.
        if (parameters.Only && All.Any(other => other.Name == name))
            return null;

        Log.Info($"schedule window opening (modal {parameters.Modal})");
        var descriptor = new WindowDescriptor(NewId(), name, windowType, parameters, setupData, resultAction);
        if (parameters.Modal)
        {
            Log.Info("open modal window");
            OpenWindow(descriptor);
        }
        else if (_QueuedWindowsQueue.Count > 0 || _CurrentQueuedWindow is not null)
        {
            // Windows can wait while the slot is empty, if the ordinary window was closed beneath
            // a modal one. The new window then joins them, so that priority decides.
            _QueuedWindowsQueue.Add(descriptor);
            Log.Info($"enqueue queued window, queue size {_QueuedWindowsQueue.Count}");
        }
        else
        {
            Log.Info("open queued window");
            OpenWindow(descriptor);
        }

        return descriptor.Id;
    }

    public void CloseWindow(string? windowId)
    {
        if (windowId is null)
            return;

        if (All.FirstOrDefault(each => each.Id == windowId) is not { } descriptor)
        {
            Log.Info($"no window with id {windowId} was found");
        }
        else if (_ModalWindowsStack.Remove(descriptor))
        {
            Dismiss(descriptor);
            Log.Info($"closing modal from stack {windowId} without callback and result");
        }
        else if (_QueuedWindowsQueue.Remove(descriptor))
        {
            Dismiss(descriptor);
            Log.Info($"closing queued from queue {windowId} without callback and result");
        }
        else
        {
            CloseCurrentWindow(descriptor);
            Log.Info($"closing {(descriptor.Parameters.Modal ? "modal" : "queued")} {windowId}");
        }
    }

    public bool WindowSupportsBackButton(string windowId)
    {
        if (string.IsNullOrEmpty(windowId))
            throw new ArgumentException("empty window id!", nameof(windowId));
        if (All.FirstOrDefault(each => each.Id == windowId) is { } descriptor)
            return descriptor.Parameters.BackButtonSupported;
        Log.Error($"window with id {windowId} closed");
        return false;
    }

    public void ClearCache()
    {
        foreach (var pool in _Pools.Values)
            pool.Dispose();
        _Pools.Clear();
    }

    /// <summary>The ids are counted, not random, so that identical runs have identical ids.</summary>
    string NewId() => new Guid(++_Scheduled, 0, 0, new byte[8]).ToString();

    PrefabPool<WindowBase> PoolOf(WindowDescriptor descriptor)
    {
        if (_Pools.TryGetValue(descriptor.Type, out var pool))
            return pool;
        var template = Templates.Get($"{WindowBase.Folder}/{descriptor.Name}");
        return _Pools[descriptor.Type] = _SceneObjectHierarchyService.Create(
            () => new PrefabPool<WindowBase>(template, descriptor.Name), "UI/WindowsSystem", persistent: true);
    }

    /// <summary>If setting up a window fails, the window never becomes the current one, so the others are not affected.</summary>
    void OpenWindow(WindowDescriptor descriptor)
    {
        var window = PoolOf(descriptor).Pop();
        window.Id = descriptor.Id;
        window.BackgroundButtonSupported = descriptor.Parameters.BackgroundButtonSupported;
        window.OpensUnasked = descriptor.Parameters.OpensUnasked;
        // The parent is set at each opening, because a pooled window may last have been opened
        // with another Critical value.
        window.Object.SetParent(descriptor.Parameters.Critical ? _CriticalWindowsHost : _OrdinaryWindowsHost);
        window.Stretch().Transform.LocalScale = Vector3.One;
        try
        {
            // Connecting comes first, because InitializeWindow relies on injected dependencies. A
            // window that fails here is destroyed instead of going back to the pool half set up.
            window.Connect();
            window.Initialize(descriptor.SetupData);
        }
        catch
        {
            window.Disconnect();
            window.Object.Active = false;
            window.Object.Destroy();
            throw;
        }

        descriptor.Window = window;
        TakePlace(descriptor);
        window.Show();
        WindowOpened?.Invoke(descriptor.Id, descriptor.Type);
    }

    /// <summary>
    /// Modal windows nest: if B opens over A, A goes onto the stack and returns when B closes.
    /// Ordinary windows do not, so callers check that their slot is empty before opening one.
    /// </summary>
    void TakePlace(WindowDescriptor descriptor)
    {
        if (!descriptor.Parameters.Modal)
        {
            _CurrentQueuedWindow = descriptor;
            return;
        }

        if (_CurrentModalWindow is { } covered)
        {
            _ModalWindowsStack.Add(covered);
            Log.Info($"push current modal to stack, stack size {_ModalWindowsStack.Count}");
        }

        _CurrentModalWindow = descriptor;
    }

    void CloseCurrentWindow(WindowDescriptor descriptor)
    {
        // The result is read before Dismiss, because an inactive window finishes hiding at once,
        // and Reset would then have cleared the result.
        object? result = descriptor.Window!.RawResult;
        // The slot is emptied before any handler runs. A modal window opened by the result
        // callback then takes the free slot, instead of pushing the closing window onto the stack.
        if (descriptor.Parameters.Modal)
            _CurrentModalWindow = null;
        else
            _CurrentQueuedWindow = null;
        try
        {
            Dismiss(descriptor);
            descriptor.ResultAction?.Invoke(result);
        }
        finally
        {
            // Runs even if the callback throws, so that waiting windows still get their turn.
            SwitchToNextWindow();
        }
    }

    /// <summary>
    /// A window still in the queue has no object to hide, but WindowClosed is raised for it as
    /// well, without a WindowOpened before it.
    /// </summary>
    void Dismiss(WindowDescriptor descriptor)
    {
        if (descriptor.Window is { } window)
            window.Hide(() => PutAway(descriptor, window));
        WindowClosed?.Invoke(descriptor.Id, descriptor.Type);
    }

    void PutAway(WindowDescriptor descriptor, WindowBase window)
    {
        if (descriptor.Parameters.Cache)
        {
            // Without Reset, the window would still count as initialized, and its next opening
            // would ignore the new setup data.
            window.Reset();
            PoolOf(descriptor).Push(window);
        }
        else
        {
            window.Object.Destroy();
        }
    }

    /// <summary>
    /// Modal windows come before ordinary ones, and a slot that a handler has already filled is
    /// left alone. An uncovered modal window was never hidden, so it only regains its slot, without
    /// Show or WindowOpened. From the queue, the highest priority opens first, and equal priorities
    /// go in the order of scheduling.
    /// </summary>
    void SwitchToNextWindow()
    {
        if (_CurrentModalWindow is not null)
        {
            Log.Info("already switched to existing current modal window");
        }
        else if (_ModalWindowsStack is [.., var uncovered])
        {
            Log.Info($"modal stack count is {_ModalWindowsStack.Count}, next window is modal");
            _ModalWindowsStack.Remove(uncovered);
            _CurrentModalWindow = uncovered;
        }
        else if (_CurrentQueuedWindow is not null)
        {
            Log.Info("already switched to existing current queued window");
        }
        else if (_QueuedWindowsQueue.MaxBy(each => each.Parameters.Priority) is { } next)
        {
            Log.Info("next window is queued");
            OpenFromQueue(next);
        }
        else
        {
            Log.Info("no more windows to open");
        }
    }

    void OpenFromQueue(WindowDescriptor next)
    {
        // Removed before opening, or the switch after a failure would pick the same window again.
        _QueuedWindowsQueue.Remove(next);
        try
        {
            // Window is assigned only after the setup has succeeded. If Show or a WindowOpened
            // handler throws later, the window already holds its slot, so the filter below leaves
            // it there.
            OpenWindow(next);
        }
        catch when (next.Window is null)
        {
            // Whoever scheduled this window is waiting for it to close, and the other windows in the queue for their turn.
            Dismiss(next);
            SwitchToNextWindow();
            throw;
        }
    }

    sealed record WindowDescriptor(
        string Id, string Name, Type Type, WindowParameters Parameters, object? SetupData, Action<object?>? ResultAction)
    {
        /// <summary>Null while the window is waiting.</summary>
        public WindowBase? Window { get; set; }
    }
}
