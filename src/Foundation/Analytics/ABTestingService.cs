namespace Quill.Analytics;

/// <summary>Knows the player's A/B groups.</summary>
[NotBuilt]
public sealed class ABTestingService;
