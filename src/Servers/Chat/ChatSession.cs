using TamberLib.Remote.Chat;
using TamberLib.Remote.ServerShared;

namespace Quill.Chat;

/// <summary>Sends packets to one client.</summary>
public interface IChatLine
{
    bool IsJammed { get; }

    void Send(byte[] packet);

    void HangUp();
}

/// <summary>One connection. Until its login it belongs to nobody and receives nothing.</summary>
public sealed class ChatSession(IChatLine line, DateTime opened)
{
    internal IChatLine Line => line;
    internal DateTime Opened => opened;
    internal ChatMember? Member { get; set; }
    internal List<ChatChannel> Channels { get; } = [];

    /// <summary>The connection is closed at the next tick, when no loop is running over the lists that contain it.</summary>
    internal bool IsDismissed { get; set; }

    internal void Send(ChatProtocol packet) => Send(packet.Write());

    internal void Send(byte[] packet)
    {
        IsDismissed |= line.IsJammed;
        if (!IsDismissed)
            line.Send(packet);
    }
}

/// <summary>The last messages of a channel or of a conversation.</summary>
sealed class ChatHistory
{
    readonly LimitedQueue<ChatProtocol> _Messages = new(Consts.ChatChannelHistorySize);

    public DateTime Latest { get; private set; }

    public int Count => _Messages.Count;

    public ChatProtocol[] ToArray() => [.. _Messages];

    public void Add(ChatProtocol message)
    {
        Latest = message.Time;
        _Messages.Enqueue(message);
    }
}

sealed class ChatChannel(string name)
{
    public string Name => name;
    public List<ChatSession> Sessions { get; } = [];
    public ChatHistory History { get; } = new();

    /// <summary>Somebody joined, left or changed, and the participants have not been told yet.</summary>
    public bool HasChanged { get; set; }

    public void Broadcast(ChatProtocol packet)
    {
        byte[] bytes = packet.Write();
        foreach (var session in Sessions)
            session.Send(bytes);
    }
}
