namespace Zeph.Net.Shooting;

/// <summary>Projectile synchronisation.</summary>
[NotBuilt]
public sealed class ProjectileSyncService;
