using System.Runtime.InteropServices;

namespace Vantor;

/// <summary>The window library crashes when the X server is missing or cannot draw, so the server is asked first.</summary>
static partial class XDisplay
{
    static nint _Display;

    /// <summary>Why no window can be opened; null when one can, and on other systems.</summary>
    public static string? Fault()
    {
        if (!OperatingSystem.IsLinux())
            return null;
        if (Environment.GetEnvironmentVariable("DISPLAY") is not { Length: > 0 } name)
            return "There is no screen to open a window on. ./play shows a demonstration under a virtual one.";
        try
        {
            if (_Display == 0 && (_Display = XOpenDisplay(0)) == 0)
                return $"The screen {name} does not answer, so no window can be opened: check the variable DISPLAY.";
            bool draws = glXQueryExtension(_Display, 0, 0) != 0;

            // The connection stays open: a server that loses its last client starts afresh and refuses the next one meanwhile.
            return draws ? null : $"The screen {name} has no OpenGL, which the game needs: is the graphics driver installed?";
        }
        catch (DllNotFoundException)
        {
            return "The system libraries for windows and OpenGL are missing: start the game with ./play, which installs them.";
        }
    }

    public static void ResetScreenSaver()
    {
        _ = XResetScreenSaver(_Display);
        _ = XFlush(_Display);
    }

    [LibraryImport("libX11.so.6")]
    private static partial nint XOpenDisplay(nint name);

    [LibraryImport("libX11.so.6")]
    private static partial int XResetScreenSaver(nint display);

    [LibraryImport("libX11.so.6")]
    private static partial int XFlush(nint display);

    [LibraryImport("libGL.so.1")]
    private static partial int glXQueryExtension(nint display, nint errorBase, nint eventBase);
}
