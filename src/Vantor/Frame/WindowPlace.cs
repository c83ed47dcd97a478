namespace Vantor;

/// <summary>How large the window is. It is needed before any service exists, so it is kept in the preferences.</summary>
/// <param name="Width">Of the window while it does not fill the screen.</param>
public readonly record struct WindowPlace(int Width, int Height, bool FillsScreen = false)
{
    const int Smallest = 64, Largest = 8192;
    const string SizeKey = "WindowSize", FullKey = "WindowFillsScreen";

    static WindowPlace First => new(1600, 900);

    /// <summary>What <c>--size</c> asks for; null without that switch.</summary>
    public static WindowPlace? Asked(CommandLine line) => !line.Has("--size") ? null
        : Parse(line.Value("--size"))
        ?? throw new PlainException($"--size needs a size like 1920x1080, from {Smallest} to {Largest}, not '{line.Value("--size")}'.");

    public static WindowPlace Remembered(Preferences preferences) =>
        (Parse(preferences.GetString(SizeKey)) ?? First) with { FillsScreen = preferences.GetInt(FullKey) > 0 };

    public void Remember(Preferences preferences)
    {
        preferences.SetString(SizeKey, $"{Width}x{Height}");
        preferences.SetInt(FullKey, FillsScreen ? 1 : 0);
    }

    static WindowPlace? Parse(string? size) =>
        size?.Split('x') is [var x, var y] && Side(x) is { } width && Side(y) is { } height ? new WindowPlace(width, height) : null;

    static int? Side(string text) => int.TryParse(text, out int pixels) && pixels is >= Smallest and <= Largest ? pixels : null;
}
