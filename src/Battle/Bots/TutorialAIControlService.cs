namespace Zeph.Bots;

/// <summary>Controls the bots of the tutorial.</summary>
[NotBuilt]
public sealed class TutorialAIControlService : AIControlService;
