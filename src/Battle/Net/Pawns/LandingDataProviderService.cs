namespace Zeph.Net.Pawns;

/// <summary>Whether the controlled unit can land and where.</summary>
[NotBuilt]
public sealed class LandingDataProviderService;
