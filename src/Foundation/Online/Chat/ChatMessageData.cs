using System.Text.Json;

namespace Zeph.Online.Chat;

/// <summary>Whether a line of the chat comes from a player or from the game itself.</summary>
public enum ChatMessageType { None, Message, Baned, Disconnect }

/// <summary>A decoded chat message.</summary>
public sealed class ChatMessageData
{
    public byte ProtocolVersion { get; init; }
    public Guid FromPlayerId { get; init; }
    public string FromPlayerNickname { get; init; } = "";
    public string? FromToken { get; init; }
    public DateTime UTC { get; init; }
    public string MessageText { get; init; } = "";
    public ChatMessageType Type { get; set; }

    /// <summary>The player who is replied to or reported; empty for nobody.</summary>
    public Guid ToPlayerId { get; init; }

    /// <summary>Identifies a message that arrives twice. The value is valid only during this run.</summary>
    public int GetMessageHash() => HashCode.Combine(UTC, FromPlayerId, MessageText);

    /// <summary>For channels in which games talk to each other in JSON; null for any other text.</summary>
    public T? Parse<T>() where T : class
    {
        try
        {
            return JsonSerializer.Deserialize<T>(MessageText);
        }
        catch (JsonException)
        {
            return null;
        }
    }
}
