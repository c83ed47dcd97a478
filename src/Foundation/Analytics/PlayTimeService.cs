namespace Zeph.Analytics;

/// <summary>Counts the time played.</summary>
[NotBuilt]
public sealed class PlayTimeService;
