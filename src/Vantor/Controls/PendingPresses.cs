using System.Runtime.InteropServices;

namespace Vantor.Controls;

/// <summary>
/// The window library keeps only the last state of a mouse button, so a click that begins and ends between two frames is lost,
/// which happens often where drawing is slow. Under X11 we therefore look through the waiting events before it takes them.
/// </summary>
sealed unsafe partial class PendingPresses
{
    const int ButtonPress = 4;

    // Where an XButtonEvent keeps its button on a 64-bit system, and the size of any XEvent.
    const int ButtonOffset = 84, EventSize = 192;

    int _XButtons;

    public bool Contains(MouseButton button) =>
        (_XButtons & 1 << button switch { MouseButton.Left => 1, MouseButton.Middle => 2, _ => 3 }) != 0;

    public void Look()
    {
        if (!OperatingSystem.IsLinux() || !Environment.Is64BitProcess || glXGetCurrentDisplay() is not (not 0 and var display))
            return;
        int buttons = 0;
        byte* unused = stackalloc byte[EventSize];
        XCheckIfEvent(display, unused, &Note, &buttons);
        _XButtons = buttons;
    }

    // Answers "no" to every event, which leaves them all in the queue.
    [UnmanagedCallersOnly]
    static int Note(nint display, byte* waiting, int* buttons)
    {
        if (*(int*)waiting == ButtonPress)
            *buttons |= 1 << *(int*)(waiting + ButtonOffset);
        return 0;
    }

    [LibraryImport("libGL.so.1")]
    private static partial nint glXGetCurrentDisplay();

    [LibraryImport("libX11.so.6")]
    private static partial int XCheckIfEvent(nint display, byte* found, delegate* unmanaged<nint, byte*, int*, int> wanted, int* argument);
}
