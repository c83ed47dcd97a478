using System.Globalization;
using System.Runtime.InteropServices;
using Microsoft.Win32.SafeHandles;

namespace Vantor.Devices;

/// <summary>The motors of a gamepad under 64-bit Linux: an effect is uploaded to its event device and then played.</summary>
sealed partial class LinuxRumbleMotor(SafeFileHandle device) : IRumbleMotor
{
    const string Devices = "/sys/class/input";
    const ushort Rumble = 0x50, ForceFeedbackEvent = 0x15;
    const nuint SendEffect = 0x40304580;
    const short NewEffect = -1;
    const int BitsInWord = 64;

    short _EffectId = NewEffect;

    public static IRumbleMotor? Find()
    {
        if (!Environment.Is64BitProcess || !Directory.Exists(Devices))
            return null;
        try
        {
            string? name = Path.GetFileName(Directory.EnumerateDirectories(Devices, "event*").FirstOrDefault(CanRumble));
            return name is null
                ? null
                : new LinuxRumbleMotor(File.OpenHandle($"/dev/input/{name}", FileMode.Open, FileAccess.ReadWrite, FileShare.ReadWrite));
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Log.Once(LogLevel.Info, $"The gamepad will not rumble: {exception.Message}");
            return null;
        }
    }

    public bool Run(ushort strength, TimeSpan time)
    {
        var effect = new Effect { Type = Rumble, Id = _EffectId, Milliseconds = (ushort)time.TotalMilliseconds };
        effect.Strong = effect.Weak = strength;
        if (Control(device, SendEffect, ref effect) < 0)
            return false;

        _EffectId = effect.Id;
        var play = new InputEvent { Type = ForceFeedbackEvent, Code = effect.Id, Times = 1 };
        return Write(device, in play, (nuint)Marshal.SizeOf<InputEvent>()) > 0;
    }

    public void Dispose() => device.Dispose();

    /// <summary>A device lists its effects as bits, in hexadecimal words with the highest first.</summary>
    static bool CanRumble(string folder) =>
        File.ReadAllText($"{folder}/device/capabilities/ff").Split(' ') is [.., var second, _]
        && ulong.TryParse(second, NumberStyles.HexNumber, CultureInfo.InvariantCulture, out ulong bits)
        && (bits & (1UL << (Rumble - BitsInWord))) != 0;

    [LibraryImport("libc", EntryPoint = "ioctl")]
    private static partial int Control(SafeFileHandle device, nuint request, ref Effect effect);

    [LibraryImport("libc", EntryPoint = "write")]
    private static partial nint Write(SafeFileHandle device, in InputEvent inputEvent, nuint bytes);

    [StructLayout(LayoutKind.Explicit, Size = 48)]
    struct Effect
    {
        [FieldOffset(0)] public ushort Type;
        [FieldOffset(2)] public short Id;
        [FieldOffset(10)] public ushort Milliseconds;
        [FieldOffset(16)] public ushort Strong;
        [FieldOffset(18)] public ushort Weak;
    }

    [StructLayout(LayoutKind.Explicit, Size = 24)]
    struct InputEvent
    {
        [FieldOffset(16)] public ushort Type;
        [FieldOffset(18)] public short Code;
        [FieldOffset(20)] public int Times;
    }
}
