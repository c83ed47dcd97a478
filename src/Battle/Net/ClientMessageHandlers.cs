/*
 * Connects the messages of a room to the services that act on them. The table is built from the
 * types of two assemblies, and each handler here takes its services by injection and passes on the
 * fields of one kind of message. Two of those services are nullable, because a message can arrive
 * before the service is registered; the handlers then skip the call.
 */
using Quill.Messaging;
using Quill.Net;
using Quill.Protocol.Messages;
using Quill.Protocol.Snapshots;

namespace Zeph.Net;

/// <summary>The handlers of what a room sends: every <see cref="MessageHandler{T}"/> of the simulation and of this project.</summary>
public static class ClientMessageHandlers
{
    /// <summary>
    /// Both assemblies are passed whole, so a handler class declared in either reaches the table
    /// without being listed here.
    /// </summary>
    public static MessageHandlerTable Table { get; } =
        new([.. typeof(TimeSynchronizationService).Assembly.GetTypes(), .. typeof(ClientMessageHandlers).Assembly.GetTypes()]);
}

sealed class ClientCommandIdSynchronizationMessageHandler : MessageHandler<UpdateClientCommandId>
{
    [Dependency] readonly ClientMessagePreprocessor _ClientMessagePreprocessor = null!;

    /// <summary>Null until the room has been entered for the first time, since the battle registers this service only then.</summary>
    [Dependency] readonly TimeSynchronizationService? _TimeSynchronizationService;

    public override void MessageReceived(UpdateClientCommandId message, MessageHeader header)
    {
        // The id is taken over whether or not the time service exists yet; only the
        // synchronization is skipped when it is null.
        _ClientMessagePreprocessor.InitializeAllocatedId(message.LastCommandId);
        _TimeSynchronizationService?.SynchronizeTime();
    }
}

sealed class ServerTimestampUpdateMessageHandler : MessageHandler<UpdateServerTimestamp>
{
    [Dependency] readonly TimeSynchronizationService _TimeSynchronizationService = null!;
    [Dependency] readonly IGameServer _GameServer = null!;

    public override void MessageReceived(UpdateServerTimestamp message, MessageHeader header)
    {
        var serverTime = DateTime.FromFileTimeUtc(message.ServerFileTimeUTC);
        // The offline server runs the room in this process, so only the moment of the room's
        // creation is needed: a server timestamp of 5000 and a room timestamp of 1200 give 3800.
        // The subtraction is unchecked so that a wrapped counter does not throw.
        if (_GameServer is OfflineGameServer)
            _TimeSynchronizationService.ShareClock(roomCreationTimestamp: unchecked(message.ServerTimestamp - message.RoomTimestamp));
        else
            _TimeSynchronizationService.OnServerTimestampUpdate(message.ServerTimestamp, serverTime, message.RoomTimestamp);
    }
}

sealed class TestSnapshotUpdateMessageHandler : MessageHandler<TestGameModeSnapshotUpdate>
{
    [Dependency] readonly SynchronizationService<TestGameModeSnapshot>? _SnapshotReceiver;

    public override void MessageReceived(TestGameModeSnapshotUpdate message, MessageHeader header)
    {
        var snapshot = message.CheckpointsModeSnapshot;
        // A snapshot that comes before its receiver is logged and dropped, not kept for later.
        if (_SnapshotReceiver is null)
            Log.Info("snapshot receiver not initialized yet");
        else
            _SnapshotReceiver.ReceiveSnapshot(snapshot, message.SnapshotId, message.SourceSnapshotId, message.Timestamp);
    }
}
