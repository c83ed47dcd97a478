using System.Diagnostics.CodeAnalysis;
using Quill.Formatting;
using TamberLib.Online.Chat;
using TamberLib.Remote.Chat;

namespace Zeph.Online.Chat;

/// <summary>Converts between the game's messages and the protocol's.</summary>
public static class ChatMessageHelper
{
    public const byte ChatProtocolVersion = 1;

    /// <summary>The metadata of a message; its text is sent unchanged.</summary>
    public static byte[] EncodeMessage(Guid from, Guid to) =>
        ChatMetadata.Write(new ChatMessageMetadata { ProtocolVersion = ChatProtocolVersion, FromPlayerId = from, ToPlayerId = to });

    /// <summary>False for a message that is empty, malformed or of another version.</summary>
    public static bool TryDecodeMessage(ChatMessage message, [NotNullWhen(true)] out ChatMessageData? data)
    {
        data = null;
        var metadata = ChatMetadata.Read<ChatMessageMetadata>(message.MessageMetadata);
        if (metadata?.ProtocolVersion != ChatProtocolVersion || string.IsNullOrEmpty(message.Message))
            return false;
        data = new ChatMessageData
        {
            ProtocolVersion = metadata.ProtocolVersion,
            FromPlayerId = metadata.FromPlayerId,
            ToPlayerId = metadata.ToPlayerId,
            FromPlayerNickname = message.FromName.RemoveSurrogates() ?? "",
            FromToken = message.FromToken,
            MessageText = message.Message,
            UTC = message.Time,
        };
        return true;
    }
}
