namespace Zeph.Analytics;

/// <summary>Turns signals into events of the app analytics.</summary>
[NotBuilt]
public sealed class FirebaseIntegrationService;
