using System.Collections;
using Quill.Toolbox;
using Quill.UI.Windows;

namespace Zeph.UI.Windows;

/// <summary>A window that waits at a gate.</summary>
/// <param name="ShowCondition">Checked when the window's turn comes.</param>
/// <param name="IsUrgent">The window opens even while the others must wait.</param>
public sealed record UIWindowGateRequest(
    Type WindowType, Func<UIWindowGate, bool> ShowCondition, WindowParameters WindowParameters, object? SetupDataContainer,
    Action<object?> ResultCallback, bool IsUrgent = false);

/// <summary>Collects windows, and once activated shows each when no other is open: the LOWEST priority first.</summary>
public sealed class UIWindowGate(Func<bool>? mustWait)
{
    [Dependency] readonly IWindowsService _UIWindowsService = null!;
    [Dependency] readonly VantorEventProvider _VantorEventProvider = null!;

    readonly List<UIWindowGateRequest> _Requests = [];
    Routine? _Pass;

    /// <summary>The number of windows that the current pass has shown.</summary>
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
        ShownWindowsCount = 0;
        _Pass = _VantorEventProvider.Start(ShowWindows());
    }

    public void ClearGate()
    {
        if (!Enabled)
            return;
        ShownWindowsCount = 0;
        _Requests.Clear();
    }

    internal void EndPass() => _Pass?.Stop();

    IEnumerator ShowWindows()
    {
        do
        {
            yield return Wait.While(() => _UIWindowsService.AnyWindow);

            // The last window may open another one at the end of the frame, for example with the reward from a gift.
            yield return Wait.NextFrame;
            if (!_UIWindowsService.AnyWindow)
                ShowNext();
        }
        while (_Requests.Count > 0 || _UIWindowsService.AnyWindow);
    }

    void ShowNext()
    {
        bool othersWait = mustWait?.Invoke() == true;
        if (_Requests.Where(each => each.IsUrgent || !othersWait).MinBy(each => each.WindowParameters.Priority) is not { } request)
            return;

        _Requests.Remove(request);
        if (request.ShowCondition(this) && _UIWindowsService.ScheduleWindowOpening(
            request.WindowType, request.WindowParameters, request.SetupDataContainer, request.ResultCallback) is not null)
        {
            ShownWindowsCount++;
        }
    }
}
