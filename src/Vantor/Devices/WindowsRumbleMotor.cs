using System.Runtime.InteropServices;

namespace Vantor.Devices;

/// <summary>The motors of a gamepad under Windows, which run until they are told to stop.</summary>
sealed partial class WindowsRumbleMotor(uint player, Clock clock) : IRumbleMotor
{
    const string Library = "xinput1_4.dll";
    const uint Players = 4, Success = 0;

    IDisposable? _Stop;

    public static IRumbleMotor? Find(Clock clock)
    {
        if (!NativeLibrary.TryLoad(Library, out _))
            return null;
        for (uint player = 0; player < Players; player++)
        {
            if (Set(player, 0))
                return new WindowsRumbleMotor(player, clock);
        }

        return null;
    }

    public bool Run(ushort strength, TimeSpan time)
    {
        _Stop?.Dispose();
        _Stop = clock.After(time.TotalSeconds, () => Set(player, 0));
        return Set(player, strength);
    }

    public void Dispose()
    {
        _Stop?.Dispose();
        Set(player, 0);
    }

    static bool Set(uint player, ushort strength) => XInputSetState(player, [strength, strength]) == Success;

    [LibraryImport(Library)]
    private static partial uint XInputSetState(uint player, ReadOnlySpan<ushort> leftAndRight);
}
