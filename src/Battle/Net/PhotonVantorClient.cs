/*
 * Carries the battle's messages and pawn states between this client and a room on a server.
 * Connect opens the line; once it is up, CreateRoom, JoinRoom or ReJoinRoom sends a wish to enter,
 * and the host's answer comes through OnPacket to OnEntered or OnRefused. Entering creates the
 * outbox, without which outgoing messages and states are dropped. Update polls the line each
 * frame, and Flush lets the outbox send when it is due. If the line drops inside a room and
 * automatic reconnection is on, OnLineUp rejoins by the room name that was kept.
 */
using Quill.Messaging;
using Quill.Online.Rooms;
using Quill.Toolbox;
using Quill.Transport;
using Zeph.Online;

namespace Quill.Net;

/// <summary>The game's side of a room on a server, for one battle. When the connection breaks, it reconnects to the room.</summary>
public sealed class PhotonVantorClient : IGameServer, IMessageSender, INetworkMessageSender<ClientMessageParameters>, IDisposable
{
    static readonly int[] _ServerTargetIds = [ClientMessagePreprocessor.RoomActorNr];

    [Dependency] readonly VantorEventProvider _VantorEventProvider = null!;
    [Dependency] readonly ClientConfigsService _ClientConfigsService = null!;
    [Dependency] readonly PhotonConnectionSettings _ConnectionSettings = null!;
    [Dependency] readonly ClientMessagePreprocessor _ClientMessagePreprocessor = null!;
    [Dependency] readonly IMessageDataSerializer _MessageDataSerializer = null!;
    [Dependency] readonly OnlineSession _Session = null!;

    RoomConnection? _Connection;
    Action? _ConnectionCallback, _DisconnectionCallback;
    (EnterRoom Wish, Action Entered, RoomFailure Refused)? _Entering;
    /// <summary>
    /// Null until the host has sent a list, and again after the line drops; RoomExists answers
    /// false meanwhile.
    /// </summary>
    List<string>? _Lobby;

    /// <summary>There is one for as long as the client is in its room.</summary>
    Outbox? _Outbox;
    bool _AutoReconnect, _AutoJoinLobby;

    public event Action? OnConnected, OnJoinedRoom, OnReconnectStarted, OnReconnected, OnRejoinFailed;
    public event Action<bool>? OnBadConnectionStatusUpdate;

    /// <summary>Passes the body of a <see cref="StateBatch"/> of another player.</summary>
    public event Action<byte[]>? OnStates;

    /// <summary>True only before a room is entered.</summary>
    public bool Connected => _Connection?.Peer is not null && _Entering is null && CurrentRoomName == "";
    public bool InLobby => Connected && _Lobby is not null;
    /// <summary>
    /// False while a lost line is being restored, although CurrentRoomName still names the room.
    /// </summary>
    public bool InRoom => _Outbox is not null;
    /// <summary>
    /// Taken from the host's answer and kept when the line drops, because the rejoin needs it.
    /// Connected therefore stays false during a reconnection, and no other room can be entered.
    /// </summary>
    public string CurrentRoomName { get; private set; } = "";
    public int Ping => _Connection?.Peer?.RoundTripTime ?? 0;

    /// <summary>Bytes since the line was last set up.</summary>
    public (long Sent, long Received) Traffic =>
        _Connection?.Peer?.Statistics is { } line ? (line.BytesSent, line.BytesReceived) : default;
    public bool ReconnectInProgress { get; private set; }

    /// <summary>The connection is being restored, or the room leaves messages unanswered.</summary>
    public bool BadConnection { get; private set; }

    /// <summary>The battle's configuration as the room's creator gave it.</summary>
    public IReadOnlyDictionary<string, byte[]> RoomProperties { get; private set; } = new Dictionary<string, byte[]>();

    /// <param name="userId">Not sent: the host takes it from the ticket.</param>
    public void Connect(string userId, Action? callback, Action? failedCallback, bool autoReconnect, bool autoJoinLobby)
    {
        _ConnectionCallback = callback;
        _DisconnectionCallback = failedCallback;
        // A second call while a connection exists replaces the two callbacks but keeps the first
        // line and its flags.
        if (_Connection is not null)
        {
            Log.Error("connection already pending");
            return;
        }

        _AutoReconnect = autoReconnect;
        _AutoJoinLobby = autoJoinLobby;
        string host = _ConnectionSettings.ForceLocalHost ? PhotonConnectionSettings.LocalHost : _ConnectionSettings.ServerAddress;
        // The ticket is passed as a function, so each call reads the session's ticket as it is at
        // that moment.
        _Connection = new RoomConnection(host, _ConnectionSettings.PhotonPort, () => _Session.Ticket);
        _Connection.Connected += OnLineUp;
        _Connection.Down += OnLineDown;
        _Connection.Received += OnPacket;
        _VantorEventProvider.OnUpdate += Update;
        _VantorEventProvider.OnLateUpdate += Flush;
        _VantorEventProvider.OnAppQuit += Disconnect;
    }

    public bool RoomExists(string roomName) => _Lobby?.Contains(roomName) == true;

    public void CreateRoom(string roomName, Action callback, RoomFailure failCallback)
    {
        // Each property must be a byte array: a value of another type throws here, before anything
        // is sent.
        var properties = _ClientConfigsService.GetRoomProperties().ToDictionary(entry => entry.Key, entry => (byte[])entry.Value!);
        Enter(new EnterRoom(roomName, RoomEntry.JoinOrCreate, properties), callback, failCallback);
    }

    public void JoinRoom(string roomName, Action callback, RoomFailure failCallback) =>
        Enter(new EnterRoom(roomName, RoomEntry.Join), callback, failCallback);

    /// <summary>
    /// Asks with Return, whereas the automatic reconnection in OnLineUp asks with Rejoin.
    /// </summary>
    public void ReJoinRoom(string roomName, Action callback, RoomFailure failCallback) =>
        Enter(new EnterRoom(roomName, RoomEntry.Return), callback, failCallback);

    /// <summary>
    /// Reached from Dispose and from the quitting application, so it may run more than once;
    /// removing a handler that is already gone does nothing.
    /// </summary>
    public void Disconnect()
    {
        _VantorEventProvider.OnUpdate -= Update;
        _VantorEventProvider.OnLateUpdate -= Flush;
        _VantorEventProvider.OnAppQuit -= Disconnect;
        _Connection?.Dispose();
        _Connection = null;
        _Entering = null;
        _Outbox = null;
        ReconnectInProgress = false;
        _ClientMessagePreprocessor.Dispose();
    }

    public void Dispose() => Disconnect();

    public void SendMessage<T>(T message, bool reliable) where T : class =>
        _ClientMessagePreprocessor.SendMessage(message, new ClientMessageParameters(reliable), _ServerTargetIds);

    /// <summary>
    /// States go straight to the peer and do not wait in the outbox for a flush.
    /// </summary>
    public void SendStates(StateBatch batch) => _Outbox?.Peer.SendStates(batch, actorNr: 1);

    /// <summary>A message that is sent outside the room is lost; the reliable layer repeats those that must arrive.</summary>
    void INetworkMessageSender<ClientMessageParameters>.Send(
        object message, ClientMessageParameters parameters, bool forceDisableReliable) =>
        _Outbox?.Send(_MessageDataSerializer.Pack(message), parameters.Reliable);

    static void CallOnce(ref Action? callback)
    {
        // The field is emptied before the call, so a callback that leads back here does not run
        // twice, and one that it stores is not erased.
        var pending = callback;
        callback = null;
        pending?.Invoke();
    }

    void Update()
    {
        // Polling comes first, so that a rejoin completed by this poll already counts in the
        // status below.
        _Connection?.Poll();
        bool isBad = ReconnectInProgress || _ClientMessagePreprocessor.BadConnection.Value;
        if (isBad == BadConnection)
            return;
        // Stored before the event, so that handlers who read the property see the new value. The
        // event is raised only on a change, not each frame.
        BadConnection = isBad;
        OnBadConnectionStatusUpdate?.Invoke(isBad);
    }

    void Flush() => _Outbox?.FlushIfDue();

    void Enter(EnterRoom wish, Action callback, RoomFailure failCallback)
    {
        // Also refuses while another wish awaits its answer or a room has been entered, so one
        // wish at most is pending. The null code and message tell the caller that the refusal did
        // not come from the host.
        if (!Connected)
        {
            failCallback(null, null);
            return;
        }

        _Entering = (wish, callback, failCallback);
        _Connection!.Peer!.SendRecord(RoomPacket.Enter, wish);
    }

    void OnLineUp()
    {
        var peer = _Connection!.Peer!;
        // The room was entered before the drop, so neither OnConnected nor the connection callback
        // runs again. ReconnectInProgress stays true until OnEntered has the host's answer.
        if (ReconnectInProgress)
        {
            Log.Info("try to reconnect and rejoin");
            peer.SendRecord(RoomPacket.Enter, new EnterRoom(CurrentRoomName, RoomEntry.Rejoin));
            return;
        }

        // A wish still pending here lost its line before the answer came, so it is sent again and
        // the caller's callbacks remain valid.
        if (_Entering is { } interrupted)
            peer.SendRecord(RoomPacket.Enter, interrupted.Wish);
        else if (_AutoJoinLobby)
            peer.SendPacket(RoomPacket.Lobby, [], reliable: true);
        // Once the line has been up, a later drop no longer counts as a failure to connect.
        _DisconnectionCallback = null;
        OnConnected?.Invoke();
        CallOnce(ref _ConnectionCallback);
    }

    void OnLineDown(string cause)
    {
        Log.Info($"No connection to the host of rooms: {cause}");
        // Read before the outbox is cleared, because InRoom depends on it.
        bool wasInRoom = InRoom;
        _Outbox = null;
        _Lobby = null;
        CallOnce(ref _DisconnectionCallback);
        // A further drop before the rejoin is answered also ends here, since there is no outbox
        // yet. ReconnectInProgress stays true, and OnReconnectStarted is not raised a second time.
        if (!wasInRoom || !_AutoReconnect)
            return;
        Log.Info("auto reconnect started");
        ReconnectInProgress = true;
        OnReconnectStarted?.Invoke();
    }

    void OnPacket(RoomPacket kind, byte[] body)
    {
        switch (kind)
        {
            case RoomPacket.FromRoom:
                _ClientMessagePreprocessor.Receive(body, _MessageDataSerializer);
                break;
            case RoomPacket.Bundle:
                foreach (byte[] message in Outbox.Unpack(body))
                    _ClientMessagePreprocessor.Receive(message, _MessageDataSerializer);
                break;
            case RoomPacket.States:
                OnStates?.Invoke(body);
                break;
            // If the body cannot be read, the guard fails and the packet is ignored, so a pending
            // wish keeps waiting. The same holds for a refusal.
            case RoomPacket.Entered when RoomWire.Read<RoomEntered>(body) is { } room:
                OnEntered(room);
                break;
            case RoomPacket.Refused when RoomWire.Read<RoomRefusal>(body) is { } refusal:
                OnRefused(refusal);
                break;
            case RoomPacket.Lobby:
                // An unreadable list leaves null, which takes the client out of the lobby state.
                _Lobby = RoomWire.Read<RoomList>(body)?.Names;
                break;
        }
    }

    void OnEntered(RoomEntered room)
    {
        // Made anew for each entry, because after a reconnection the outbox must use the current
        // peer. It exists before the callbacks below run, so they can send at once.
        _Outbox = new Outbox(_Connection!.Peer!, RoomPacket.ToRoom);
        CurrentRoomName = room.Name;
        RoomProperties = room.Properties;
        if (_Entering is { } entering)
        {
            _Entering = null;
            entering.Entered();
            OnJoinedRoom?.Invoke();
        }
        else if (ReconnectInProgress)
        {
            Log.Info("reconnect complete");
            ReconnectInProgress = false;
            OnReconnected?.Invoke();
        }
    }

    void OnRefused(RoomRefusal refusal)
    {
        var entering = _Entering;
        _Entering = null;
        // With no wish pending, the refusal answers the automatic rejoin. Otherwise the wish is
        // already cleared when its callback runs, so the callback can try another entry straight
        // away, such as CreateRoom after a refused JoinRoom.
        if (entering is null)
            OnRejoinFailed?.Invoke();
        else
            entering.Value.Refused(refusal.Code.ToString(), refusal.Message);
    }
}
