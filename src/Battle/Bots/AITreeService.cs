namespace Zeph.Bots;

/// <summary>Keeps the behaviour trees of the bots.</summary>
[NotBuilt]
public sealed class AITreeService;
