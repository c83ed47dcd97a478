namespace Zeph.Net.Shooting;

/// <summary>Kamikaze drone launches.</summary>
[NotBuilt]
public sealed class KamikazeLaunchService;
