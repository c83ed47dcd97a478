using System.Globalization;
using System.Text.Json;
using TamberLib.Remote.Chat;

namespace TamberLib.Online.Chat;

/// <summary>
/// The client's side of the chat's protocol, for one thread. It never blocks: requests are sent in order, or kept until the next login, and
/// received packets are handled in <see cref="Update"/>. Messages are kept until they are delivered, since it takes seconds to notice that a
/// connection is lost. This file sends the requests; the other one handles the responses.
/// </summary>
public sealed partial class ChatClientSkerry(TimeProvider time) : IDisposable
{
    public enum STATE { NONE, CONNECTING, CONNECTED, DISCONNECTED }

    /// <summary>A message reconnects to the server, but not so soon after the connection was lost.</summary>
    static readonly TimeSpan _RestAfterDisconnect = TimeSpan.FromSeconds(5);

    readonly List<string> _ExtraChannels = [];
    readonly List<RequestData> _PendingRequests = [];

    /// <summary>Oldest first.</summary>
    readonly List<OutgoingMessage> _UndeliveredMessages = [];
    readonly Dictionary<int, Action<ChatProtocol>> _TagMap = [];
    ChatConnection? _Connection;
    XteaCipher? _Encryption;
    string _ServerAddress = "", _PlayerName = "";
    byte[]? _PlayerMeta, _AuthData;
    int _ServerPort = Consts.ChatPort, _FailedAttempts, _NextTag;
    DateTime _DisconnectTime;
    bool _IsLoggedIn;

    public STATE State { get; private set; }
    public string? MainChannel { get; private set; }
    public string[] ExtraChannels => [.. _ExtraChannels];
    public bool LeftMainChannel { get; private set; }

    /// <summary>The player's identity in the chat, from the first login on.</summary>
    public ClientInfo? ClientInfo { get; private set; }

    DateTime Now => time.GetUtcNow().UtcDateTime;

    /// <param name="cipher">If null, the packets are not encrypted.</param>
    public void Init(string playerName, byte[]? playerMeta, string serverAddress, int serverPort, XteaCipher? cipher = null)
    {
        _PlayerName = playerName;
        _PlayerMeta = playerMeta;
        _ServerAddress = serverAddress;
        _ServerPort = serverPort;
        _Encryption = cipher;
    }

    /// <summary>Does nothing while connected or connecting.</summary>
    public void Connect(string? mainChannel, byte[]? authData)
    {
        ArgumentNullException.ThrowIfNull(mainChannel);
        ArgumentNullException.ThrowIfNull(authData);
        if (State is STATE.CONNECTING or STATE.CONNECTED)
            return;
        MainChannel = mainChannel;
        _AuthData = authData;
        _Connection = new ChatConnection(_ServerAddress, _ServerPort, _FailedAttempts);
        _Connection.Opened += LogIn;
        _Connection.Received += Read;
        _Connection.Closed += Disconnect;
        State = STATE.CONNECTING;
    }

    /// <summary>Uses the same arguments as last time.</summary>
    public void Connect() => Connect(MainChannel, _AuthData);

    public void Disconnect()
    {
        _FailedAttempts += State is STATE.CONNECTING ? 1 : 0;
        string[] left = _IsLoggedIn ? [MainChannel!, .. _ExtraChannels] : [];
        Dispose();
        _ExtraChannels.Clear();
        _TagMap.Clear();
        _DisconnectTime = Now;
        LeftMainChannel = true;
        foreach (string channel in left)
            OnLeaveChannel.RaiseEach(channel);
        OnDisconnected.RaiseEach();
    }

    /// <summary>Closes the connection without raising an event.</summary>
    public void Dispose()
    {
        _Connection?.Dispose();
        _Connection = null;
        _IsLoggedIn = false;
        State = STATE.DISCONNECTED;
    }

    public void Update() => _Connection?.Poll();

    /// <summary>Whether the server has confirmed the channel on this connection.</summary>
    public bool IsJoined(string channel) =>
        _IsLoggedIn && (channel == MainChannel ? !LeftMainChannel : _ExtraChannels.Contains(channel));

    public void JoinChannel(string channel) => Ask(CommandType.JoinChannel, channel);

    public void LeaveChannel(string channel) => Ask(CommandType.LeaveChannel, channel);

    public void RequestChannelMessageHistory(string channel) => Ask(CommandType.SendHistory, channel);

    public void RequestPrivateMessageHistory() => Ask(CommandType.SendPrivateHistory);

    public void ListChannelClients(string channel) => Ask(CommandType.SendClientList, channel);

    public void BadWordNotify(string channel, BanReason reason) =>
        SendRequest(new ChatProtocol { CommandType = CommandType.MessageFilterReport, ChannelName = channel, BanReason = reason });

    /// <summary>The server accepts this only from moderators.</summary>
    [UnusedByGame]
    public void BanUser(ClientInfo user, int seconds) => SendRequest(
        new ChatProtocol { CommandType = CommandType.BanUser, Clients = [user], Body = seconds.ToString(CultureInfo.InvariantCulture) });

    [UnusedByGame]
    public void ListChannels(Action<string[]> callback) => SendRequest(
        new ChatProtocol { CommandType = CommandType.ListChannels },
        answerCallback: answer => callback(JsonSerializer.Deserialize<string[]>(answer.Body ?? "") ?? []));

    public void RenamePlayer(string newName)
    {
        if (newName == _PlayerName)
            return;
        _PlayerName = newName;
        ClientInfo?.Name = newName;
        Ask(CommandType.ChangeClientData);
    }

    public void ChangePlayerMeta(byte[] meta)
    {
        _PlayerMeta = meta;
        ClientInfo?.ClientMeta = meta;
        Ask(CommandType.ChangeClientData);
    }

    public void SendChatMessage(string channel, string text, Action<bool>? sendCallback = null, byte[]? metadata = null) =>
        SendMessage(new ChatProtocol { ChannelName = channel, BodyMetadata = metadata }, text, sendCallback);

    public void SendChatMessageTo(ClientInfo recipient, string text, Action<bool>? sendCallback = null, byte[]? metadata = null) =>
        SendMessage(new ChatProtocol { SendTo = recipient.Token, BodyMetadata = metadata }, text, sendCallback);

    public void SendRequest(ChatProtocol packet, Action<bool>? sendCallback = null, Action<ChatProtocol>? answerCallback = null)
    {
        if (!_IsLoggedIn)
        {
            _PendingRequests.Add(new RequestData(packet, sendCallback, answerCallback));
            return;
        }

        if (answerCallback is not null)
        {
            packet.Tag = ++_NextTag;
            _TagMap[packet.Tag] = answerCallback;
        }
        packet.ClientInfo = ClientInfo!.Copy();
        Send(packet);
        sendCallback?.Invoke(true);
    }

    void Ask(CommandType type, string? channel = null) => SendRequest(new ChatProtocol { CommandType = type, ChannelName = channel });

    void SendMessage(ChatProtocol packet, string text, Action<bool>? sendCallback)
    {
        if (State == STATE.DISCONNECTED && _AuthData is not null && Now - _DisconnectTime > _RestAfterDisconnect)
            Connect();
        packet.Body = Consts.Cut(text, Consts.MaxMessageLength);
        _UndeliveredMessages.Add(new OutgoingMessage(packet, sendCallback));
        SendMessages();
    }

    /// <summary>Sends each message once per connection. The server would drop a message to a channel that is not joined yet.</summary>
    void SendMessages()
    {
        foreach (var message in _UndeliveredMessages)
        {
            var packet = message.Packet;
            bool canArrive = packet.ChannelName is { } channel ? IsJoined(channel) : _IsLoggedIn;
            if (!canArrive || message.SentThrough == _Connection)
                continue;
            message.SentThrough = _Connection;
            packet.ClientInfo = ClientInfo!.Copy();
            Send(packet, () => OnDelivered(message));
        }
    }

    void OnDelivered(OutgoingMessage message)
    {
        _UndeliveredMessages.Remove(message);

        // Servers that issue no token do not hand a message back to its sender either.
        if (ClientInfo!.Token is null)
            ProcessPacket(message.Packet);
        message.SendCallback?.Invoke(true);
    }

    void LogIn()
    {
        State = STATE.CONNECTED;
        var identity = new ClientInfo { Name = _PlayerName, ClientMeta = _PlayerMeta, AuthData = _AuthData };
        Send(new ChatProtocol { CommandType = CommandType.ClientLoginInform, ChannelName = MainChannel, ClientInfo = identity });
    }

    void SendPendingRequests()
    {
        var newestFirst = Enumerable.Reverse(_PendingRequests).ToList();
        _PendingRequests.Clear();
        foreach (var request in newestFirst)
            SendRequest(request.Message, request.SendCallback, request.AnswerCallback);
    }

    void Send(ChatProtocol packet, Action? onDelivered = null)
    {
        byte[] plain = packet.Write();
        _Connection!.Send(_Encryption?.Encrypt(plain) ?? plain, onDelivered);
    }

    sealed record RequestData(ChatProtocol Message, Action<bool>? SendCallback, Action<ChatProtocol>? AnswerCallback);

    sealed class OutgoingMessage(ChatProtocol packet, Action<bool>? sendCallback)
    {
        public ChatProtocol Packet => packet;
        public Action<bool>? SendCallback => sendCallback;

        /// <summary>The last connection that has carried it.</summary>
        public ChatConnection? SentThrough { get; set; }
    }
}
