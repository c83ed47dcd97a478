namespace Quill.Room.Synchronization;

/// <summary>Sends snapshots unreliably: the next one replaces one that is lost.</summary>
public sealed class DefaultSynchronizationService<T> : SynchronizationService<T> where T : class, ISnapshot, new()
{
    [Dependency] readonly IMessageBroadcaster _MessageBroadcaster = null!;

    protected override void BroadcastDiff(T diff, string playerId, int? lastReceivedSnapshotId)
    {
        var update = new TestGameModeSnapshotUpdate
        {
            SnapshotId = CurrentSnapshotId,
            SourceSnapshotId = lastReceivedSnapshotId,
            Timestamp = Clock.Current.TickCount,
            CheckpointsModeSnapshot = diff as TestGameModeSnapshot ?? throw new NotSupportedException($"{diff.GetType()} not supported!"),
        };
        _MessageBroadcaster.BroadcastMessage(update, [PlayersConnectionService.PlayerActorNr(playerId)], reliable: false, channelId: 0);
    }
}
