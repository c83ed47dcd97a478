using Quill.Services;
using Quill.Toolbox;
using Quill.UI.Windows;
using Zeph.Devices;

namespace Zeph.UI;

/// <summary>Defines what the back key does: it closes the newest window or, without one, returns to the previous screen.</summary>
public sealed class EscapeUIService : ILoadableService, IUnloadableService
{
    [Dependency] readonly VantorEventProvider _VantorEventProvider = null!;
    [Dependency] readonly IWindowsService _UIWindowsService = null!;
    [Dependency] readonly UIPanelService _UIPanelService = null!;
    [Dependency] readonly InputService _InputService = null!;
    [Dependency] readonly Container _Container = null!;

    /// <summary>The last action handles the key.</summary>
    readonly List<BackButtonActionBase> _BackButtonStack = [];

    public bool HardwareEscapeEnable { get; set; }

    public void Load()
    {
        _UIWindowsService.WindowOpened += OnWindowOpened;
        _UIWindowsService.WindowClosed += OnWindowClosed;
        _VantorEventProvider.OnUpdate += OnUpdate;
        HardwareEscapeEnable = true;
    }

    public void Unload()
    {
        _UIWindowsService.WindowOpened -= OnWindowOpened;
        _UIWindowsService.WindowClosed -= OnWindowClosed;
        _VantorEventProvider.OnUpdate -= OnUpdate;
        ClearHistory();
    }

    public void AddBackButtonAction(BackButtonActionBase action)
    {
        _Container.Inject(action);
        _BackButtonStack.Add(action);
    }

    public void RemoveBackButtonAction(BackButtonActionBase action) => _BackButtonStack.Remove(action);

    public void ClearHistory() => _BackButtonStack.Clear();

    public void OnBackButtonPressed()
    {
        // Windows outlive the screens over which they were opened, so one may be older than this service.
        if (_BackButtonStack is [] && _UIWindowsService.GetActiveWindow() is { } older)
            OnWindowOpened(older.Id, older.GetType());

        if (_BackButtonStack is not [.., var action])
            _UIPanelService.BackToPreviousState();
        else if (action.Invoke())
            _BackButtonStack.Remove(action);
    }

    /// <summary>Listens for the back key. An open list takes it first, to close itself.</summary>
    void OnUpdate()
    {
        if (HardwareEscapeEnable && _InputService.Interface.Back.WasPressed && !App.Current.Interface.UsedCancel)
            OnBackButtonPressed();
    }

    void OnWindowOpened(string id, Type windowType) => AddBackButtonAction(new BackButtonWindowCloseAction(id));

    void OnWindowClosed(string id, Type windowType) =>
        _BackButtonStack.RemoveAll(action => action is BackButtonWindowCloseAction close && close.WindowId == id);
}

public abstract class BackButtonActionBase
{
    /// <summary>Returns true when the action is finished; false keeps it for the next press.</summary>
    public abstract bool Invoke();
}

public sealed class BackButtonFuncAction(Func<bool> action) : BackButtonActionBase
{
    public override bool Invoke() => action();
}

public sealed class BackButtonWindowCloseAction(string windowId) : BackButtonActionBase
{
    [Dependency] readonly IWindowsService _UIWindowsService = null!;

    public string WindowId => windowId;

    public override bool Invoke()
    {
        if (!_UIWindowsService.WindowSupportsBackButton(windowId))
            return false;
        _UIWindowsService.CloseWindow(windowId);
        return true;
    }
}
