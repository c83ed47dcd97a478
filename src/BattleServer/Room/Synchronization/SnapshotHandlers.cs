/*
 * Passes clients' reports on snapshots to the room's tracker, under the user id from the message's
 * header. The tracker is optional: without one, the null-conditional call drops the report and
 * nothing else happens.
 */
namespace Quill.Room.Synchronization;

sealed class SnapshotReceivedSuccessMessageHandler : MessageHandler<SnapshotReceivedSuccess>
{
    [Dependency] readonly ISnapshotReceivedTracker? _Tracker;

    public override void MessageReceived(SnapshotReceivedSuccess message, MessageHeader header) =>
        _Tracker?.OnPlayerSnapshotReceivedSuccess(header.UserId, message.SnapshotId);
}

sealed class SnapshotReceivedFailMessageHandler : MessageHandler<SnapshotReceivedFail>
{
    [Dependency] readonly ISnapshotReceivedTracker? _Tracker;

    public override void MessageReceived(SnapshotReceivedFail message, MessageHeader header) =>
        _Tracker?.OnPlayerSnapshotReceivedFail(header.UserId, message.SnapshotId, message.LastReceivedSnapshotId);
}
