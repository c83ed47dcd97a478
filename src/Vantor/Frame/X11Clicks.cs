using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Vantor;

/// <summary>
/// X11 reports each press of a mouse button twice: from the mouse, and from the pointer that all mice share. Window managers look at the
/// second report first, and on a busy machine it may come only after the button is up again. SDL would then make two clicks of one.
/// </summary>
static unsafe class X11Clicks
{
    const int ReportOfExtension = 35, ButtonPress = 4;

    /// <summary>In milliseconds. The times start again from 0 every 50 days.</summary>
    const uint MaxDelay = 60_000;

    static uint _ReportedAt, _TakenAt;

    public static void Begin()
    {
        if (OperatingSystem.IsLinux())
            SDL_SetX11EventHook(&Hook, 0);
    }

    /// <summary>SDL has made a press of the last report. It does not take every one from the mouse, so the second may be needed.</summary>
    public static void MarkTaken() => _TakenAt = _ReportedAt;

    /// <summary>Whether SDL may have a report.</summary>
    internal static bool Passes(in Report report)
    {
        if (report.Type != ReportOfExtension || report.Kind != ButtonPress)
            return true;
        _ReportedAt = (uint)report.Press->Time;
        return report.Press->Device == report.Press->Source || _TakenAt - _ReportedAt > MaxDelay;
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static SDLBool Hook(nint _, nint report) => Passes(*(Report*)report);

    /// <summary>How every report of X11 begins, and one of an extension goes on.</summary>
    internal struct Report
    {
        public int Type;
        public nuint Serial;
        public int IsSent;
        public nint Display;
        public int Extension, Kind;
        public uint Cookie;
        public Press* Press;
    }

    internal struct Press
    {
        public int Type;
        public nuint Serial;
        public int IsSent;
        public nint Display;
        public int Extension, Kind;
        public nuint Time;
        public int Device, Source;
    }
}
