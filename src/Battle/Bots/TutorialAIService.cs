namespace Zeph.Bots;

/// <summary>The bots of the tutorial.</summary>
[NotBuilt]
public sealed class TutorialAIService : AIService;
