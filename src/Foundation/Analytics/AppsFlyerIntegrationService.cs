namespace Zeph.Analytics;

/// <summary>Sends the events that tell where players come from.</summary>
[NotBuilt]
public sealed class AppsFlyerIntegrationService : Component;
