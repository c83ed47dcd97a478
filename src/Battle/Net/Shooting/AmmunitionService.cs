using Zeph.Weapons;

namespace Zeph.Net.Shooting;

/// <summary>Ammunition counts from snapshots.</summary>
[NotBuilt]
public sealed class AmmunitionService : IAmmunitionService;
