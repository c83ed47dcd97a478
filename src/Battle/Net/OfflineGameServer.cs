using Quill.Logging;
using Quill.Messaging;
using Quill.Online.Rooms;
using Quill.Room;
using Quill.Room.Configuration;
using Quill.Timing;
using Quill.Toolbox;

namespace Quill.Net;

/// <summary>
/// Hosts the battle's room inside the game, for the local player alone. Room and client never call each other: their messages cross as
/// the bytes that a network would carry, through two queues that are emptied once a frame.
/// </summary>
public sealed class OfflineGameServer
    : IGameServer, IMessageSender, IGlobalContext, INetworkMessageSender<ClientMessageParameters>, IDisposable
{
    public const byte ClientToServerCode = 11;
    const int LocalActorNr = 1;

    static readonly int[] _ServerTargetIds = [ClientMessagePreprocessor.RoomActorNr];

    [Dependency] readonly ITimerProvider _TimerProvider = null!;
    [Dependency] readonly ILogger _Logger = null!;
    [Dependency] readonly VantorEventProvider _VantorEventProvider = null!;
    [Dependency] readonly ClientConfigsService _ClientConfigsService = null!;
    [Dependency] readonly ClientMessagePreprocessor _ClientMessagePreprocessor = null!;
    [Dependency] readonly IMessageDataSerializer _MessageDataSerializer = null!;
    [Dependency] readonly IServicesProvider _ServicesProvider = null!;

    readonly Queue<byte[]> _QueuedServerMessages = [];
    readonly Queue<byte[]> _QueuedClientMessages = [];
    string _LocalPlayerId = "";
    IDisposable? _UnbrokenTime;

    public bool Connected => true;
    public int Ping => 0;
    public bool InLobby => true;
    public string CurrentRoomName { get; private set; } = "";

    /// <summary>Null until it has been created.</summary>
    public RoomContext? Room { get; private set; }

    public void Connect(string userId, Action? callback, Action? failedCallback, bool autoReconnect, bool autoJoinLobby)
    {
        _LocalPlayerId = userId;
        _VantorEventProvider.OnUpdate += Flush;
        // The room pauses with the process, so that on waking it does not find the match over or its player gone.
        _UnbrokenTime = Clock.Current.SkipPauses();
        callback?.Invoke();
    }

    public bool RoomExists(string roomName) => false;

    public void CreateRoom(string roomName, Action callback, RoomFailure failCallback)
    {
        if (Room is not null)
            throw new InvalidOperationException("This host has its room already.");
        CurrentRoomName = roomName;
        Room = new RoomContext();
        Room.Setup(this, _ServicesProvider, _Logger, _TimerProvider, new OfflineServerConfigsProvider(), _MessageDataSerializer);
        Room.OnCreateGame(_LocalPlayerId, LocalActorNr, _ClientConfigsService.GetRoomProperties());
        callback();
    }

    public void JoinRoom(string roomName, Action callback, RoomFailure failCallback) => CreateRoom(roomName, callback, failCallback);

    public void ReJoinRoom(string roomName, Action callback, RoomFailure failCallback) => CreateRoom(roomName, callback, failCallback);

    /// <summary>Closes the room too, since nobody is left in it.</summary>
    public void Disconnect()
    {
        Room?.OnLeave(_LocalPlayerId, LocalActorNr);
        Room?.Dispose();
        _VantorEventProvider.OnUpdate -= Flush;
        _UnbrokenTime?.Dispose();
        _QueuedServerMessages.Clear();
        _QueuedClientMessages.Clear();
    }

    public void Dispose()
    {
        Disconnect();
        _ClientMessagePreprocessor.Dispose();
    }

    public void SendMessage<T>(T message, bool reliable) where T : class =>
        _ClientMessagePreprocessor.SendMessage(message, new ClientMessageParameters(reliable), _ServerTargetIds);

    void INetworkMessageSender<ClientMessageParameters>.Send(
        object message, ClientMessageParameters parameters, bool forceDisableReliable) =>
        _QueuedClientMessages.Enqueue(_MessageDataSerializer.Pack(message));

    void IGlobalContext.BroadcastMessage(byte[] serializedMessage, IReadOnlyList<int> receivers, bool reliable, byte channelId) =>
        _QueuedServerMessages.Enqueue(serializedMessage);

    /// <summary>
    /// Delivers the waiting messages. Each leaves its queue before it is handled, so that one that fails is not repeated and does not hold
    /// up the others.
    /// </summary>
    void Flush()
    {
        while (_QueuedServerMessages.TryDequeue(out byte[]? bytes))
            _ClientMessagePreprocessor.Receive(bytes, _MessageDataSerializer);
        while (_QueuedClientMessages.TryDequeue(out byte[]? bytes))
            DeliverToRoom(bytes);
    }

    void DeliverToRoom(byte[] bytes)
    {
        try
        {
            Room?.OnRaiseEvent(ClientToServerCode, bytes, _LocalPlayerId, LocalActorNr);
        }
        catch (Exception exception)
        {
            Log.Once("A message to the room", exception);
        }
    }
}
