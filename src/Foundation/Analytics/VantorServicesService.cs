namespace Zeph.Analytics;

/// <summary>Starts the platform's online services.</summary>
[NotBuilt]
public sealed class VantorServicesService;
