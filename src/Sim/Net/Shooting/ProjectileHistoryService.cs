namespace Zeph.Net.Shooting;

/// <summary>Recently spawned projectiles.</summary>
[NotBuilt]
public sealed class ProjectileHistoryService;
