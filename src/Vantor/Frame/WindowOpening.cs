using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Text.RegularExpressions;
using Raylib_cs;

namespace Vantor;

/// <summary>Where the system cannot draw, the library logs a warning and then crashes. So the program ends at the warning.</summary>
static unsafe partial class WindowOpening
{
    const string Advice = "The window could not be opened. The game needs OpenGL 3.3: install the newest driver of your graphics card.";

    /// <summary>Other faults, such as that of a second screen, leave the game with a window.</summary>
    [GeneratedRegex(@"\b(WGL|NSGL): |Failed to initialize")]
    private static partial Regex LeavesNoWindow { get; }

    public static void Run(int width, int height, string title)
    {
        Raylib.SetTraceLogCallback(&Hear);
        Raylib.SetTraceLogLevel(TraceLogLevel.Warning);
        Raylib.InitWindow(width, height, title);
        Raylib.SetTraceLogLevel(TraceLogLevel.Error);
        Raylib.SetTraceLogCallback(null);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void Hear(int level, sbyte* text, sbyte* arguments)
    {
        string warning = Logging.GetLogMessage((nint)text, (nint)arguments);
        if (!LeavesNoWindow.IsMatch(warning))
            return;

        // No exception could pass through the library.
        SystemMessage.Show($"{Advice}\n\n{warning}", Console.Error);
        Environment.Exit(1);
    }
}
