namespace Zeph.Analytics;

/// <summary>Knows whether this is the first session after installation.</summary>
[NotBuilt]
public sealed class AnalyticsFirstSessionService;
