/*
 * Gives services three levels of logging behind an interface, so the implementation they receive
 * decides whether messages reach the program's log or vanish. Neither implementation keeps state,
 * and each message is handed over as an object, unformatted.
 */
namespace Quill.Logging;

/// <summary>Where a service writes its messages.</summary>
public interface ILogger
{
    void Log(object? message);
    void LogError(object? message);
    void LogWarning(object? message);
}

/// <summary>Writes to the program's log.</summary>
public sealed class VantorLogger : ILogger
{
    public void Log(object? message) => Vantor.Log.Info(message);
    public void LogError(object? message) => Vantor.Log.Error(message);
    public void LogWarning(object? message) => Vantor.Log.Warning(message);
}

/// <summary>Discards everything.</summary>
public sealed class LoggerStub : ILogger
{
    public void Log(object? message) { }
    public void LogError(object? message) { }
    public void LogWarning(object? message) { }
}
