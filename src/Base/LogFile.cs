namespace Vantor;

/// <summary>Copies the log into a file until it is disposed. The file of the previous run is kept next to it.</summary>
public sealed class LogFile : IDisposable
{
    /// <summary>The name of the game's log in the data folder.</summary>
    public const string Name = "game.log";

    readonly StreamWriter _Writer;
    bool _IsOpen = true;

    public LogFile(string path)
    {
        try
        {
            _Writer = SafeFile.Retry(() => Open(path));
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"The game goes on without its log: {exception.Message}");
            _Writer = StreamWriter.Null;
        }

        Log.Written += Append;
        AppDomain.CurrentDomain.UnhandledException += NoteCrash;
    }

    public void Dispose()
    {
        AppDomain.CurrentDomain.UnhandledException -= NoteCrash;
        Log.Written -= Append;
        lock (_Writer)
        {
            if (_IsOpen)
                _Writer.Dispose();
            _IsOpen = false;
        }
    }

    static StreamWriter Open(string path)
    {
        if (File.Exists(path))
            File.Move(path, Path.ChangeExtension(path, "before" + Path.GetExtension(path)), overwrite: true);
        return new StreamWriter(path) { AutoFlush = true };
    }

    /// <summary>The runtime reports a crash only on the terminal, which most players do not have.</summary>
    void NoteCrash(object sender, UnhandledExceptionEventArgs crash) =>
        Append(new LogEntry(LogLevel.Error, "The program has crashed.", crash.ExceptionObject as Exception));

    void Append(LogEntry entry)
    {
        lock (_Writer)
        {
            try
            {
                if (_IsOpen)
                    _Writer.WriteLine($"{TimeProvider.System.GetLocalNow():HH:mm:ss.fff} {entry.Level,-7} {entry}");
            }
            catch (IOException exception)
            {
                // A full disk must not turn every later message into a failure of the code that logs it.
                _IsOpen = false;
                Log.Warning($"The log file ends here: {exception.Message}");
            }
        }
    }
}
