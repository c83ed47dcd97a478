using System.Runtime.InteropServices;

namespace Vantor;

/// <summary>
/// Tells macOS that the game is at work. It would otherwise fall asleep while its window is minimised or covered, and the bots that it
/// commands in an online battle would stand still.
/// </summary>
static partial class MacActivity
{
    const string Library = "/usr/lib/libobjc.dylib", MessageSend = "objc_msgSend";
    const ulong BegunByUser = 0xFFFFFF, KeepsMacAwake = 1 << 20;

    /// <summary>It lasts as long as the program, since nothing releases the activity.</summary>
    public static void Begin()
    {
        nint reason = Send(Class("NSString"), Selector("stringWithUTF8String:"), "The battle goes on.");
        nint process = Send(Class("NSProcessInfo"), Selector("processInfo"));
        Send(Send(process, Selector("beginActivityWithOptions:reason:"), BegunByUser & ~KeepsMacAwake, reason), Selector("retain"));
    }

    [LibraryImport(Library, EntryPoint = "objc_getClass", StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint Class(string name);

    [LibraryImport(Library, EntryPoint = "sel_registerName", StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint Selector(string name);

    [LibraryImport(Library, EntryPoint = MessageSend)]
    private static partial nint Send(nint receiver, nint selector);

    [LibraryImport(Library, EntryPoint = MessageSend, StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint Send(nint receiver, nint selector, string argument);

    [LibraryImport(Library, EntryPoint = MessageSend)]
    private static partial nint Send(nint receiver, nint selector, ulong options, nint reason);
}
