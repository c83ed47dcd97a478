namespace Zeph.Net.Pawns;

/// <summary>Landing points.</summary>
[NotBuilt]
public sealed class LandingZoneService;
