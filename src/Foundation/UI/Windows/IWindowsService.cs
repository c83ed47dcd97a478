namespace Quill.UI.Windows;

/// <summary>
/// All windows are opened through this service. A modal window opens at once, above any earlier modal one; ordinary windows are shown one
/// at a time, by priority. A result is delivered as its window begins to close, before the next one opens.
/// </summary>
public interface IWindowsService
{
    /// <summary>Passes the window's id and class.</summary>
    event Action<string, Type> WindowOpened, WindowClosed;

    /// <summary>Whether any is open, covered or waiting.</summary>
    bool AnyWindow { get; }

    /// <summary>Whether one of exactly this class is in front; covered and waiting ones do not count.</summary>
    bool IsWindowActive(Type windowType);

    WindowBase? GetActiveWindow();

    /// <summary>Returns the window's id, or null when the window is refused.</summary>
    string? ScheduleWindowOpening(Type windowType, WindowParameters parameters, object? setupData, Action<object?>? resultAction = null);

    /// <inheritdoc cref="ScheduleWindowOpening"/>
    string? ScheduleWindowOpening<TWindow, TResult, TSetupData>(
        WindowParameters parameters, TSetupData setupData, Action<TResult>? resultAction = null)
        where TWindow : WindowBase<TResult, TSetupData>;

    /// <summary>A covered or waiting window is closed without a result. Does nothing without an id.</summary>
    void CloseWindow(string? windowId);

    bool WindowSupportsBackButton(string windowId);

    /// <summary>Removes the closed windows that are kept for reuse.</summary>
    void ClearCache();
}

/// <summary>How a window is shown.</summary>
/// <param name="Priority">The waiting window with the highest priority opens first.</param>
/// <param name="Cache">The closed window is kept and reused.</param>
/// <param name="BackgroundButtonSupported">A click outside the window closes it.</param>
/// <param name="Critical">The window is in front of all others.</param>
/// <param name="Only">The window is refused while another of its class is open or waiting.</param>
/// <param name="OpensUnasked">The window opens without the player's action, so its controls do not respond for the first moment.</param>
public readonly record struct WindowParameters(
    int Priority = WindowParameters.NormalPriority, bool Modal = false, bool Cache = false, bool BackButtonSupported = false,
    bool BackgroundButtonSupported = false, bool Critical = false, bool Only = false, int Gate = 0, bool OpensUnasked = false)
{
    public const int LowPriority = 0, NormalPriority = 50, HighPriority = 100;

    public static WindowParameters Uncached { get; } = new(BackButtonSupported: true, BackgroundButtonSupported: true);
    public static WindowParameters Default { get; } = Uncached with { Cache = true };
    public static WindowParameters UncachedModal { get; } = Uncached with { Modal = true };
}

/// <summary>Sets the name of a window class, which is also that of its template in "Prefabs/UI/Windows".</summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class WindowAttribute(string name) : Attribute
{
    public string Name => name;
}
