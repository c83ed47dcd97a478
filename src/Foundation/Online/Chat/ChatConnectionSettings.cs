namespace Zeph.Online.Chat;

/// <summary>Where the chat server is.</summary>
[NotBuilt]
public sealed class ChatConnectionSettings;
