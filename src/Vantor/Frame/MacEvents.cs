using System.Runtime.InteropServices;
using Raylib_cs;
using static Vantor.Devices.ObjectiveC;

namespace Vantor;

/// <summary>
/// The counterpart of <see cref="WaitingEvents"/> for macOS. The waiting events are given to the window one by one, so that we can read
/// what each has changed before the next one overwrites it.
/// </summary>
static unsafe class MacEvents
{
    const ulong AnyEvent = ulong.MaxValue;
    const nint LastOfButtons = 4, KeyDown = 10, LastOfKeys = 12, Wheel = 22, OtherButtonDown = 25, OtherButtonUp = 26;

    static delegate* unmanaged<nint, nint, nint, nint, nint, void> _InsertText;

    /// <summary>
    /// Whether the key that is being heard went to an input method with an unfinished word. It is a key of that word, although the window
    /// library reports it.
    /// </summary>
    public static bool IsKeyOfWord { get; private set; }

    /// <param name="heard">Gets the notches that the wheel has turned.</param>
    public static void Poll(Action<float> heard)
    {
        nint pool = OpenPool();
        nint view = Send((nint)Raylib.GetWindowHandle(), Selector("contentView"));
        if (_InsertText is null)
            EndWordsOf(view);

        nint application = Send(Class("NSApplication"), Selector("sharedApplication"));
        nint atOnce = Send(Class("NSDate"), Selector("distantPast"));
        nint mode = Send(Class("NSString"), Selector("stringWithUTF8String:"), "kCFRunLoopDefaultMode");
        nint next = Selector("nextEventMatchingMask:untilDate:inMode:dequeue:");
        while (Send(application, next, AnyEvent, atOnce, mode, 1) is not 0 and var waiting)
        {
            nint kind = Send(waiting, Selector("type"));
            IsKeyOfWord = kind == KeyDown && HasUnfinishedWord(view);
            Send(application, Selector("sendEvent:"), waiting);

            // The library skips an event without movement, and would still report the notches before it.
            if (kind == Wheel && SendForNumber(waiting, Selector("scrollingDeltaY")) != 0)
                heard(Raylib.GetMouseWheelMoveV().Y);
            else if (kind is <= LastOfButtons or (>= KeyDown and <= LastOfKeys) or OtherButtonDown or OtherButtonUp)
                heard(0);
        }

        // This also hears what has arrived since.
        IsKeyOfWord = HasUnfinishedWord(view);
        ClosePool(pool);
        Raylib.PollInputEvents();
        heard(Raylib.GetMouseWheelMoveV().Y);
    }

    static bool HasUnfinishedWord(nint view)
    {
        nint question = Selector("hasMarkedText");
        return IsTrue(Send(view, Selector("respondsToSelector:"), question)) && IsTrue(Send(view, question));

        // Only the lowest byte of the answer is set.
        static bool IsTrue(nint answer) => (byte)answer != 0;
    }

    /// <summary>
    /// The library does not notice that a word is finished when its text arrives. After the event it would be too late to tell it, since
    /// the same key may have begun the next word.
    /// </summary>
    static void EndWordsOf(nint view)
    {
        nint method = Method(ClassOf(view), Selector("insertText:replacementRange:"));
        _InsertText = (delegate* unmanaged<nint, nint, nint, nint, nint, void>)Replace(
            method, (delegate* unmanaged<nint, nint, nint, nint, nint, void>)&InsertText);
    }

    [UnmanagedCallersOnly]
    static void InsertText(nint view, nint selector, nint text, nint place, nint length)
    {
        Send(view, Selector("unmarkText"));
        _InsertText(view, selector, text, place, length);
    }
}
