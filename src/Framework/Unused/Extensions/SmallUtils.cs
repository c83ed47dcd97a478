namespace TamberLib.Extensions;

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
