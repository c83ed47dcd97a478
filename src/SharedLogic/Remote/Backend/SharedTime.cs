namespace TamberLib.Remote.Backend;

/// <summary>
/// The game's best estimate of the backend's clock: the time of its last response plus the time that has passed since, so that changing the
/// device's clock gains nothing. Without a backend it is the device's clock.
/// </summary>
public sealed class SharedTime : ITimeProvider, IDependent
{
    const double SecondsBetweenSyncs = 60;

    static readonly TimeSpan _StaleAfter = TimeSpan.FromMinutes(30);

    [Dependency] readonly Clock _Clock = null!;
    [Dependency] readonly BackendConnectionSettings _ConnectionSettings = null!;
    [Dependency] readonly IRequestQueue? _RequestQueue;
    [Dependency] readonly INetworkState? _NetworkState;

    IDisposable? _NextSync;
    long _LastSyncMoment;
    bool _SyncInProgress;

    public event Action? OnTimeDesync, OnTimeSync;

    /// <summary>The clock of the running game, for timers and alarms, which are not injected. Services get it as a dependency.</summary>
    public static SharedTime Current => ContainerHolder.Container.Require<SharedTime>();

    /// <summary>Whether the backend has sent the time at least once.</summary>
    public bool Inited { get; private set; }

    public bool IsSynced { get; private set; }

    public DateTime LastSyncDateTime { get; private set; }

    /// <summary>Stops when the game has a backend that has been silent for too long.</summary>
    public DateTime Now
    {
        get
        {
            if (!Inited || _ConnectionSettings.UseLocalState)
                return _Clock.UtcNow;
            if (SinceLastSync <= _StaleAfter || _NetworkState is { IsOfflineMode: true })
                return LastSyncDateTime + SinceLastSync;

            if (IsSynced)
                Desync();
            return LastSyncDateTime;
        }
    }

    TimeSpan SinceLastSync => _Clock.GetElapsedTime(_LastSyncMoment);

    public void OnInjected()
    {
        _RequestQueue?.OnComplete += Sync;
        RequestSync();
    }

    public void OnApplicationPause(bool paused)
    {
        if (paused)
            Desync();
        else
            RequestSync();
    }

    public void RequestSync()
    {
        if (_SyncInProgress || _RequestQueue is null || _ConnectionSettings.UseLocalState)
            return;
        _SyncInProgress = true;
        _RequestQueue.SendRequest("SyncTime", new Request { SyncTime = new SyncTime() }, (_, _) => _SyncInProgress = false);
    }

    /// <summary>Every successful response contains the time, whatever the request.</summary>
    void Sync(Response response, DataCollection answer)
    {
        LastSyncDateTime = new DateTime(response.Timestamp, DateTimeKind.Utc);
        _LastSyncMoment = _Clock.GetTimestamp();
        _NextSync?.Dispose();
        _NextSync = _Clock.After(SecondsBetweenSyncs, RequestSync);
        Inited = true;
        if (IsSynced)
            return;
        IsSynced = true;
        OnTimeSync?.Invoke();
    }

    void Desync()
    {
        IsSynced = false;
        OnTimeDesync?.Invoke();
    }
}
