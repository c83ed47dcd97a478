namespace TamberLib.Remote.Backend;

/// <summary>The clock used by commands and all timers of the port.</summary>
public interface ITimeProvider
{
    /// <summary>Whether <see cref="Now"/> comes from the backend and is fresh.</summary>
    bool IsSynced { get; }

    /// <summary>In UTC.</summary>
    DateTime Now { get; }
}
