namespace Zeph.Profile.Challenges;

/// <summary>Reports challenges to the analytics.</summary>
[NotBuilt]
public sealed class AnalyticsQuestService;
