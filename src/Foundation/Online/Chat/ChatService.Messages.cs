using System.Globalization;
using TamberLib.Online.Chat;
using TamberLib.Remote.Chat;
using Zeph.Signals;

namespace Zeph.Online.Chat;

public sealed partial class ChatService
{
    public const int MessageLimit = 50;

    const int NamesakeDigits = 4;

    /// <summary>
    /// Followed by a partner's token or a channel, this is the key under which the device stores the time of the newest message that was
    /// read.
    /// </summary>
    const string SeenUntilKey = "ChatSeenUntil/";

    /// <summary>Includes removed messages, so that a history does not bring them back.</summary>
    readonly HashSet<int> _MessageIdHashes = [];
    readonly Dictionary<string, List<ChatMessageData>> _ChannelsMessages = [], _PrivateMessages = [];
    readonly Dictionary<string, HashSet<string>> _ChannelUsers = [];
    readonly Dictionary<string, ClientInfo> _Users = [];
    readonly Dictionary<Guid, string> _UserGuids = [];

    /// <summary>The tokens of all partners in private conversations.</summary>
    public IReadOnlyCollection<string> PrivatePartners => _PrivateMessages.Keys;

    /// <inheritdoc cref="ChatClientSkerry.IsJoined"/>
    public bool IsJoined(string channel) => Chat.IsJoined(channel);

    /// <summary>Oldest first.</summary>
    public IReadOnlyList<ChatMessageData> GetChannelChatHistory(string channel) => _ChannelsMessages.GetValueOrDefault(channel) ?? [];

    /// <inheritdoc cref="GetChannelChatHistory"/>
    public IReadOnlyList<ChatMessageData> GetPrivateChatHistory(string token) => _PrivateMessages.GetValueOrDefault(token) ?? [];

    /// <summary>The tokens of the participants, according to the server's latest list.</summary>
    public IReadOnlySet<string> GetChannelChatUsers(string channel) => _ChannelUsers.GetValueOrDefault(channel) ?? [];

    public ChatPlayerMeta? GetPlayerMeta(string? token) =>
        ChatMetadata.Read<ChatPlayerMeta>(_Users.GetValueOrDefault(token ?? "")?.ClientMeta);

    /// <param name="name">For a participant who is not known yet.</param>
    public ClientInfo GetClientInfo(string token, string name = "")
    {
        if (_Users.TryGetValue(token, out var known))
            return known;
        return _Users[token] = ClientInfo.Create(token, name, meta: null);
    }

    public ClientInfo? GetClientInfoByGuid(Guid player) => _UserGuids.TryGetValue(player, out string? token) ? _Users[token] : null;

    /// <summary>Empty until the participant has written something.</summary>
    public Guid GetPlayerId(string token) => _UserGuids.FirstOrDefault(user => user.Value == token).Key;

    /// <summary>The current name of a message's sender.</summary>
    public string GetMessagePlayerNickname(ChatMessageData message) =>
        GetClientInfoByGuid(message.FromPlayerId) is { } sender ? NameOf(sender) : message.FromPlayerNickname;

    /// <summary>Several players may have the same name. The end of the token then distinguishes them.</summary>
    public string NameOf(ClientInfo player) => _Users.Values.Any(other => IsNamesake(player, other))
        ? $"{player.Name} #{player.Token?[^NamesakeDigits..]}"
        : player.Name;

    public bool IsOwn(ChatMessageData message) => message.FromPlayerId == _AccountInfoService.PlayerIdGuid;

    /// <summary>
    /// The number of private messages from a partner that have not been read on this device. Some arrive while the game is closed.
    /// </summary>
    public int CountUnread(string token)
    {
        long seen = SeenUntil(token);
        return GetPrivateChatHistory(token).Count(message => message.UTC.Ticks > seen && !IsOwn(message));
    }

    public void MarkRead(string token) => MarkRead(token, GetPrivateChatHistory(token));

    /// <summary>Returns those messages of a channel that this device has not taken yet.</summary>
    public List<ChatMessageData> TakeUnread(string channel)
    {
        long seen = SeenUntil(channel);
        var messages = GetChannelChatHistory(channel);
        MarkRead(channel, messages);
        return [.. messages.Where(message => message.UTC.Ticks > seen)];
    }

    public void ClearHistory(string channel)
    {
        if (_ChannelsMessages.Remove(channel, out var messages))
            _MessageIdHashes.ExceptWith(messages.Select(message => message.GetMessageHash()));
    }

    static void MarkRead(string place, IReadOnlyList<ChatMessageData> messages)
    {
        if (messages is [.., { UTC.Ticks: var newest }] && newest > SeenUntil(place))
            App.Current.Preferences.SetString(SeenUntilKey + place, newest.ToString(CultureInfo.InvariantCulture));
    }

    static long SeenUntil(string place) =>
        long.TryParse(App.Current.Preferences.GetString(SeenUntilKey + place), CultureInfo.InvariantCulture, out long ticks) ? ticks : 0;

    static bool IsNamesake(ClientInfo player, ClientInfo other) =>
        other.Token != player.Token && string.Equals(other.Name, player.Name, StringComparison.OrdinalIgnoreCase);

    static T GetOrAdd<T>(Dictionary<string, T> map, string key) where T : new()
    {
        if (map.TryGetValue(key, out var known))
            return known;
        return map[key] = new T();
    }

    void OnJoinChannel(string channel)
    {
        GetOrAdd(_ChannelsMessages, channel);

        // The client requests the history of its main channel automatically.
        if (channel != Chat.MainChannel)
            RequestChannelHistory(channel);
        _SignalBus.FireSignal(new JoinChatChannelSignal(channel));
    }

    void OnLeaveChannel(string channel)
    {
        _ChannelUsers.Remove(channel);
        _SignalBus.FireSignal(new LeaveChatChannelSignal(channel));
    }

    void OnChannelMessage(ChatMessage message, ClientInfo author)
    {
        if (_ChannelsMessages.TryGetValue(message.Channel ?? "", out var messages) && StoreLive(message, author, messages) is { } stored)
            _SignalBus.FireSignal(new NewChannelMessageSignal(message.Channel!, stored));
    }

    void OnChannelHistory(string channel, (ChatMessage Message, ClientInfo Author)[] history)
    {
        if (!_ChannelsMessages.TryGetValue(channel, out var messages))
            return;
        foreach (var (message, author) in history)
            Store(message, author, messages);
        _SignalBus.FireSignal(new ChatChannelHistoryUpdated(channel));
    }

    void OnPrivateMessage(ChatMessage message, ClientInfo author)
    {
        string partner = (message.ToToken == ClientInfo?.Token ? message.FromToken : message.ToToken) ?? "";
        if (StoreLive(message, author, GetOrAdd(_PrivateMessages, partner)) is { } stored)
            _SignalBus.FireSignal(new NewPrivateMessageSignal(GetClientInfo(partner), stored));
    }

    void OnPrivateHistory(ClientInfo partner, ChatMessage[] history)
    {
        if (partner.Token is null)
            return;
        var messages = GetOrAdd(_PrivateMessages, partner.Token);
        foreach (var message in history)
            Store(message, partner.Token == message.FromToken ? partner : ClientInfo!, messages);
        AddUserInfo(partner);
        _SignalBus.FireSignal(new ChatPrivateHistoryUpdatedSignal(partner));
    }

    void OnChannelUsers(string channel, ClientInfo[] clients)
    {
        var present = clients.Select(client => client.Token).OfType<string>().ToHashSet();
        var known = present.Where(_Users.ContainsKey).ToHashSet();
        foreach (var client in clients)
            AddUserInfo(client);
        _ChannelUsers[channel] = present;
        _SignalBus.FireSignal(new ChannelUsersListUpdateSignal(channel, present.Except(known).ToHashSet(), known));
    }

    /// <summary>A live message replaces the oldest one. A history is kept whole.</summary>
    ChatMessageData? StoreLive(ChatMessage message, ClientInfo author, List<ChatMessageData> messages)
    {
        var stored = Store(message, author, messages);
        if (stored is not null && messages.Count > MessageLimit)
            messages.RemoveAt(0);
        return stored;
    }

    /// <summary>Null for a message that is known or unreadable. A message from a history is inserted before newer live ones.</summary>
    ChatMessageData? Store(ChatMessage message, ClientInfo author, List<ChatMessageData> messages)
    {
        if (!ChatMessageHelper.TryDecodeMessage(message, out var data))
            return null;
        AddUserInfo(author, data.FromPlayerId);
        if (!_MessageIdHashes.Add(data.GetMessageHash()))
            return null;
        messages.Insert(messages.FindLastIndex(older => older.UTC <= data.UTC) + 1, data);
        return data;
    }

    void AddUserInfo(ClientInfo user, Guid player = default)
    {
        if (user.Token is null)
            return;
        _Users[user.Token] = user;
        if (player != Guid.Empty)
            _UserGuids[player] = user.Token;
    }
}
