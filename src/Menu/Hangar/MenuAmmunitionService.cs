using Zeph.Weapons;

namespace Zeph.Hangar;

/// <summary>Menu ammunition updates.</summary>
[NotBuilt]
public sealed class MenuAmmunitionService : IAmmunitionService;
