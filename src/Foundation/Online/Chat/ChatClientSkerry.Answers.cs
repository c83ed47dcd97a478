using System.Globalization;
using System.Text.Json;
using TamberLib.Remote.Chat;

namespace TamberLib.Online.Chat;

public sealed partial class ChatClientSkerry
{
    readonly Dictionary<string, ClientInfo[]> _ChannelUsers = [];
    readonly Dictionary<string, DateTime> _LastMessageTimes = [];
    DateTime _BanExpiry;

    /// <summary>The login has succeeded.</summary>
    public event Action? OnConnected;

    /// <summary>The connection was lost or could not be established.</summary>
    public event Action? OnDisconnected;
    public event Action<string>? OnJoinChannel, OnLeaveChannel, OnServiceMessage;
    public event Action<ChatMessage, ClientInfo>? OnReceiveChannelMessage;
    public event Action<ChatMessage, ClientInfo>? OnReceivePrivateMessage;
    public event Action<string, ClientInfo[]>? OnChannelUsersListUpdate;
    public event Action<string, (ChatMessage Message, ClientInfo Author)[]>? OnChannelHistory;

    /// <summary>Passes the partner of the conversation.</summary>
    public event Action<ClientInfo, ChatMessage[]>? OnReceivePrivateMessageHistory;

    /// <summary>The player has sent too many messages and may not write for this many seconds.</summary>
    public event Action<float>? OnAutoBan;
    public event Action<ClientInfo, BanReason, int>? OnBanGranted;

    /// <summary>Whether to request a channel's participants whenever they have changed.</summary>
    public bool UpdateChannelList { get; set; }

    /// <summary>Whether a history is reported as one <see cref="OnChannelHistory"/> instead of message by message.</summary>
    public bool HistoryAsEvents { get; set; }

    public bool IsBanned => Now < _BanExpiry;

    [UnusedByGame]
    public ClientInfo[]? GetChannelUsers(string channel) => _ChannelUsers.GetValueOrDefault(channel);

    static IEnumerable<ChatProtocol> Messages(ChatProtocol[] history) => history.Where(entry => entry?.ClientInfo is not null);

    void Read(byte[] bytes)
    {
        try
        {
            if ((_Encryption is null ? bytes : _Encryption.Decrypt(bytes)) is not { } plain)
                Log.Error($"Can't decrypt message. size={bytes.Length}, raw={string.Join(':', bytes.Select(each => $"{each:X}"))}");
            else if (ChatProtocol.Read(plain) is { } packet)
                ProcessPacket(packet);
        }
        catch (Exception exception)
        {
            Log.Once(exception is JsonException ? "The chat server has sent nonsense" : "Exec action failed", exception);
        }
    }

    void ProcessPacket(ChatProtocol packet)
    {
        if (_TagMap.Remove(packet.Tag, out var answerCallback))
        {
            answerCallback(packet);
            return;
        }

        string channel = packet.ChannelName ?? MainChannel!;
        switch (packet)
        {
            case { CommandType: CommandType.LoginResult }:
                OnLoginResult(packet, channel);
                break;
            case { CommandType: CommandType.Message, ClientInfo: { } author }:
                OnMessage(packet, author);
                break;
            case { CommandType: CommandType.SendHistory, MessageHistory: { } history }:
                OnHistory(channel, history);
                break;
            case { CommandType: CommandType.SendPrivateHistory, ClientInfo: { } partner, MessageHistory: { } history }:
                OnReceivePrivateMessageHistory?.Invoke(partner, [.. Messages(history).Select(entry => new ChatMessage(entry))]);
                break;
            case { CommandType: CommandType.SendClientList, Clients: { } clients }:
                _ChannelUsers[channel] = clients;
                OnChannelUsersListUpdate?.Invoke(channel, clients);
                break;
            case { CommandType: CommandType.ClientsChanged } when UpdateChannelList:
                ListChannelClients(channel);
                break;
            case { CommandType: CommandType.JoinedChannel }:
                if (channel != MainChannel && !_ExtraChannels.Contains(channel))
                    _ExtraChannels.Add(channel);
                SendMessages();
                OnJoinChannel.RaiseEach(channel);
                break;
            case { CommandType: CommandType.LeftChannel }:
                _ExtraChannels.Remove(channel);
                LeftMainChannel |= channel == MainChannel;
                OnLeaveChannel.RaiseEach(channel);
                break;
            case { CommandType: CommandType.StopFlood } when float.TryParse(packet.Body, CultureInfo.InvariantCulture, out float seconds):
                OnAutoBan.RaiseEach(seconds);
                OnBanGranted?.Invoke(ClientInfo!, BanReason.Flood, (int)seconds);
                break;
            case { CommandType: CommandType.BanGranted, ClientInfo: { } banned } when int.TryParse(packet.Body, out int seconds):
                OnBan(banned, packet.BanReason, seconds);
                break;
            case { CommandType: CommandType.ServiceMessage, Body: { } text }:
                OnServiceMessage.RaiseEach(text);
                break;
        }
    }

    void OnLoginResult(ChatProtocol packet, string channel)
    {
        if (!bool.TrueString.Equals(packet.Body, StringComparison.OrdinalIgnoreCase))
        {
            Log.Once(LogLevel.Warning, "The chat server has refused the login.");
            Disconnect();
            return;
        }

        ClientInfo = ClientInfo.Create(packet.ClientInfo?.Token, _PlayerName, _PlayerMeta);
        _IsLoggedIn = true;
        LeftMainChannel = false;
        SendPendingRequests();
        SendMessages();
        OnConnected.RaiseEach();
        OnJoinChannel.RaiseEach(channel);
        RequestChannelMessageHistory(channel);
        RequestPrivateMessageHistory();
    }

    void OnMessage(ChatProtocol packet, ClientInfo author)
    {
        if (packet.ChannelName is { } channel && packet.Time > _LastMessageTimes.GetValueOrDefault(channel))
            _LastMessageTimes[channel] = packet.Time;
        if (packet.IsPrivate)
        {
            OnReceivePrivateMessage?.Invoke(new ChatMessage(packet), author);
            return;
        }

        // The server does not pass on messages from a banned player.
        if (author.Equals(ClientInfo))
            _BanExpiry = DateTime.MinValue;
        OnReceiveChannelMessage?.Invoke(new ChatMessage(packet), author);
    }

    void OnHistory(string channel, ChatProtocol[] history)
    {
        if (HistoryAsEvents)
        {
            OnChannelHistory?.Invoke(channel, [.. Messages(history).Select(entry => (new ChatMessage(entry), entry.ClientInfo!))]);
            return;
        }

        var known = _LastMessageTimes.GetValueOrDefault(channel);
        foreach (var entry in Messages(history).Where(entry => entry.Time > known))
            OnMessage(entry, entry.ClientInfo!);
    }

    void OnBan(ClientInfo banned, BanReason reason, int seconds)
    {
        if (banned.Equals(ClientInfo) && Now.AddSeconds(seconds) > _BanExpiry)
            _BanExpiry = Now.AddSeconds(seconds);
        OnBanGranted?.Invoke(banned, reason, seconds);
    }
}
