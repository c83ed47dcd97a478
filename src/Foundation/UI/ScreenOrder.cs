namespace Zeph.UI;

/// <summary>The order of the canvases that cover whole screens; a scene's own interface is below all of them.</summary>
public static class ScreenOrder
{
    /// <summary>A lesson in port, between the screens and the windows: its shade, and the highlighted elements above it.</summary>
    public const int LessonShade = 40, LessonReading = 41, LessonControls = 42;

    /// <summary>Above the windows, because a lesson may also point at their buttons.</summary>
    public const int LessonOutlines = 1_000;

    /// <summary>Above the windows and the elements that a lesson highlights.</summary>
    public const int Gestures = 1_100;
    public const int Hints = 1_150;
    public const int Loading = 42_000;

    /// <summary>A toast is often the response to a button in a window or on the loading screen, so no shade may cover it.</summary>
    public const int Toasts = 42_500;
    public const int Cover = 43_000;
    public const int PageOnCover = Cover + 1;

    /// <summary>Critical windows must also be visible while the game starts or loads.</summary>
    public const int CriticalWindows = 43_500;
    public const int Message = 44_000;
}
