using System.Collections.Concurrent;
using Vantor.Drawing;
using Vantor.Interface;

namespace Zeph.Startup;

/// <summary>
/// A damaged shader, weather or effect stops no list: it is logged and done without. This tells the player of the first one,
/// and ends the run if it is the interface that cannot be drawn.
/// </summary>
sealed class DamageWatch : IDisposable
{
    readonly ConcurrentQueue<string> _Faults = new();
    readonly App _App = App.Current;
    bool _HasTold;

    public DamageWatch()
    {
        Log.Written += Hear;
        _App.Frame += Look;
        try
        {
            _ = (StyleSheet.Shipped, Icons.Names);
        }
        catch (PlainException exception)
        {
            InterfaceFault = exception.Message;
        }
    }

    /// <summary>Why no screen can be shown, not even a message; null while they can.</summary>
    public string? InterfaceFault { get; private set; }

    /// <summary>Who loads the game; while nothing has failed there, the player hears of damage only after the end of it.</summary>
    public AppInitializationProcessor? Initializer { get; set; }

    bool IsLoading => Initializer is { Failure: null, IsSettled: false };

    public void Dispose()
    {
        Log.Written -= Hear;
        _App.Frame -= Look;
    }

    /// <summary>Every complaint about a file names its path.</summary>
    internal void Hear(LogEntry entry)
    {
        if (entry.Level == LogLevel.Error && entry.Message.Contains(ContentFiles.Shown(""), StringComparison.Ordinal))
            _Faults.Enqueue(entry.Message);
    }

    void Look()
    {
        if (!_Faults.TryPeek(out string? fault))
            return;

        if (Shader.Find("Interface").IsBroken)
        {
            InterfaceFault = fault;
            _App.Quit();
        }
        else if (!IsLoading)
        {
            // A list that has failed shows the same cause with a better way on.
            if (!_HasTold && _App.Stage.Find<MessageScreen>() is null)
                Failures.FileIsDamaged(fault);
            _HasTold = true;
            _Faults.Clear();
        }
    }
}
