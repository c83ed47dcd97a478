namespace Zeph.Projectiles;

public struct ProjectileTag : IComponent;

/// <summary>A gun's shell or a flamethrower's jet.</summary>
public struct CannonProjectileTag : IComponent;

public struct MortarProjectileTag : IComponent;

public struct RocketProjectileTag : IComponent;

/// <summary>A guided torpedo.</summary>
public struct TorpedoProjectileTag : IComponent;

/// <summary>A torpedo of a spread.</summary>
public struct UnguidedTorpedoProjectileTag : IComponent;

public struct NavalMineProjectileTag : IComponent;

public struct AirbombProjectileTag : IComponent;

/// <summary>Marks a rocket for its view.</summary>
public struct ProjectileViewData : IComponent;

/// <summary>The copy of a projectile that exists on every client.</summary>
public struct RealTag : IComponent;

/// <summary>The shooter's own copy, which flies ahead of the real one.</summary>
public struct VirtualTag : IComponent;

/// <summary>The projectile or hit of a fake shot: it does no damage and is not reported.</summary>
public struct FakeTag : IComponent;

/// <summary>A projectile that exists only to show a hit which the room reported.</summary>
public struct OnlyViewTag : IComponent;

/// <summary>A projectile that has glanced off something.</summary>
public struct RicochetTag : IComponent;

/// <summary>The projectile ends at the water's surface.</summary>
public struct ProjectileWaterCollisionTag : IComponent;

/// <summary>The projectiles of this shot intention are yet to be made.</summary>
public struct SpawnProjectileTag : IComponent;

/// <summary>The projectile moved in this frame; only then can it be seen.</summary>
public struct ProjectileLaunchedTag : IComponent, IEnableable;
