using System.ComponentModel;
using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Vantor.Devices;

/// <summary>
/// The desktop's own count of idle seconds, after which it dims the screen. It ignores gamepads, and players who only watch.
/// </summary>
sealed partial class IdleTimer
{
    const uint SystemRequired = 1, DisplayRequired = 2;

    static readonly TimeSpan _Interval = TimeSpan.FromSeconds(30);

    ScreenSaverHold? _Hold;
    long _LastReset;
    bool _IsHeldOff;

    /// <summary>Called in every frame, it holds the count near zero.</summary>
    public void HoldOff()
    {
        if (_LastReset != 0 && Stopwatch.GetElapsedTime(_LastReset) < _Interval)
            return;
        _LastReset = Stopwatch.GetTimestamp();
        if (OperatingSystem.IsLinux())
        {
            XDisplay.ResetScreenSaver();
            _Hold ??= new ScreenSaverHold();
        }
        else if (OperatingSystem.IsWindows())
            _ = SetThreadExecutionState(SystemRequired | DisplayRequired);
        else if (OperatingSystem.IsMacOS() && !_IsHeldOff)
            HoldOffUntilExit();
    }

    /// <summary>Lets the count run again.</summary>
    public void Release()
    {
        _Hold?.Dispose();
        _Hold = null;
        _LastReset = 0;
    }

    void HoldOffUntilExit()
    {
        _IsHeldOff = true;
        try
        {
            Process.Start("caffeinate", ["-d", "-w", $"{Environment.ProcessId}"]).Dispose();
        }
        catch (Win32Exception exception)
        {
            Log.Warning($"The screen may dim during a battle: {exception.Message}");
        }
    }

    [LibraryImport("kernel32.dll")]
    private static partial uint SetThreadExecutionState(uint state);
}
