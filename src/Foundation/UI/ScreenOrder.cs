namespace Zeph.UI;

/// <summary>The order of the canvases that cover whole screens; a scene's own interface stands below all of them.</summary>
public static class ScreenOrder
{
    public const int Loading = 42_000;
    public const int Cover = 43_000;
    public const int Message = 44_000;
}
