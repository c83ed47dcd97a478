namespace Zeph.UI;

/// <summary>The order of the canvases that cover whole screens; a scene's own interface stands below all of them.</summary>
public static class ScreenOrder
{
    /// <summary>Above the windows and what a lesson lifts out of its screen.</summary>
    public const int Gestures = 1_100;
    public const int Hints = 1_150;
    public const int Loading = 42_000;

    /// <summary>A toast often answers a button of a window or of the loading screen, so no shade may lie over it.</summary>
    public const int Toasts = 42_500;
    public const int Cover = 43_000;
    public const int Message = 44_000;
}
