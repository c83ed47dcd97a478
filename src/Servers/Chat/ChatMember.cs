using TamberLib.Remote.Chat;
using TamberLib.Remote.ServerShared;

namespace Quill.Chat;

/// <summary>A player. The record outlasts their connections, so that reconnecting ends neither a ban nor a conversation.</summary>
sealed class ChatMember(Guid playerId)
{
    const int MaxNameLength = 32, MaxPrivateMessages = 400;

    /// <summary>By the time and the text that the player's game gave them. Nobody may send more in a minute.</summary>
    readonly LimitedQueue<(DateTime Time, string Text)> _LastMessages = new(Consts.FloodMessagesPerMinute);

    public Guid PlayerId => playerId;

    /// <summary>Stored messages refer to this object, so a history shows the current name.</summary>
    public ClientInfo Info { get; } = new() { Token = playerId.ToString("N") };

    /// <summary>False for somebody who has only been written to: this server does not know their name.</summary>
    public bool IsKnown => Info.ClientMeta is not null;
    public List<ChatSession> Sessions { get; } = [];
    public Dictionary<ChatMember, ChatHistory> Conversations { get; } = [];
    public ChatConduct Conduct { get; } = new();
    public long ModeratorUntilTicks { get; set; }
    public DateTime LastSeen { get; set; }

    /// <summary>Removes line breaks and other control characters, and shortens the text to the allowed length.</summary>
    public static string Tidy(string? text, int length) =>
        string.Concat(Consts.Cut(text ?? "", length).ReplaceLineEndings(" ").Where(letter => !char.IsControl(letter))).Trim();

    /// <summary>
    /// False for a repetition: if the connection is lost before it has confirmed a message, the player's game sends that again on the next.
    /// </summary>
    public bool NoteIfNew(DateTime time, string text)
    {
        if (_LastMessages.Contains((time, text)))
            return false;
        _LastMessages.Enqueue((time, text));
        return true;
    }

    public bool IsModerator(DateTime now) => now.Ticks < ModeratorUntilTicks;

    /// <summary>Takes name and level from the player; only the ticket says who is a moderator.</summary>
    public void UpdateInfo(ClientInfo claimed, DateTime now)
    {
        int level = ChatMetadata.Read<ChatPlayerMeta>(claimed.ClientMeta)?.Level ?? 0;
        Info.Name = Tidy(claimed.Name, MaxNameLength);
        Info.ClientMeta = ChatMetadata.Write(new ChatPlayerMeta { Level = level, Moderator = IsModerator(now) });
    }

    public void Send(ChatProtocol packet)
    {
        byte[] bytes = packet.Write();
        foreach (var session in Sessions)
            session.Send(bytes);
    }

    /// <summary>Stores a private message and passes it on. If necessary, the conversation that has been idle longest makes room.</summary>
    public void Deliver(ChatProtocol message, ChatMember partner)
    {
        if (!Conversations.TryGetValue(partner, out var history))
        {
            history = new ChatHistory();
            Conversations.Add(partner, history);
        }

        history.Add(message);
        if (Conversations.Values.Sum(each => each.Count) > MaxPrivateMessages)
            Conversations.Remove(Conversations.MinBy(each => each.Value.Latest).Key);
        Send(message);
    }
}
