namespace Quill.Room.Synchronization;

/// <summary>Hears which snapshots the clients hold.</summary>
public interface ISnapshotReceivedTracker
{
    void OnPlayerSnapshotReceivedSuccess(string playerId, int snapshotId);
    void OnPlayerSnapshotReceivedFail(string playerId, int snapshotId, int? lastReceivedSnapshotId);
}

/// <summary>Captures the room's state, regularly and on request, and sends each player what changed since the last one it holds.</summary>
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

    // By base, for the current snapshot: most players hold the same one.
    readonly Dictionary<int, T> _Diffs = [];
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
        SendCurrentSnapshot(playerId);
    }

    protected abstract void BroadcastDiff(T diff, string playerId, int? lastReceivedSnapshotId);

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
        _Snapshots[++CurrentSnapshotId] = snapshot;
        _Snapshots.Remove(CurrentSnapshotId - Math.Max(_SynchronizationConfig.StoredSnapshotsAmount, 1));
        _Diffs.Clear();
        players.ForEach(SendCurrentSnapshot);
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

    void SendCurrentSnapshot(string playerId)
    {
        if (CurrentSnapshot is not { } current)
            return;

        int? held = _LastReceivedPlayerSnapshot.GetValueOrDefault(playerId);
        BroadcastDiff(held is { } baseId ? DiffAgainst(baseId, current) ?? current : current, playerId, held);
    }

    T? DiffAgainst(int baseId, T current)
    {
        if (!_Diffs.TryGetValue(baseId, out var diff) && _Snapshots.TryGetValue(baseId, out var old))
            _Diffs[baseId] = diff = SnapshotDiff<T>.GetDiff(old, current);
        return diff;
    }
}
