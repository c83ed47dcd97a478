namespace Zeph.Weapons;

/// <summary>A weapon that turns and fires shells: gun, machine gun, mortar or flamethrower.</summary>
public struct TurretTag : IComponent;

/// <summary>The weapon aims along a ballistic arc.</summary>
public struct BallisticTag : IComponent;

public struct MortarTag : IComponent;

public struct MachinegunTag : IComponent;

public struct FlamethrowerTag : IComponent;

public struct RocketLauncherTag : IComponent;

/// <summary>A launcher of guided torpedoes.</summary>
public struct TorpedoLauncherTag : IComponent;

/// <summary>A launcher of torpedo spreads.</summary>
public struct UnguidedTorpedoLauncherTag : IComponent;

/// <summary>A mine layer.</summary>
public struct NavalMineTag : IComponent;

/// <summary>A bomb bay.</summary>
public struct AirbombTag : IComponent;

/// <summary>The charge of a kamikaze drone.</summary>
public struct KamikazeLauncherTag : IComponent;

/// <summary>The weapon leads a moving target.</summary>
public struct PredictionShootTag : IComponent;

/// <summary>The weapon may fire while its pawn is dived.</summary>
public struct UnderwaterFireTag : IComponent;

/// <summary>The weapon's pawn can dive.</summary>
public struct PossibleUnderwaterTag : IComponent;

/// <summary>The weapon's own model is not shown.</summary>
public struct HideWeaponViewTag : IComponent;

public struct AutoFireWeaponTag : IComponent;

public struct AutoAimWeaponTag : IComponent;

/// <summary>Once triggered, the weapon fires until its magazine is empty.</summary>
public struct WeaponVolleyTag : IComponent;

/// <summary>Only an ability fires this weapon, so it has no button.</summary>
public struct HiddenWeaponTag : IComponent;
