namespace Zeph.Analytics;

/// <summary>Turns signals into events of the advertising analytics.</summary>
[NotBuilt]
public sealed class FacebookService;
