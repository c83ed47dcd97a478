using System.Runtime.InteropServices;
using Raylib_cs;

namespace Vantor.Devices;

/// <summary>The native full screen mode of macOS: menu bar and Dock would cover an ordinary window of the monitor's size.</summary>
static unsafe partial class MacWindow
{
    const nint FullScreenStyle = 1 << 14;
    const string ObjectiveC = "/usr/lib/libobjc.dylib";

    /// <summary>The player can also change it from the title bar.</summary>
    public static bool FillsScreen => (Send((nint)Raylib.GetWindowHandle(), Selector("styleMask"), 0) & FullScreenStyle) != 0;

    public static void ToggleFillsScreen() => Send((nint)Raylib.GetWindowHandle(), Selector("toggleFullScreen:"), 0);

    [LibraryImport(ObjectiveC, EntryPoint = "sel_registerName", StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint Selector(string name);

    [LibraryImport(ObjectiveC, EntryPoint = "objc_msgSend")]
    private static partial nint Send(nint receiver, nint selector, nint argument);
}
