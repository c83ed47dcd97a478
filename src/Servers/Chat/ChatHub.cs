/*
 * Applies the chat's rules to the packets that a transport hands in: Open adds a session, Receive
 * logs it in or serves its request, and Close removes it. A session that breaks a limit is only
 * marked as dismissed; Tick, which must be called regularly, closes it and also announces changes
 * in the channels. The first packet has to be a login with a valid ticket, which ties the session
 * to a ChatMember and a first channel. Sessions, channels and members refer to each other, so
 * Enter, Leave and Close have to update both sides.
 */
using System.Globalization;
using System.Text;
using System.Text.Json;
using Quill.Hosting;
using TamberLib.Remote.Chat;

namespace Quill.Chat;

/// <summary>
/// The rules of the chat server, without sockets, for one thread. Only a client's ticket proves its identity; everything else the client
/// says about itself is ignored. All data is in memory and limited.
/// </summary>
public sealed class ChatHub(Tickets tickets, TimeProvider time)
{
    public const int MaxPacketBytes = 4096;
    public const int SecondsToLogIn = 20;

    /// <summary>Idle connections must not keep players out: above this number, the oldest are closed.</summary>
    public const int MaxStrangers = 500;

    const int MaxChannels = 200, MaxChannelsPerSession = 8, MaxSessionsPerPlayer = 3, MaxMembers = 10_000;

    /// <summary>The players with whom the requesting player has talked come first, since a missing player appears to be away.</summary>
    const int MaxListed = 100;

    /// <summary>Changes of participants are collected for this long, since each participant responds to the news with a request.</summary>
    static readonly TimeSpan _BetweenNews = TimeSpan.FromSeconds(2);

    /// <summary>
    /// Stays in the order of opening, on which Tick relies to find the oldest strangers.
    /// </summary>
    readonly List<ChatSession> _Sessions = [];
    readonly Dictionary<string, ChatChannel> _Channels = [];
    readonly Dictionary<Guid, ChatMember> _Members = [];
    readonly DateTime _Began = time.GetUtcNow().UtcDateTime;
    readonly long _BeganAt = time.GetTimestamp();
    /// <summary>
    /// _LastMessage is the time given to the latest message. The next one gets at least one tick
    /// more, even if the clock was set back: after 500, a clock at 300 gives 501.
    /// </summary>
    DateTime _LastNews, _LastMessage;

    /// <summary>The time for measuring durations, which corrections of the server's clock do not affect.</summary>
    DateTime Now => _Began + time.GetElapsedTime(_BeganAt);

    /// <summary>The time for everything that players read, and for everything that ends at a date.</summary>
    DateTime Date => time.GetUtcNow().UtcDateTime;

    public ChatSession Open(IChatLine line)
    {
        _Sessions.Add(new ChatSession(line, Now));
        return _Sessions[^1];
    }

    /// <summary>
    /// Can run twice for one session: HangUp in Tick may raise the transport's disconnect event,
    /// which calls this again and finds nothing left to remove.
    /// </summary>
    public void Close(ChatSession session)
    {
        session.IsDismissed = true;
        _Sessions.Remove(session);
        session.Member?.Sessions.Remove(session);
        session.Member?.LastSeen = Now;
        // Walks a copy, since Leave removes from the session's own list.
        foreach (var channel in session.Channels.ToArray())
            Leave(session, channel);
    }

    public void Tick()
    {
        var now = Now;
        int strangers = 0;
        // Goes backwards because Close removes the entry at i, and because the newest strangers
        // are then counted first: of 502, the two oldest exceed MaxStrangers and are dismissed.
        for (int i = _Sessions.Count - 1; i >= 0; i--)
        {
            var session = _Sessions[i];
            if (session.Member is null)
            {
                strangers++;
                session.IsDismissed |= strangers > MaxStrangers || (now - session.Opened).TotalSeconds >= SecondsToLogIn;
            }

            if (!session.IsDismissed)
                continue;
            Close(session);
            session.Line.HangUp();
        }

        // Comes after the closing, so that departures are part of the news and no closed session
        // is written to. Thirty joins in one channel within two seconds make one packet for each
        // participant.
        if (now - _LastNews < _BetweenNews)
            return;
        _LastNews = now;
        foreach (var channel in _Channels.Values.Where(channel => channel.HasChanged))
        {
            channel.HasChanged = false;
            channel.Broadcast(PacketAbout(channel, CommandType.ClientsChanged));
        }
    }

    public void Receive(ChatSession session, ReadOnlySpan<byte> bytes)
    {
        if (session.IsDismissed)
            return;
        // A stranger has no Conduct, so the comparison sees null and passes; only the size limits
        // them here. An oversized packet is not counted, since the second condition is then
        // skipped.
        bool isAllowed = bytes.Length <= MaxPacketBytes && session.Member?.Conduct.TryCountPacket(Now) != false;
        bool isBanned = session.Member is { PlayerId: var id } && tickets.IsBanned(id);
        // Parse is the last condition, so a packet that is too large or one too many is not
        // decoded. An unreadable packet ends the session just as a broken limit does.
        if (!isAllowed || isBanned || Parse(bytes) is not { } packet)
            session.IsDismissed = true;
        else if (session.Member is { } member)
        {
            UpdateModerator(member);
            Serve(session, member, packet);
        }
        else
            LogIn(session, packet);
    }

    /// <summary>A player who became a moderator after their login gets the rights at once.</summary>
    void UpdateModerator(ChatMember member)
    {
        long until = tickets.ModeratorUntil(member.PlayerId);
        // Only a later end is taken over, so this cannot cut short the right that came with the
        // login ticket.
        if (until <= member.ModeratorUntilTicks)
            return;
        member.ModeratorUntilTicks = until;
        member.UpdateInfo(member.Info, Date);
        member.Sessions.ForEach(session => session.Channels.ForEach(channel => channel.HasChanged = true));
    }

    static ChatProtocol? Parse(ReadOnlySpan<byte> bytes)
    {
        try
        {
            return ChatProtocol.Read(bytes);
        }
        catch (JsonException)
        {
            return null;
        }
    }

    static ChatProtocol PacketAbout(ChatChannel channel, CommandType type) => new() { CommandType = type, ChannelName = channel.Name };

    void LogIn(ChatSession session, ChatProtocol packet)
    {
        var result = new ChatProtocol { CommandType = CommandType.LoginResult, Body = "false" };
        // ChannelNamed has to stay last: it can create a channel and drop a deserted one to make
        // room, which a login without a valid ticket must not bring about.
        if (packet is not { CommandType: CommandType.ClientLoginInform, ClientInfo: { AuthData: { } proof } claimed }
            || tickets.Read(Encoding.UTF8.GetString(proof)) is not { } claim
            || ChannelNamed(packet.ChannelName) is not { } channel)
        {
            session.Send(result);
            session.IsDismissed = true;
            return;
        }

        var member = MemberOf(claim.PlayerId);
        // Must be set before UpdateInfo, which derives the moderator flag from it.
        member.ModeratorUntilTicks = claim.ModeratorUntilTicks;
        member.UpdateInfo(claimed, Date);
        // Counts from the end, because a dismissed session stays in the list until the next tick.
        // A fourth login finds three sessions and dismisses the first; a fifth before that tick
        // finds four, and [^3] is the second.
        if (member.Sessions.Count >= MaxSessionsPerPlayer)
            member.Sessions[^MaxSessionsPerPlayer].IsDismissed = true;
        member.Sessions.Add(session);
        session.Member = member;
        Enter(session, channel);

        result.Body = "true";
        result.ChannelName = channel.Name;
        result.ClientInfo = member.Info;
        session.Send(result);
        TellBan(member);
    }

    void Serve(ChatSession session, ChatMember member, ChatProtocol packet)
    {
        // Null if the session is not in the named channel. Requests that need a channel then match
        // no case and go unanswered.
        var joined = session.Channels.Find(channel => channel.Name == packet.ChannelName);
        switch (packet.CommandType)
        {
            case CommandType.Message:
                PassOn(packet, member, joined);
                break;
            case CommandType.JoinChannel:
                Join(session, joined, packet.ChannelName);
                break;
            case CommandType.LeaveChannel when joined is not null:
                Leave(session, joined);
                session.Send(PacketAbout(joined, CommandType.LeftChannel));
                break;
            case CommandType.SendHistory when joined is not null:
                var history = PacketAbout(joined, CommandType.SendHistory);
                // Filters when reading instead of deleting, so a ban also hides messages stored
                // before it, and they show again if it ends.
                history.MessageHistory = [.. joined.History.ToArray().Where(message => !IsFromBannedPlayer(message))];
                session.Send(history);
                break;
            case CommandType.SendClientList when joined is not null:
                var list = PacketAbout(joined, CommandType.SendClientList);
                // Without Distinct, a player with two sessions in the channel would be listed
                // twice. Member is not null here, because a session enters a channel only after it
                // has been set.
                var present = joined.Sessions.Select(each => each.Member!).Distinct();
                list.Clients = [.. present.OrderByDescending(member.Conversations.ContainsKey).Take(MaxListed).Select(each => each.Info)];
                session.Send(list);
                break;
            case CommandType.SendPrivateHistory:
                SendPrivateHistory(session, member);
                break;
            case CommandType.ListChannels:
                string names = JsonSerializer.Serialize(_Channels.Keys);
                session.Send(new ChatProtocol { CommandType = CommandType.ListChannels, Tag = packet.Tag, Body = names });
                break;
            case CommandType.ChangeClientData when packet.ClientInfo is not null:
                member.UpdateInfo(packet.ClientInfo, Date);
                session.Channels.ForEach(channel => channel.HasChanged = true);
                break;
            case CommandType.MessageFilterReport when packet.BanReason is BanReason.BadWord or BanReason.Links or BanReason.RichText:
                member.Conduct.CountFinding(packet.BanReason, Now);
                TellBan(member);
                break;
            case CommandType.BanUser when member.IsModerator(Date):
                Ban(packet);
                break;
        }
    }

    bool IsFromBannedPlayer(ChatProtocol message) =>
        Guid.TryParseExact(message.ClientInfo?.Token, "N", out var author) && tickets.IsBanned(author);

    void PassOn(ChatProtocol packet, ChatMember sender, ChatChannel? channel)
    {
        string text = ChatMember.Tidy(packet.Body, Consts.MaxMessageLength);
        if (text.Length == 0 || ChatMetadata.Read<ChatMessageMetadata>(packet.BodyMetadata) is not { } metadata)
            return;
        // Counts before the check for repetitions, so repeats use up the limit too. A message
        // stopped by a ban is not noted, so if it is sent again after the ban it still passes as
        // new.
        sender.Conduct.CountMessage(Encoding.UTF8.GetByteCount(text), Now);
        if (sender.Conduct.IsBanned(Now))
        {
            TellBan(sender);
            return;
        }

        if (!sender.NoteIfNew(packet.Time, text))
            return;

        // Clients identify messages by their time, so no two may have the same.
        _LastMessage = new DateTime(Math.Max(Date.Ticks, _LastMessage.Ticks + 1), DateTimeKind.Utc);
        // Time, sender and FromPlayerId are set here and replace whatever the packet claimed about
        // them.
        var message = new ChatProtocol
        {
            Time = _LastMessage,
            Body = text,
            ClientInfo = sender.Info,
            BodyMetadata = ChatMetadata.Write(metadata with { FromPlayerId = sender.PlayerId }),
        };
        // A message for a channel that the session has not joined also takes the second branch,
        // and is dropped there unless SendTo names another player.
        if (!packet.IsPrivate && channel is not null)
        {
            message.ChannelName = channel.Name;
            channel.History.Add(message);
            channel.Broadcast(message);
            if (channel.Name == ChannelNames.ReportChannel && metadata.ToPlayerId != Guid.Empty)
                LogReport(sender, metadata.ToPlayerId, text);
        }
        else if (RecipientOf(packet) is { } recipient && recipient != sender)
        {
            message.SendTo = recipient.Info.Token;
            // Both sides store the message in their own history, and the sender's sessions receive
            // it as well.
            sender.Deliver(message, recipient);
            recipient.Deliver(message, sender);
        }
    }

    /// <summary>Informs the operator of the server. The reported player's own game decides on a mute.</summary>
    /// <param name="report">Names the channel in which the player was seen; none for a private conversation.</param>
    void LogReport(ChatMember sender, Guid reported, string report)
    {
        // Tokens are written in this format by ChatMember, so they can be compared as strings.
        string token = reported.ToString("N");
        var channel = _Channels.Values.FirstOrDefault(each => report.Contains($"\"{each.Name}\"", StringComparison.Ordinal));
        // If there is no such conversation, FirstOrDefault gives an empty pair whose Value is
        // null, so history can be null below.
        var history = channel?.History ?? sender.Conversations.FirstOrDefault(each => each.Key.PlayerId == reported).Value;
        var last = history?.ToArray().LastOrDefault(message => message.ClientInfo?.Token == token);
        string name = _Members.GetValueOrDefault(reported)?.Info.Name ?? "";
        string words = last is null ? "who has written nothing of late" : $"who last wrote: {last.Body}";
        Log.Info($"{sender.Info.Name} ({sender.PlayerId}) reports {name} ({reported}), {words}");
    }

    void SendPrivateHistory(ChatSession session, ChatMember member)
    {
        // Each remaining partner gets a packet of their own, sent only to the session that asked.
        var partners = member.Conversations.Where(each => each.Key.IsKnown && !tickets.IsBanned(each.Key.PlayerId));
        foreach (var (partner, history) in partners)
        {
            session.Send(new ChatProtocol
            {
                CommandType = CommandType.SendPrivateHistory,
                ClientInfo = partner.Info,
                MessageHistory = history.ToArray(),
            });
        }
    }

    void Ban(ChatProtocol order)
    {
        // Accepts exactly one player, who must already be in memory, and whole seconds in Body:
        // "90" bans for 90 seconds from now. Anything else is ignored without an answer.
        if (order.Clients is not [{ } named] || Find(named.Token) is not { } target || !int.TryParse(order.Body, out int seconds))
            return;
        target.Conduct.Ban(BanReason.AdminBan, Now.AddSeconds(seconds));
        TellBan(target);
    }

    /// <summary>
    /// Does nothing without a running ban, so callers need not check first. It reports the ban in
    /// force, which can be a longer one than that just ordered.
    /// </summary>
    void TellBan(ChatMember member)
    {
        var conduct = member.Conduct;
        if (!conduct.IsBanned(Now))
            return;
        // The remaining seconds are rounded up, so a player with 0.3 seconds left reads 1 and not
        // 0.
        member.Send(new ChatProtocol
        {
            CommandType = conduct.Reason == BanReason.Flood ? CommandType.StopFlood : CommandType.BanGranted,
            ClientInfo = member.Info,
            BanReason = conduct.Reason,
            Body = Math.Ceiling((conduct.BannedUntil - Now).TotalSeconds).ToString(CultureInfo.InvariantCulture),
        });
    }

    void Join(ChatSession session, ChatChannel? joined, string? name)
    {
        if (joined is null)
        {
            // At the limit, as for an unknown name, the client gets no answer.
            if (session.Channels.Count >= MaxChannelsPerSession)
                return;
            joined = ChannelNamed(name);
            if (joined is null)
                return;
            Enter(session, joined);
        }

        session.Send(PacketAbout(joined, CommandType.JoinedChannel));
    }

    /// <summary>
    /// The session must not be in the channel yet: the lists accept duplicates, and one Leave
    /// removes only one entry.
    /// </summary>
    static void Enter(ChatSession session, ChatChannel channel)
    {
        session.Channels.Add(channel);
        channel.Sessions.Add(session);
        channel.HasChanged = true;
    }

    static void Leave(ChatSession session, ChatChannel channel)
    {
        session.Channels.Remove(channel);
        channel.Sessions.Remove(session);
        channel.HasChanged = true;
    }

    ChatChannel? ChannelNamed(string? name)
    {
        if (!ChannelNames.IsKnown(name))
            return null;
        if (_Channels.TryGetValue(name!, out var channel))
            return channel;
        if (_Channels.Count >= MaxChannels)
        {
            // Only a channel without sessions may go, so no session is left holding a removed one.
            // A channel without messages has the default Latest and goes first.
            var deserted = _Channels.Values.Where(each => each.Sessions.Count == 0).MinBy(each => each.History.Latest);
            if (deserted is null)
                return null;
            _Channels.Remove(deserted.Name);
        }
        return _Channels[name!] = new ChatChannel(name!);
    }

    ChatMember? Find(string? token) => Guid.TryParseExact(token, "N", out var id) ? _Members.GetValueOrDefault(id) : null;

    /// <summary>Players continue a conversation after this server has restarted, when the partner may not be back yet.</summary>
    ChatMember? RecipientOf(ChatProtocol message) => Guid.TryParseExact(message.SendTo, "N", out var id) ? MemberOf(id) : null;

    ChatMember MemberOf(Guid playerId)
    {
        if (_Members.TryGetValue(playerId, out var member))
            return member;
        // Members with a session are not dropped, so the table grows beyond MaxMembers while
        // everybody in it is connected. Somebody who has only been written to has the default
        // LastSeen and goes first.
        if (_Members.Count >= MaxMembers
            && _Members.Values.Where(each => each.Sessions.Count == 0).MinBy(each => each.LastSeen) is { } gone)
        {
            // Partners may still hold this member as a key of their own conversations. Clearing
            // cuts the references that lead on from it, so its histories can be freed.
            gone.Conversations.Clear();
            _Members.Remove(gone.PlayerId);
        }
        return _Members[playerId] = new ChatMember(playerId);
    }
}
