using Raylib_cs;
using static Vantor.Devices.ObjectiveC;

namespace Vantor.Devices;

/// <summary>The native full screen mode of macOS: menu bar and Dock would cover an ordinary window of the monitor's size.</summary>
static unsafe class MacWindow
{
    const nint FullScreenStyle = 1 << 14;

    /// <summary>The player can also change it from the title bar.</summary>
    public static bool FillsScreen => (Send((nint)Raylib.GetWindowHandle(), Selector("styleMask")) & FullScreenStyle) != 0;

    public static void ToggleFillsScreen() => Send((nint)Raylib.GetWindowHandle(), Selector("toggleFullScreen:"));
}
