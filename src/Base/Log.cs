using System.Collections.Concurrent;

namespace Vantor;

public enum LogLevel { Info, Warning, Error }

/// <summary>One message of the log, with the exception behind it if there was one.</summary>
public readonly record struct LogEntry(LogLevel Level, string Message, Exception? Exception = null)
{
    public override string ToString() => Exception is null or PlainException ? Message : $"{Message}\n{Exception}";
}

/// <summary>The program's log. Thread-safe.</summary>
public static class Log
{
    const int MaxFaultsPerSource = 8;

    static readonly ConcurrentDictionary<string, int> _LoggedOnceByWorkers = new();
    static readonly TimeSpan _Memory = TimeSpan.FromHours(1);
    static long _Forgotten = TimeProvider.System.GetTimestamp();
    [ThreadStatic] static ConcurrentDictionary<string, int>? _LoggedOnce;
    [ThreadStatic] static LogCapture? _Capture;

    /// <summary>
    /// For programs that run for days: the terminal shows when an entry was written, and messages that are logged only once are repeated
    /// after an hour, or nobody would learn of the second full disk.
    /// </summary>
    public static bool IsDated { get; set; }

    /// <summary>Raised on the writing thread for every entry that is not captured.</summary>
    public static event Action<LogEntry>? Written;

    /// <summary>Entries below this level are not shown on the terminal; listeners still get them.</summary>
    public static LogLevel TerminalLevel { get; set; } = LogLevel.Info;

    public static void Info(object? message) => Write(LogLevel.Info, message);
    public static void Warning(object? message) => Write(LogLevel.Warning, message);
    public static void Error(object? message) => Write(LogLevel.Error, message);

    /// <summary>Logs an exception and where it was caught.</summary>
    public static void Error(string source, Exception exception) =>
        Write(new LogEntry(LogLevel.Error, $"{source}: {exception.Message}", exception));

    /// <summary>For errors that would repeat every frame: the same text is logged only the first time.</summary>
    public static void Once(LogLevel level, string message, Exception? exception = null)
    {
        if (LoggedOnce().TryAdd(message, 1))
            Write(new LogEntry(level, message, exception));
    }

    /// <summary>
    /// If the message differs each time, for example because it contains a number, the source is silenced after the first few.
    /// </summary>
    public static void Once(string source, Exception exception)
    {
        var logged = LoggedOnce();
        string message = $"{source}: {exception.Message}";
        if (logged.ContainsKey(message))
            return;
        if (logged.AddOrUpdate(source, 1, static (_, count) => count + 1) <= MaxFaultsPerSource)
            Once(LogLevel.Error, message, exception);
        else
            Once(LogLevel.Error, $"{source}: its further faults are not logged.");
    }

    /// <summary>Collects this thread's entries instead of writing them, until the result is disposed.</summary>
    public static LogCapture Capture()
    {
        var outer = _Capture;
        var remember = Forget();
        var capture = new LogCapture(() =>
        {
            _Capture = outer;
            remember();
        });
        _Capture = capture;
        return capture;
    }

    /// <summary>
    /// Lets this thread log again what it has already logged once, as a new game must. Returns an action that undoes this.
    /// </summary>
    public static Action Forget()
    {
        var outer = _LoggedOnce;
        _LoggedOnce = new();
        return () => _LoggedOnce = outer;
    }

    static ConcurrentDictionary<string, int> LoggedOnce()
    {
        if (_LoggedOnce is { } own)
            return own;
        long last = Interlocked.Read(ref _Forgotten);
        if (IsDated && TimeProvider.System.GetElapsedTime(last) >= _Memory
            && Interlocked.CompareExchange(ref _Forgotten, TimeProvider.System.GetTimestamp(), last) == last)
        {
            _LoggedOnceByWorkers.Clear();
        }

        return _LoggedOnceByWorkers;
    }

    public static void Write(LogEntry entry)
    {
        if (_Capture is { } capture)
        {
            capture.Entries.Add(entry);
            return;
        }

        if (entry.Level >= TerminalLevel)
        {
            string date = IsDated ? $"{TimeProvider.System.GetLocalNow():yyyy-MM-dd HH:mm:ss} " : "";
            string level = entry.Level switch { LogLevel.Info => "", LogLevel.Warning => "warning: ", _ => "error: " };
            Terminal.Write($"{date}{level}{entry}", isFault: entry.Level != LogLevel.Info);
        }

        Written?.Invoke(entry);
    }

    static void Write(LogLevel level, object? message) => Write(message is Exception exception
        ? new LogEntry(level, $"{exception.GetType().Name}: {exception.Message}", exception)
        : new LogEntry(level, message?.ToString() ?? "null"));
}

/// <summary>The entries that one thread logged during a capture.</summary>
public sealed class LogCapture(Action end) : IDisposable
{
    public List<LogEntry> Entries { get; } = [];
    public IReadOnlyList<string> Errors => Messages(LogLevel.Error);
    public IReadOnlyList<string> Warnings => Messages(LogLevel.Warning);

    public void Dispose() => end();

    string[] Messages(LogLevel level) => [.. Entries.Where(entry => entry.Level == level).Select(entry => entry.Message)];
}
