namespace Zeph.Bots;

/// <summary>Decides which bots this client controls.</summary>
[NotBuilt]
public class AIControlService;
