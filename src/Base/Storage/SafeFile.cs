using System.Diagnostics;
using System.Text;

namespace Vantor;

/// <summary>Writes files so that a power cut leaves either the old or the new one, never half a file.</summary>
public static class SafeFile
{
    const int MillisecondsBetweenAttempts = 50;

    static readonly TimeSpan _Patience = TimeSpan.FromSeconds(1);
    static readonly char[] _Unsafe = [.. Path.GetInvalidFileNameChars(), '/', '\\', ':'];

    public static void WriteText(string path, string text) => WriteBytes(path, Encoding.UTF8.GetBytes(text));

    public static void WriteBytes(string path, ReadOnlyMemory<byte> bytes) => Write(path, stream => stream.Write(bytes.Span));

    /// <summary>Writes a file that only this user can read, from its first byte on.</summary>
    public static void WriteSecret(string path, ReadOnlyMemory<byte> bytes) =>
        Write(path, stream => stream.Write(bytes.Span), isSecret: true);

    public static void Write(string path, Action<Stream> write, bool isSecret = false)
    {
        var options = new FileStreamOptions { Mode = FileMode.Create, Access = FileAccess.Write };
        if (isSecret && !OperatingSystem.IsWindows())
            options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        string temporary = path + ".tmp";
        try
        {
            using (var stream = new FileStream(temporary, options))
            {
                write(stream);
                stream.Flush(flushToDisk: true);
            }

            File.Move(temporary, path, overwrite: true);
        }
        finally
        {
            File.Delete(temporary);
        }
    }

    /// <summary>Tries for a second, since on Windows a sync or a virus scanner may briefly keep others away from a file.</summary>
    public static T Retry<T>(Func<T> access)
    {
        long start = Stopwatch.GetTimestamp();
        while (true)
        {
            try
            {
                return access();
            }
            catch (Exception exception) when (exception is IOException or UnauthorizedAccessException
                && Stopwatch.GetElapsedTime(start) < _Patience)
            {
                Thread.Sleep(MillisecondsBetweenAttempts);
            }
        }
    }

    /// <summary>Whether a name from an untrusted source names one file of a folder and cannot lead anywhere else.</summary>
    public static bool IsPlainName(string name) => name is not ("" or "." or "..") && name.IndexOfAny(_Unsafe) < 0;
}
