using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Vantor;

/// <summary>The window library crashes when the X server is missing or cannot draw, so the server is asked first.</summary>
static partial class XDisplay
{
    static nint _Display;

    static bool HasWayland => Environment.GetEnvironmentVariable("WAYLAND_DISPLAY") is { Length: > 0 };

    /// <summary>Why no window can be opened; null when one can, and on other systems.</summary>
    public static string? Fault()
    {
        if (!OperatingSystem.IsLinux())
            return null;
        if (Environment.GetEnvironmentVariable("DISPLAY") is not { Length: > 0 } name)
            return HasWayland ? "The game's window needs XWayland, which this desktop lacks." : "There is no screen to open a window on.";
        try
        {
            if (_Display == 0 && (_Display = XOpenDisplay(0)) == 0)
                return $"The screen {name} does not respond, so no window can be opened: check the variable DISPLAY.";

            // The connection stays open: a server that loses its last client resets and refuses new ones meanwhile.
            return CanDraw() ? null : $"The screen {name} has no OpenGL 3.3, which the game needs: is the newest graphics driver installed?";
        }
        catch (DllNotFoundException)
        {
            return "System libraries for windows and OpenGL are missing: ./zeph names them, and ./play installs them.";
        }
    }

    public static void ResetScreenSaver()
    {
        _ = XResetScreenSaver(_Display);
        _ = XFlush(_Display);
    }

    /// <summary>
    /// Creates a context like the game's and destroys it. A server that refuses it reports an X error, which would otherwise end the
    /// process.
    /// </summary>
    static unsafe bool CanDraw()
    {
        const int MajorVersion = 0x2091, MinorVersion = 0x2092, Profile = 0x9126, CoreProfile = 1;
        if (glXQueryExtension(_Display, 0, 0) == 0)
            return false;

        var create = (delegate* unmanaged<nint, nint, nint, int, int*, nint>)glXGetProcAddressARB("glXCreateContextAttribsARB");
        int anyFormat = 0;
        nint* formats = glXChooseFBConfig(_Display, XDefaultScreen(_Display), &anyFormat, out int count);
        if (create is null || formats is null || count == 0)
            return false;

        nint formerHandler = XSetErrorHandler(&Overhear);
        int* wishes = stackalloc[] { MajorVersion, 3, MinorVersion, 3, Profile, CoreProfile, 0 };
        nint context = create(_Display, formats[0], 0, 1, wishes);
        _ = XSync(_Display, 0);
        if (context != 0)
            glXDestroyContext(_Display, context);
        _ = XSync(_Display, 0);
        _ = XSetErrorHandler((delegate* unmanaged[Cdecl]<nint, nint, int>)formerHandler);
        _ = XFree(formats);
        return context != 0;
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static int Overhear(nint display, nint error) => 0;

    [LibraryImport("libX11.so.6")]
    private static partial nint XOpenDisplay(nint name);

    [LibraryImport("libX11.so.6")]
    private static partial int XResetScreenSaver(nint display);

    [LibraryImport("libX11.so.6")]
    private static partial int XFlush(nint display);

    [LibraryImport("libX11.so.6")]
    private static partial int XDefaultScreen(nint display);

    [LibraryImport("libX11.so.6")]
    private static partial int XSync(nint display, int discards);

    [LibraryImport("libX11.so.6")]
    private static unsafe partial int XFree(void* data);

    [LibraryImport("libX11.so.6")]
    private static unsafe partial nint XSetErrorHandler(delegate* unmanaged[Cdecl]<nint, nint, int> handler);

    [LibraryImport("libGL.so.1")]
    private static partial int glXQueryExtension(nint display, nint errorBase, nint eventBase);

    [LibraryImport("libGL.so.1", StringMarshalling = StringMarshalling.Utf8)]
    private static unsafe partial void* glXGetProcAddressARB(string name);

    [LibraryImport("libGL.so.1")]
    private static unsafe partial nint* glXChooseFBConfig(nint display, int screen, int* wishes, out int count);

    [LibraryImport("libGL.so.1")]
    private static partial void glXDestroyContext(nint display, nint context);
}
