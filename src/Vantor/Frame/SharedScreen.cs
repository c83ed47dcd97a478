using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Vantor;

/// <summary>
/// Some graphics drivers for Windows take the screen away from all other programs when a window covers exactly one monitor. It then turns
/// black whenever the player changes to another program. A window that is one pixel wider is left alone.
/// </summary>
static unsafe partial class SharedScreen
{
    const uint KeepsCorner = 0x2, KeepsOrder = 0x4, StaysInactive = 0x10;

    /// <summary>
    /// To be called each time SDL lets the window fill the screen, and not in each frame: under Wine, window managers take the pixel back.
    /// </summary>
    public static void Keep(SDL_Window* window)
    {
        if (!OperatingSystem.IsWindows() || (SDL_GetWindowFlags(window) & SDL_WindowFlags.SDL_WINDOW_FULLSCREEN) == 0)
            return;
        int width, height;
        SDL_Rect monitor;
        if (!SDL_GetWindowSize(window, &width, &height) || !SDL_GetDisplayBounds(SDL_GetDisplayForWindow(window), &monitor)
            || width != monitor.w)
            return;
        nint handle = SDL_GetPointerProperty(SDL_GetWindowProperties(window), SDL_PROP_WINDOW_WIN32_HWND_POINTER, 0);
        SetWindowPos(handle, 0, 0, 0, width + 1, height, KeepsCorner | KeepsOrder | StaysInactive);
    }

    [LibraryImport("user32.dll")]
    private static partial int SetWindowPos(nint window, nint above, int x, int y, int width, int height, uint flags);
}
