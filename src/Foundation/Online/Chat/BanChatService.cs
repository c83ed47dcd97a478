namespace Zeph.Online.Chat;

/// <summary>Knows whether the player is banned.</summary>
[NotBuilt]
public sealed class BanChatService;
