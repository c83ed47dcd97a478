namespace Zeph.Online.Chat;

/// <summary>Whether a line of the chat comes from a player or from the game itself.</summary>
public enum ChatMessageType { None, Message, Baned, Disconnect }

/// <summary>A decoded message of the chat.</summary>
public sealed class ChatMessageData
{
    public byte ProtocolVersion { get; init; }
    public Guid FromPlayerId { get; init; }
    public string FromPlayerNickname { get; init; } = "";
    public string? FromToken { get; init; }
    public DateTime UTC { get; init; }
    public string MessageText { get; init; } = "";
    public ChatMessageType Type { get; set; }

    /// <summary>The player who is answered or reported; empty for nobody.</summary>
    public Guid ToPlayerId { get; init; }

    /// <summary>Tells a message that arrives twice; 0 until it has been computed.</summary>
    public int MessageHash { get; set; }
}
