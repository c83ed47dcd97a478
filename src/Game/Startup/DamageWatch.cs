using System.Collections.Concurrent;
using Vantor.Drawing;
using Vantor.Interface;

namespace Zeph.Startup;

/// <summary>
/// A damaged shader, weather or effect does not stop the start-up: it is logged, and the game continues without it. This class tells the
/// player about the first one, and ends the game if the interface itself cannot be drawn.
/// </summary>
sealed class DamageWatch : IDisposable
{
    readonly ConcurrentQueue<string> _Faults = new();
    readonly App _App = App.Current;
    bool _HasTold;

    public DamageWatch()
    {
        Log.Written += OnLogged;
        _App.Frame += ShowFault;
        try
        {
            _ = (StyleSheet.Shipped, Icons.Names);
        }
        catch (PlainException exception)
        {
            InterfaceFault = exception.Message;
        }
    }

    /// <summary>The reason why no screen can be shown, not even a message; null while screens work.</summary>
    public string? InterfaceFault { get; private set; }

    /// <summary>Loads the game. Unless the start-up fails, the player is told of damage only after it has finished.</summary>
    public AppInitializationProcessor? Initializer { get; set; }

    bool IsLoading => Initializer is { Failure: null, IsSettled: false };

    public void Dispose()
    {
        Log.Written -= OnLogged;
        _App.Frame -= ShowFault;
    }

    /// <summary>Every error message about a file contains its path.</summary>
    internal void OnLogged(LogEntry entry)
    {
        if (entry.Level == LogLevel.Error && entry.Message.Contains(ContentFiles.DisplayPath(""), StringComparison.Ordinal))
            _Faults.Enqueue(entry.Message);
    }

    void ShowFault()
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
            // If the start-up has failed, its own screen shows the same cause and a better way to continue.
            if (!_HasTold && _App.Stage.Find<MessageScreen>() is null)
                Failures.FileIsDamaged(fault);
            _HasTold = true;
            _Faults.Clear();
        }
    }
}
