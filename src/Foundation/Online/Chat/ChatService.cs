namespace Zeph.Online.Chat;

/// <summary>The channels and their messages.</summary>
[NotBuilt]
public sealed class ChatService;
