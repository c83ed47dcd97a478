namespace Vantor;

/// <summary>
/// Writes to the terminal on a separate thread: a terminal that is paused, closed or redirected to a full disk must not block the program.
/// Thread-safe.
/// </summary>
public static class Terminal
{
    const int MaxWaiting = 5000;

    static readonly TimeSpan _PatienceAtTheEnd = TimeSpan.FromSeconds(1);

    /// <summary>A line is removed after it has been written.</summary>
    static readonly Queue<(string Line, bool IsFault)> _Waiting = [];
    static int _Lost;

    static Terminal()
    {
        new Thread(WriteAll) { IsBackground = true, Name = "Terminal" }.Start();
        AppDomain.CurrentDomain.ProcessExit += (_, _) => Finish();
        AppDomain.CurrentDomain.UnhandledException += (_, _) => Finish();
    }

    public static void Write(string line, bool isFault = false)
    {
        lock (_Waiting)
        {
            if (_Waiting.Count >= MaxWaiting)
            {
                _Lost++;
                return;
            }

            if (_Lost > 0)
                _Waiting.Enqueue(($"{_Lost} lines are missing here: the terminal stood still.", true));
            _Lost = 0;
            _Waiting.Enqueue((line, isFault));
            Monitor.PulseAll(_Waiting);
        }
    }

    static void WriteAll()
    {
        while (true)
        {
            (string Line, bool IsFault) next;
            lock (_Waiting)
            {
                while (!_Waiting.TryPeek(out next))
                    Monitor.Wait(_Waiting);
            }

            try
            {
                (next.IsFault ? Console.Error : Console.Out).WriteLine(next.Line);
            }
            catch (Exception exception) when (exception is not OutOfMemoryException)
            {
                // There is nowhere left to report this, and the next line may get through again.
            }

            lock (_Waiting)
            {
                _Waiting.Dequeue();
                Monitor.PulseAll(_Waiting);
            }
        }
    }

    static void Finish()
    {
        long start = TimeProvider.System.GetTimestamp();
        lock (_Waiting)
        {
            while (_Waiting.Count > 0 && _PatienceAtTheEnd - TimeProvider.System.GetElapsedTime(start) is { Ticks: > 0 } left)
                Monitor.Wait(_Waiting, left);
        }
    }
}
