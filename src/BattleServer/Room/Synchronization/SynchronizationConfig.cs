using Quill.Room.Configuration;

namespace Quill.Room.Synchronization;

/// <summary>How often a room sends snapshots and how many it keeps.</summary>
[ServerConfiguration("SynchronizationConfig.json")]
public sealed class SynchronizationConfig
{
    /// <summary>The period of the regular snapshot, and of the room's other slow checks.</summary>
    public int SyncRateMs { get; init; } = 500;

    /// <summary>The longest that a snapshot waits when a service has asked for one.</summary>
    public int ForceSyncRateMs { get; init; } = 50;

    /// <summary>How many snapshots stay, at most, to serve as bases of diffs.</summary>
    public int StoredSnapshotsAmount { get; init; } = 100;

    public override string ToString() =>
        $"SyncRateMs {SyncRateMs} StoredSnapshotsAmount {StoredSnapshotsAmount} ForceSyncRateMs {ForceSyncRateMs}";
}
