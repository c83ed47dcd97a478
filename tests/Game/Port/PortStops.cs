using System.Collections;
using Quill.Composition;
using Quill.UI.Windows;
using Zeph.Shell;
using Zeph.UI;

namespace Zeph.Tests.Port;

/// <summary>A screen or a window of the port, and how to get there from anywhere in it.</summary>
public sealed record PortStop(string Name, Action Open)
{
    public IEnumerator Visit()
    {
        yield return PortStops.ClearTheWay();
        Open();
    }
}

/// <summary>All that the port can show: what the gallery opens, and what the checks of layout and speed go through.</summary>
public static class PortStops
{
    /// <summary>A holiday, a season and the roulettes are all running.</summary>
    public static DateTime Date => new(2026, 12, 26, 12, 0, 0, DateTimeKind.Utc);

    public static IReadOnlyList<PortStop> All =>
    [
        .. MenuUIService.NewStates().Select(state => new PortStop(state.GetType().Name, () => Show(state.GetType()))),
    ];

    /// <summary>Closes every window, and goes home.</summary>
    public static IEnumerator ClearTheWay()
    {
        var windows = Get<IWindowsService>();
        do
        {
            windows.CloseWindow(windows.GetActiveWindow()?.Id);
            Show(typeof(PortUIState));
            yield return Wait.RealSeconds(0.5f);
        }
        while (windows.AnyWindow);
    }

    static T Get<T>() where T : class => CompositionRoot.Container.Require<T>();

    static void Show(Type state) => Get<UIPanelService>().SwitchToState(state, needSaveHistory: true, removeHistoryCycles: true);
}
