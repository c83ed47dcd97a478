using System.Runtime.InteropServices;

namespace Vantor;

/// <summary>
/// Between two polls, the window library keeps only the last state of a mouse button, the last notch of the wheel and sixteen keys, so it
/// would lose clicks and letters where drawing is slow. Under X11 we therefore take the waiting events and hand them back in portions.
/// </summary>
sealed unsafe partial class WaitingEvents
{
    const int KeyPress = 2, ButtonRelease = 5, GenericEvent = 35;

    readonly List<XEvent> _Taken = [];
    nint _Display;

    public bool AreLeft => _Taken.Count > 0;

    /// <summary>
    /// Hands back all events up to the next press or release of a key or button. Each poll ends by fetching the events that came meanwhile;
    /// those are taken as well, or they would overtake the ones that still wait here.
    /// </summary>
    public void HandBackPortion()
    {
        Take();
        int last = _Taken.FindIndex(waiting => waiting.Type is >= KeyPress and <= ButtonRelease);
        int count = last < 0 ? _Taken.Count : last + 1;
        for (int i = count - 1; i >= 0; i--)
        {
            var handedBack = _Taken[i];
            _ = XPutBackEvent(_Display, &handedBack);
        }

        _Taken.RemoveRange(0, count);
    }

    void Take()
    {
        if (!OperatingSystem.IsLinux() || !Environment.Is64BitProcess || (_Display = glXGetCurrentDisplay()) == 0)
            return;
        XEvent taken;
        while (XCheckIfEvent(_Display, &taken, &CanBeTaken, 0) != 0)
            _Taken.Add(taken);
    }

    /// <summary>Generic events have additional data that is lost when they leave the queue.</summary>
    [UnmanagedCallersOnly]
    static int CanBeTaken(nint display, XEvent* waiting, nint argument) => waiting->Type == GenericEvent ? 0 : 1;

    [LibraryImport("libGL.so.1")]
    private static partial nint glXGetCurrentDisplay();

    [LibraryImport("libX11.so.6")]
    private static partial int XCheckIfEvent(
        nint display, XEvent* found, delegate* unmanaged<nint, XEvent*, nint, int> wanted, nint argument);

    [LibraryImport("libX11.so.6")]
    private static partial int XPutBackEvent(nint display, XEvent* handedBack);

    /// <summary>Has the size of the structure on 64-bit systems.</summary>
    [StructLayout(LayoutKind.Sequential, Size = 192)]
    readonly struct XEvent
    {
        public readonly int Type;
    }
}
