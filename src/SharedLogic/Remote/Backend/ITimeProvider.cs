namespace TamberLib.Remote.Backend;

/// <summary>The clock that commands and all timers of the port go by.</summary>
public interface ITimeProvider
{
    /// <summary>Whether <see cref="Now"/> comes from the backend and is fresh.</summary>
    bool IsSynced { get; }

    /// <summary>In UTC.</summary>
    DateTime Now { get; }
}
