using System.Collections;
using Quill.Toolbox;
using Quill.UI.Windows;
using VantorDI;

namespace Zeph.UI.Windows;

/// <summary>A window that waits at a gate.</summary>
/// <param name="ShowCondition">Asked when its turn comes.</param>
public sealed record UIWindowGateRequest(
    Type WindowType, Func<UIWindowGate, bool> ShowCondition, WindowParameters WindowParameters, object? SetupDataContainer,
    Action<object?> ResultCallback);

/// <summary>Collects windows, and once activated shows them one after the other: the LOWEST priority first.</summary>
public sealed class UIWindowGate
{
    [Dependency] readonly IWindowsService _UIWindowsService = null!;
    [Dependency] readonly VantorEventProvider _VantorEventProvider = null!;

    readonly List<UIWindowGateRequest> _Requests = [];
    Routine? _Pass;
    string? _AwaitedWindow;

    /// <summary>How many windows the running pass has shown.</summary>
    public int ShownWindowsCount { get; private set; }

    /// <summary>A disabled gate drops new requests and does nothing else.</summary>
    public bool Enabled { get; set; } = true;

    public void RegisterWindowRequest(UIWindowGateRequest request)
    {
        if (Enabled)
            _Requests.Add(request);
    }

    public void ActivateGate()
    {
        if (!Enabled || _Pass is { IsPending: true })
            return;
        EndPass();
        _UIWindowsService.WindowClosed += OnWindowClosed;
        _Pass = _VantorEventProvider.Start(ShowWindows());
    }

    public void ClearGate()
    {
        if (!Enabled)
            return;
        ShownWindowsCount = 0;
        _Requests.Clear();
    }

    internal void EndPass()
    {
        _Pass?.Stop();
        _UIWindowsService.WindowClosed -= OnWindowClosed;
        ShownWindowsCount = 0;
    }

    IEnumerator ShowWindows()
    {
        while (_Requests.MinBy(each => each.WindowParameters.Priority) is { } request)
        {
            _Requests.Remove(request);
            if (!request.ShowCondition(this))
                continue;
            _AwaitedWindow = _UIWindowsService.ScheduleWindowOpening(
                request.WindowType, request.WindowParameters, request.SetupDataContainer, request.ResultCallback);
            if (_AwaitedWindow is null)
                continue;
            ShownWindowsCount++;
            yield return Wait.Until(() => _AwaitedWindow is null);
        }

        EndPass();
    }

    void OnWindowClosed(string id, Type windowType)
    {
        if (id == _AwaitedWindow)
            _AwaitedWindow = null;
    }
}
