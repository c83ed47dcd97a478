namespace Quill.UI.Windows;

/// <summary>
/// The one way to open a window. A modal one opens at once, over the modal one before it; ordinary ones are shown one at a time,
/// by priority. A result is delivered as its window begins to close, before the next one opens.
/// </summary>
public interface IWindowsService
{
    /// <summary>With the window's id and class.</summary>
    event Action<string, Type> WindowOpened, WindowClosed;

    /// <summary>Whether any is open, covered or waiting.</summary>
    bool AnyWindow { get; }

    /// <summary>Whether one of exactly this class is in front; covered and waiting ones do not count.</summary>
    bool IsWindowActive(Type windowType);

    WindowBase? GetActiveWindow();

    /// <summary>Answers with the window's id, or with none when it is refused.</summary>
    string? ScheduleWindowOpening(Type windowType, WindowParameters parameters, object? setupData, Action<object?>? resultAction = null);

    /// <inheritdoc cref="ScheduleWindowOpening"/>
    string? ScheduleWindowOpening<TWindow, TResult, TSetupData>(
        WindowParameters parameters, TSetupData setupData, Action<TResult>? resultAction = null)
        where TWindow : WindowBase<TResult, TSetupData>;

    /// <summary>A window that is covered or still waiting goes without a result. Without an id there is nothing to close.</summary>
    void CloseWindow(string? windowId);

    bool WindowSupportsBackButton(string windowId);

    /// <summary>Drops the windows that are kept for use again.</summary>
    void ClearCache();
}

/// <summary>How a window is shown.</summary>
/// <param name="Priority">Of waiting windows the one with the highest opens first.</param>
/// <param name="Cache">The closed window is kept and used again.</param>
/// <param name="BackgroundButtonSupported">A click beside the window closes it.</param>
/// <param name="Critical">It stands in front of all other windows.</param>
/// <param name="Only">It is refused while another of its class is open or waiting.</param>
public readonly record struct WindowParameters(
    int Priority = WindowParameters.NormalPriority, bool Modal = false, bool Cache = false, bool BackButtonSupported = false,
    bool BackgroundButtonSupported = false, bool Critical = false, bool Only = false, int Gate = 0)
{
    public const int LowPriority = 0, NormalPriority = 50, HighPriority = 100;

    public static WindowParameters Uncached { get; } = new(BackButtonSupported: true, BackgroundButtonSupported: true);
    public static WindowParameters Default { get; } = Uncached with { Cache = true };
    public static WindowParameters UncachedModal { get; } = Uncached with { Modal = true };
}

/// <summary>Gives a window class its name, under which it has a template in "Prefabs/UI/Windows".</summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class WindowAttribute(string name) : Attribute
{
    public string Name => name;
}
