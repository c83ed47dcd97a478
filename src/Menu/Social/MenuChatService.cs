namespace Zeph.Social;

/// <summary>Chat panel.</summary>
[NotBuilt]
public sealed class MenuChatService;
