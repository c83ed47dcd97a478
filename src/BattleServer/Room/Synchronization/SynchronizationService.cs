namespace Quill.Room.Synchronization;

/// <summary>Tracks which snapshots the clients have received.</summary>
public interface ISnapshotReceivedTracker
{
    void OnPlayerSnapshotReceivedSuccess(string playerId, int snapshotId);
    void OnPlayerSnapshotReceivedFail(string playerId, int snapshotId, int? lastReceivedSnapshotId);
}

/// <summary>
/// Captures the room's state, regularly and on request, and sends each player the changes since the last snapshot they received.
/// </summary>
public abstract class SynchronizationService<T> : IService, ISnapshotReceivedTracker where T : class, ISnapshot, new()
{
    [Dependency] protected readonly IPlayersConnectionService PlayersConnectionService = null!;
    [Dependency] readonly ILogger _Logger = null!;
    [Dependency] readonly SignalBus _SignalBus = null!;
    [Dependency] readonly ITimerProvider _TimerProvider = null!;
    [Dependency] readonly SynchronizationConfig _SynchronizationConfig = null!;
    [Dependency] readonly Container _Container = null!;

    readonly Dictionary<string, int?> _LastReceivedPlayerSnapshot = [];
    readonly Dictionary<int, T> _Snapshots = [];

    /// <summary>
    /// The players who were sent the newest capture a second time. If they complain again, they can wait for the next one.
    /// </summary>
    readonly HashSet<string> _SentAgain = [];
    bool _ForceIterationRequested;

    /// <summary>The newest capture, or null before the first.</summary>
    public T? CurrentSnapshot => _Snapshots.GetValueOrDefault(CurrentSnapshotId);
    public int CurrentSnapshotId { get; private set; } = -1;

    public void Initialize()
    {
        _SignalBus.Subscribe<ForceSnapshotIterationSignal>(_ => _ForceIterationRequested = true, this);
        _TimerProvider.CreateTimer(IterateSnapshots, _SynchronizationConfig.SyncRateMs, _SynchronizationConfig.SyncRateMs);
        _TimerProvider.CreateTimer(IterateIfRequested, _SynchronizationConfig.ForceSyncRateMs, _SynchronizationConfig.ForceSyncRateMs);
    }

    public void OnPlayerSnapshotReceivedSuccess(string playerId, int snapshotId) => _LastReceivedPlayerSnapshot[playerId] = snapshotId;

    public void OnPlayerSnapshotReceivedFail(string playerId, int snapshotId, int? lastReceivedSnapshotId)
    {
        if (!_LastReceivedPlayerSnapshot.ContainsKey(playerId))
            return;

        _LastReceivedPlayerSnapshot[playerId] = lastReceivedSnapshotId;
        if (_SentAgain.Add(playerId))
            SendCurrentSnapshot([playerId], lastReceivedSnapshotId);
    }

    protected abstract void BroadcastDiff(T diff, IEnumerable<string> playerIds, int? lastReceivedSnapshotId);

    void IterateIfRequested()
    {
        if (!_ForceIterationRequested)
            return;

        _ForceIterationRequested = false;
        IterateSnapshots();
    }

    void IterateSnapshots()
    {
        var players = PlayersConnectionService.ConnectedPlayersIds;
        if (players.Count == 0)
            return;

        var snapshot = Capture(CurrentSnapshot);
        CurrentSnapshotId++;
        _Snapshots[CurrentSnapshotId] = snapshot;
        _SentAgain.Clear();
        DropOldSnapshots(players);

        // Most players have the same base, and so share one diff and its bytes.
        foreach (var group in players.GroupBy(LastReceivedBy))
            SendCurrentSnapshot(group, group.Key);
    }

    int? LastReceivedBy(string playerId) => _LastReceivedPlayerSnapshot.GetValueOrDefault(playerId);

    /// <summary>Snapshots older than every listener's base are no longer needed, unless a player who is away has one of them.</summary>
    void DropOldSnapshots(List<string> listeners)
    {
        int oldestStored = CurrentSnapshotId + 1 - Math.Max(_SynchronizationConfig.StoredSnapshotsAmount, 1);
        int oldestWanted = Math.Min(listeners.Min(player => LastReceivedBy(player) ?? 0), CurrentSnapshotId);
        foreach (int id in _Snapshots.Keys)
        {
            if (id < oldestStored || (id < oldestWanted && !_LastReceivedPlayerSnapshot.ContainsValue(id)))
                _Snapshots.Remove(id);
        }
    }

    T Capture(T? previous)
    {
        var snapshot = new T();
        foreach (var part in SnapshotDiff<T>.Parts)
        {
            if (_Container.Resolve(part.ProviderType) is { } provider)
                part.Field.SetValue(snapshot, part.Capture(provider, previous is null ? null : part.Field.GetValue(previous)));
            else
                _Logger.LogWarning($"provider not found for type {part.ProviderType}");
        }

        return snapshot;
    }

    void SendCurrentSnapshot(IEnumerable<string> playerIds, int? lastReceivedSnapshotId)
    {
        if (CurrentSnapshot is not { } current)
            return;

        var source = lastReceivedSnapshotId is { } id ? _Snapshots.GetValueOrDefault(id) : null;
        BroadcastDiff(source is null ? current : SnapshotDiff<T>.GetDiff(source, current), playerIds, lastReceivedSnapshotId);
    }
}
