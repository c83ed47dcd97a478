namespace Zeph.UI;

/// <summary>The order of the canvases that cover whole screens; a scene's own interface stands below all of them.</summary>
public static class ScreenOrder
{
    /// <summary>A lesson in port, between the screens and the windows: its shade, and what it lifts above that.</summary>
    public const int LessonShade = 40, LessonReading = 41, LessonControls = 42;

    /// <summary>Above the windows, whose buttons a lesson may point at too.</summary>
    public const int LessonOutlines = 1_000;

    /// <summary>Above the windows and what a lesson lifts out of its screen.</summary>
    public const int Gestures = 1_100;
    public const int Hints = 1_150;
    public const int Loading = 42_000;

    /// <summary>A toast often answers a button of a window or of the loading screen, so no shade may lie over it.</summary>
    public const int Toasts = 42_500;
    public const int Cover = 43_000;

    /// <summary>They must be seen while the game starts or loads, too.</summary>
    public const int CriticalWindows = 43_500;
    public const int Message = 44_000;
}
