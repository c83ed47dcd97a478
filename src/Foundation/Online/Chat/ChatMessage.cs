using TamberLib.Remote.Chat;

namespace TamberLib.Online.Chat;

/// <summary>A message as the server has delivered it.</summary>
public sealed record ChatMessage(
    DateTime Time, string? Channel, string? FromToken, string? FromName, string? ToToken, string? Message, byte[]? MessageMetadata)
{
    public ChatMessage(ChatProtocol packet) : this(
        packet.Time, packet.ChannelName, packet.ClientInfo?.Token, packet.ClientInfo?.Name, packet.SendTo, packet.Body, packet.BodyMetadata)
    {
    }

    public bool Private => ToToken is not null;
}
