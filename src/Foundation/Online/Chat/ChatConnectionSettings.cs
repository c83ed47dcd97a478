using TamberLib.Remote.Chat;

namespace Zeph.Online.Chat;

/// <summary>Where the chat server is, if not with the other servers that the player has joined.</summary>
public sealed class ChatConnectionSettings
{
    public string ServerUrl { get; init; } = "";
    public int ServerPort { get; init; } = Consts.ChatPort;

    /// <summary>32 hexadecimal digits, for a server that encrypts its packets. Ours does not.</summary>
    public string CipherKey { get; init; } = "";
}
