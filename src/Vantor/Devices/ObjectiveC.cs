using System.Runtime.InteropServices;

namespace Vantor.Devices;

/// <summary>Sends messages to the objects of macOS. A missing object is 0 and answers 0 to everything.</summary>
static unsafe partial class ObjectiveC
{
    const string Library = "/usr/lib/libobjc.dylib", MessageSend = "objc_msgSend";

    [LibraryImport(Library, EntryPoint = "objc_getClass", StringMarshalling = StringMarshalling.Utf8)]
    public static partial nint Class(string name);

    [LibraryImport(Library, EntryPoint = "sel_registerName", StringMarshalling = StringMarshalling.Utf8)]
    public static partial nint Selector(string name);

    [LibraryImport(Library, EntryPoint = MessageSend)]
    public static partial nint Send(nint receiver, nint selector, nint argument = 0);

    [LibraryImport(Library, EntryPoint = MessageSend, StringMarshalling = StringMarshalling.Utf8)]
    public static partial nint Send(nint receiver, nint selector, string argument);

    [LibraryImport(Library, EntryPoint = MessageSend)]
    public static partial nint Send(nint receiver, nint selector, ulong first, nint second, nint third, byte fourth);

    [LibraryImport(Library, EntryPoint = MessageSend)]
    public static partial double SendForNumber(nint receiver, nint selector);

    /// <summary>Objects that the system creates for us live until the pool is closed.</summary>
    [LibraryImport(Library, EntryPoint = "objc_autoreleasePoolPush")]
    public static partial nint OpenPool();

    [LibraryImport(Library, EntryPoint = "objc_autoreleasePoolPop")]
    public static partial void ClosePool(nint pool);

    [LibraryImport(Library, EntryPoint = "object_getClass")]
    public static partial nint ClassOf(nint instance);

    [LibraryImport(Library, EntryPoint = "class_getInstanceMethod")]
    public static partial nint Method(nint type, nint selector);

    /// <summary>Returns the former implementation, or null if there is no such method.</summary>
    [LibraryImport(Library, EntryPoint = "method_setImplementation")]
    public static partial void* Replace(nint method, void* implementation);
}
