namespace Zeph.Bots;

/// <summary>Takeover of disconnected players.</summary>
[NotBuilt]
public sealed class DisconnectedPlayerAIService;
