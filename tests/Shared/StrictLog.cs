namespace Vantor.Tests;

/// <summary>Collects this thread's log. An error that was not read through <see cref="Errors"/> by the end fails the test.</summary>
public sealed class StrictLog : IDisposable
{
    readonly LogCapture _Capture = Log.Capture();
    readonly HashSet<string> _Read = [];
    bool _IsDisposed;

    public List<LogEntry> Entries => _Capture.Entries;
    public IReadOnlyList<string> Warnings => _Capture.Warnings;

    public IReadOnlyList<string> Errors
    {
        get
        {
            _Read.UnionWith(_Capture.Errors);
            return _Capture.Errors;
        }
    }

    public void Dispose()
    {
        if (_IsDisposed)
            return;
        _IsDisposed = true;
        _Capture.Dispose();
        var unread = Entries.Where(entry => entry.Level == LogLevel.Error && !_Read.Contains(entry.Message)).ToList();
        if (unread.Count > 0)
            throw new InvalidOperationException($"Errors were logged:\n{string.Join('\n', unread)}");
    }
}
