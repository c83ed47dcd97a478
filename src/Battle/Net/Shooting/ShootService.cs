namespace Zeph.Net.Shooting;

/// <summary>Turns shot records into shot intentions.</summary>
[NotBuilt]
public sealed class ShootService;
