using System.Runtime.InteropServices;

namespace Vantor;

/// <summary>Tells macOS what it would not expect of a program. Objects that are missing are 0, and answer 0 to everything.</summary>
static partial class MacProgram
{
    const string Library = "/usr/lib/libobjc.dylib", MessageSend = "objc_msgSend";
    const nint BegunByUser = 0xFFFFFF, KeepsMacAwake = 1 << 20;

    /// <summary>The four letters "why?".</summary>
    const nint QuitReason = 0x7768793F;

    /// <summary>To be called after SDL has set up the program's menu.</summary>
    public static void Begin()
    {
        GoOnWhileCovered();
        LeaveKeyToGame();
    }

    /// <summary>
    /// To be called while SDL reports a request to quit. Only a system that logs out, restarts or shuts down gives a reason for it.
    /// </summary>
    public static bool IsSessionEnding()
    {
        nint request = Send(Send(Class("NSAppleEventManager"), Selector("sharedAppleEventManager")), Selector("currentAppleEvent"));
        return Send(request, Selector("attributeDescriptorForKeyword:"), QuitReason) != 0;
    }

    /// <summary>
    /// The game would otherwise fall asleep while its window is minimised or covered, and the bots that it commands in an online battle
    /// would stand still. This lasts as long as the program, since nothing releases the activity.
    /// </summary>
    static void GoOnWhileCovered()
    {
        nint process = Send(Class("NSProcessInfo"), Selector("processInfo"));
        nint activity = Send(
            process, Selector("beginActivityWithOptions:reason:"), BegunByUser & ~KeepsMacAwake, Text("The battle goes on."));
        Send(activity, Selector("retain"));
    }

    /// <summary>
    /// SDL's menu closes the window with Cmd+W. Players who hold W to sail ahead and change to another program with Cmd+Tab would end the
    /// game.
    /// </summary>
    static void LeaveKeyToGame()
    {
        nint menu = Send(Send(Class("NSApplication"), Selector("sharedApplication")), Selector("windowsMenu"));
        Send(Send(menu, Selector("itemWithTitle:"), Text("Close")), Selector("setKeyEquivalent:"), Text(""));
    }

    static nint Text(string text) => Send(Class("NSString"), Selector("stringWithUTF8String:"), text);

    [LibraryImport(Library, EntryPoint = "objc_getClass", StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint Class(string name);

    [LibraryImport(Library, EntryPoint = "sel_registerName", StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint Selector(string name);

    [LibraryImport(Library, EntryPoint = MessageSend)]
    private static partial nint Send(nint receiver, nint selector, nint first = 0, nint second = 0);

    [LibraryImport(Library, EntryPoint = MessageSend, StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint Send(nint receiver, nint selector, string argument);
}
