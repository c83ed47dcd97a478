using System.Collections.Concurrent;

namespace Vantor.Interface;

/// <summary>The overlay's page of the latest log entries, newest first.</summary>
sealed class LogPage : IDisposable
{
    const int MaxEntries = 300;

    readonly ConcurrentQueue<LogEntry> _Entries = new();

    public LogPage() => Log.Written += Keep;

    public void Write(OverlayPage page)
    {
        if (_Entries.IsEmpty)
            page.Line("Nothing was logged.");
        foreach (var entry in _Entries.Reverse())
        {
            var color = entry.Level switch { LogLevel.Error => Palette.BadText, LogLevel.Warning => Palette.Warn, _ => Palette.TextMid };
            page.Line(entry.Message.ReplaceLineEndings(" "), color: color);
        }
    }

    public void Dispose() => Log.Written -= Keep;

    void Keep(LogEntry entry)
    {
        _Entries.Enqueue(entry);
        if (_Entries.Count > MaxEntries)
            _Entries.TryDequeue(out _);
    }
}
