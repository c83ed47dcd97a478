using System.Runtime.InteropServices;
using Raylib_cs;

namespace Vantor;

/// <summary>
/// The counterpart of <see cref="WaitingEvents"/> for Windows. There the messages cannot be held back, but they pass through here on their
/// way to the window library, so that we can read what each has changed before the next one overwrites it.
/// </summary>
static unsafe partial class WindowsMessages
{
    const uint KeyDown = 0x100, Letter = 0x102, LastOfKeys = 0x109;
    const uint Move = 0x200, Wheel = 0x20A, LastOfMouse = 0x20E;

    static nint _Library;
    static Action<float>? _Heard;
    static uint _Unheard;

    /// <param name="heard">Gets the notches that the wheel has turned.</param>
    public static void Poll(Action<float> heard)
    {
        const int Procedure = -4;
        if (_Library == 0)
            _Library = SetWindowLongPtrW((nint)Raylib.GetWindowHandle(), Procedure, &Pass);

        _Heard = heard;
        Raylib.PollInputEvents();
        Hear();
        _Heard = null;
    }

    [UnmanagedCallersOnly]
    static nint Pass(nint window, uint message, nuint parameter, nint details)
    {
        // The letter that a key types comes as the next message and belongs to it.
        bool isInput = message is (>= KeyDown and <= LastOfKeys) or (>= Move and <= LastOfMouse);
        if (isInput && _Unheard != 0 && (_Unheard, message) != (KeyDown, Letter))
            Hear();
        nint result = CallWindowProcW(_Library, window, message, parameter, details);
        if (isInput && message != Move)
            _Unheard = message;
        return result;
    }

    static void Hear()
    {
        _Heard?.Invoke(_Unheard == Wheel ? Raylib.GetMouseWheelMoveV().Y : 0);
        _Unheard = 0;
    }

    [LibraryImport("user32.dll")]
    private static partial nint SetWindowLongPtrW(
        nint window, int place, delegate* unmanaged<nint, uint, nuint, nint, nint> procedure);

    [LibraryImport("user32.dll")]
    private static partial nint CallWindowProcW(nint procedure, nint window, uint message, nuint parameter, nint details);
}
