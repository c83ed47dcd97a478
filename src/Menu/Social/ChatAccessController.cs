namespace Zeph.Social;

/// <summary>Chat unlock by account level.</summary>
[NotBuilt]
public sealed class ChatAccessController;
