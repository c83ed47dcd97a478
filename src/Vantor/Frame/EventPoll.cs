using System.Runtime.CompilerServices;
using System.Runtime.ExceptionServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;
using static SDL.SDL_EventType;

namespace Vantor;

/// <summary>
/// Asks SDL what has happened. While a player of Windows holds the window's title bar or frame, SDL does not answer. It only reports
/// redraws and movements of the window, and the game then runs its frames.
/// </summary>
static unsafe class EventPoll
{
    const int RedrawOfHeldWindow = 1;

    static Action? _RunFrame;
    static bool _IsAsking, _IsHeld;
    static ExceptionDispatchInfo? _Failure;

    /// <summary>
    /// Whether the last request to quit came from the player and not from the system. Only Macs have such requests, from the menu and the
    /// Dock.
    /// </summary>
    public static bool IsQuitByPlayer { get; private set; }

    public static void Begin() => SDL_AddEventWatch(&Watch, 0);

    public static void End() => SDL_RemoveEventWatch(&Watch, 0);

    /// <param name="runFrame">Called again and again while the window is held. What it asks here itself is answered with false.</param>
    public static bool Next(SDL_Event* next, Action runFrame)
    {
        if (_IsAsking)
            return false;
        _IsAsking = true;
        _IsHeld = false;
        _RunFrame = runFrame;
        bool hasHappened = SDL_PollEvent(next);
        _IsAsking = false;
        _RunFrame = null;

        var failure = _Failure;
        _Failure = null;
        failure?.Throw();
        return hasHappened;
    }

    /// <summary>Sees each event as it arises. SDL also calls this on other threads, but never with an event of the window.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static SDLBool Watch(nint _, SDL_Event* sdlEvent)
    {
        if (sdlEvent->Type == SDL_EVENT_MOUSE_BUTTON_DOWN)
            X11Clicks.MarkTaken();
        if (sdlEvent->Type == SDL_EVENT_QUIT)
            IsQuitByPlayer = OperatingSystem.IsMacOS() && !MacProgram.IsSessionEnding();
        if (sdlEvent->Type is not (SDL_EVENT_WINDOW_EXPOSED or SDL_EVENT_WINDOW_MOVED or SDL_EVENT_WINDOW_RESIZED))
            return true;
        _IsHeld |= sdlEvent->Type == SDL_EVENT_WINDOW_EXPOSED && sdlEvent->window.data1 == RedrawOfHeldWindow;
        if (!_IsHeld || _RunFrame is not { } runFrame)
            return true;

        // The frame may itself cause such events. After one that failed there is no other.
        _RunFrame = null;
        try
        {
            runFrame();
            _RunFrame = runFrame;
        }
        catch (Exception exception)
        {
            // SDL cannot pass it on.
            _Failure = ExceptionDispatchInfo.Capture(exception);
        }

        return true;
    }
}
