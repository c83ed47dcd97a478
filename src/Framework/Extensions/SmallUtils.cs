namespace TamberLib.Extensions;

/// <summary>Dates as the backend counts them.</summary>
public static class DateTimeUtils
{
    /// <summary>Whole seconds since 1970. The date is used as it is, whatever its time zone.</summary>
    public static long TotalSeconds(this DateTime date) => (date - DateTime.UnixEpoch).Ticks / TimeSpan.TicksPerSecond;
}

/// <summary>For finding out what happens in which frame.</summary>
[UnusedByGame]
public static class LogUtils
{
    public static void FrameLog(object? message) => Log.Info($"{Clock.Current.Frame} >> {message}");
}

/// <summary>Reading bytes of unknown length.</summary>
[UnusedByGame]
public static class BinaryUtils
{
    public static byte[] ReadAllBytes(this BinaryReader reader)
    {
        using var bytes = new MemoryStream();
        reader.BaseStream.CopyTo(bytes, bufferSize: 4096);
        return bytes.ToArray();
    }
}
