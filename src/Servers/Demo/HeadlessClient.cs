using Quill.Messaging;
using Quill.Protocol.Messages;
using Quill.Protocol.Snapshots;
using Quill.Room.Synchronization;
using Quill.Timing;
using VantorDI;

namespace Quill.Demo;

/// <summary>
/// The minimum that a room accepts as a player: it reports that it has loaded, sends heartbeats and merges the snapshots.
/// </summary>
public sealed class HeadlessClient : INetworkMessageSender<ClientMessageParameters>, IMessageProcessor
{
    const int HeartbeatMs = 1000;

    readonly MessageDataSerializer _Serializer = new();
    readonly SortedList<int, TestGameModeSnapshot> _Snapshots = [];
    readonly Action<byte[]> _Transport;
    bool _Loaded;

    public HeadlessClient(int player, ITimerProvider timers, Action<byte[]> transport)
    {
        Player = player;
        _Transport = transport;
        new Container()
            .RegisterInstance(timers)
            .RegisterInstance<INetworkMessageSender<ClientMessageParameters>>(this)
            .RegisterInstance<IMessageProcessor>(this)
            .Inject(Layer);
        timers.CreateTimer(Heartbeat, HeartbeatMs, 0);
    }

    /// <summary>Every message that the reliable layer lets through.</summary>
    public event Action<object>? Received;

    public int Player { get; }
    public string UserId => SampleBattle.UserId(Player);
    public int ActorNr => Player + 1;
    public ClientMessagePreprocessor Layer { get; } = new();

    /// <summary>Suppresses the heartbeat and the report of having loaded, like a client that hangs.</summary>
    public bool Stalled { get; set; }

    /// <summary>The newest state of the battle, or null before the first snapshot.</summary>
    public TestGameModeSnapshot? State => _Snapshots.Values.LastOrDefault();
    public int? StateId => _Snapshots.Count > 0 ? _Snapshots.Keys[^1] : null;

    public void Send(object message) => Layer.SendMessage(message, new(Reliable: true), [ClientMessagePreprocessor.RoomActorNr]);

    public void Receive(byte[] bytes) => Layer.Receive(bytes, _Serializer);

    void INetworkMessageSender<ClientMessageParameters>.Send(
        object message, ClientMessageParameters parameters, bool forceDisableReliable) =>
        _Transport(_Serializer.Pack(message));

    void IMessageProcessor.ProcessMessage(Type messageType, object message, MessageHeader header)
    {
        if (message is UpdateClientCommandId numbering)
        {
            Layer.InitializeAllocatedId(numbering.LastCommandId);
            Heartbeat();
        }
        else if (message is TestGameModeSnapshotUpdate update)
        {
            Merge(update);
        }

        Received?.Invoke(message);
    }

    void Heartbeat()
    {
        if (Stalled || !Layer.AllocatedIdInitialized)
            return;

        Send(_Loaded ? new UpdateConnectedMessage { ShortPlayerId = (byte)Player } : new PlayerLoaded { PlayerId = UserId });
        _Loaded = true;
    }

    void Merge(TestGameModeSnapshotUpdate update)
    {
        var snapshot = update.CheckpointsModeSnapshot;
        if (update.SourceSnapshotId is { } sourceId)
        {
            if (!_Snapshots.TryGetValue(sourceId, out var source))
            {
                Send(new SnapshotReceivedFail { SnapshotId = update.SnapshotId, LastReceivedSnapshotId = StateId });
                return;
            }

            snapshot = SnapshotDiff<TestGameModeSnapshot>.GetSnapshotFromDiff(source, snapshot);

            // The room uses an older base only when acknowledgements overtake each other, and a failure report fixes that.
            while (_Snapshots.Keys[0] < sourceId)
                _Snapshots.RemoveAt(0);
        }

        _Snapshots.TryAdd(update.SnapshotId, snapshot);
        Send(new SnapshotReceivedSuccess { SnapshotId = update.SnapshotId });
    }
}
