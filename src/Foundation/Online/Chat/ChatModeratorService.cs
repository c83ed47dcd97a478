namespace Zeph.Online.Chat;

/// <summary>Knows whether the player is a moderator.</summary>
[NotBuilt]
public sealed class ChatModeratorService;
