using System.Runtime.InteropServices;

namespace TamberLib.Simulated;

/// <summary>The time for which a thread has worked, without its waits on a busy machine: this separates noise from cost.</summary>
static partial class ThreadWork
{
    const int ThisThread = 3;

    /// <summary>Milliseconds of the calling thread, since it started; 0 where the system is not Linux.</summary>
    public static double Milliseconds =>
        OperatingSystem.IsLinux() && GetTime(ThisThread, out var time) == 0 ? time.Seconds * 1e3 + time.Nanoseconds / 1e6 : 0;

    [LibraryImport("libc", EntryPoint = "clock_gettime")]
    private static partial int GetTime(int clock, out SystemTime time);

    readonly record struct SystemTime(long Seconds, long Nanoseconds);
}
