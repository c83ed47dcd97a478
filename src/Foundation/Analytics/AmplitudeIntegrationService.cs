namespace Zeph.Analytics;

/// <summary>Turns signals into events of the product analytics.</summary>
[NotBuilt]
public sealed class AmplitudeIntegrationService;
