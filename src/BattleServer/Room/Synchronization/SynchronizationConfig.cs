using Quill.Room.Configuration;

namespace Quill.Room.Synchronization;

/// <summary>How often a room sends snapshots and how many it keeps.</summary>
[ServerConfiguration("SynchronizationConfig.json")]
public sealed class SynchronizationConfig
{
    /// <summary>The period of the regular snapshots and of the room's other slow checks.</summary>
    public int SyncRateMs { get; init; } = 500;

    /// <summary>The longest wait for a snapshot that a service has requested.</summary>
    public int ForceSyncRateMs { get; init; } = 50;

    /// <summary>The maximum number of snapshots that are kept as a base for diffs.</summary>
    public int StoredSnapshotsAmount { get; init; } = 100;

    public override string ToString() =>
        $"SyncRateMs {SyncRateMs} StoredSnapshotsAmount {StoredSnapshotsAmount} ForceSyncRateMs {ForceSyncRateMs}";
}
