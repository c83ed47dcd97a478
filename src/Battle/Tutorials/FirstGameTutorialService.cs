namespace Zeph.Tutorials;

/// <summary>Completes the tutorial FirstBattleTutorial.</summary>
[NotBuilt]
public sealed class FirstGameTutorialService;
