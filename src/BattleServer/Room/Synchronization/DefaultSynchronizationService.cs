/*
 * Wraps each diff in the update message of the one supported game mode and sends it to the given
 * players. A diff of another snapshot type throws before anything is sent.
 */
namespace Quill.Room.Synchronization;

/// <summary>Sends snapshots unreliably, since the next one replaces a lost one.</summary>
public sealed class DefaultSynchronizationService<T> : SynchronizationService<T> where T : class, ISnapshot, new()
{
    [Dependency] readonly IMessageBroadcaster _MessageBroadcaster = null!;

    protected override void BroadcastDiff(T diff, IEnumerable<string> playerIds, int? lastReceivedSnapshotId)
    {
        var update = new TestGameModeSnapshotUpdate
        {
            SnapshotId = CurrentSnapshotId,
            SourceSnapshotId = lastReceivedSnapshotId,
            Timestamp = Clock.Current.TickCount,
            CheckpointsModeSnapshot = diff as TestGameModeSnapshot ?? throw new NotSupportedException($"{diff.GetType()} not supported!"),
        };
        // The broadcaster addresses actor numbers, not player ids; with an empty list the room
        // sends nothing.
        int[] actors = [.. playerIds.Select(PlayersConnectionService.PlayerActorNr)];
        _MessageBroadcaster.BroadcastMessage(update, actors, reliable: false, channelId: 0);
    }
}
