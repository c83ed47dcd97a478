namespace Zeph.Chat;

/// <summary>The channels and their messages.</summary>
[NotBuilt]
public sealed class ChatService;
