using System.Diagnostics;

namespace Quill.Logging;

/// <summary>Messages that are compiled, including their arguments, only in builds with the symbol FULL_LOG.</summary>
[UnusedByGame]
public static class ILoggerExtensions
{
    [Conditional("FULL_LOG")]
    public static void ConditionalLog(this ILogger? logger, object? message) => logger?.Log(message);

    [Conditional("FULL_LOG")]
    public static void ConditionalLogError(this ILogger? logger, object? message) => logger?.LogError(message);

    [Conditional("FULL_LOG")]
    public static void ConditionalLogWarning(this ILogger? logger, object? message) => logger?.LogWarning(message);
}
