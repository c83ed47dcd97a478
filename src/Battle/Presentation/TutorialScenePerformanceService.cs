namespace Zeph.Presentation;

/// <summary>Measures the frame rate of the tutorial's battle.</summary>
[NotBuilt]
public sealed class TutorialScenePerformanceService;
