namespace Zeph.Presentation;

/// <summary>Scene performance sampling.</summary>
[NotBuilt]
public sealed class BattleScenePerformanceService;
