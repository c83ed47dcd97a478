namespace Zeph.Hud;

/// <summary>Weapon buttons.</summary>
[NotBuilt]
public sealed class LocalWeaponUIService;
