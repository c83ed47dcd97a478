using Vantor.Entities;
using Zeph.Items;

namespace Zeph.Signals;

/// <summary>The selected weapon group of a pawn has changed from ready to active.</summary>
public readonly record struct LaunchWeaponSignal(Entity Entity, Entity Owner);

/// <summary>A weapon group has been selected on a pawn.</summary>
public readonly record struct SelectSocketGroupSignal(uint PawnGameId, int SocketGroupId, Entity SocketGroupEntity);

/// <summary>A pawn's selected weapon group has changed, so its camera may have to change too.</summary>
public readonly record struct ChangeWeaponSocketSignal(uint PawnId);

/// <summary>A weapon plays a shot, local or remote, from the muzzle with this pose and index.</summary>
public readonly record struct ShootSignal(
    Entity Entity, Vector3 PositionShoot, Quaternion RotationShoot, int PivotIndex, uint ProjectileId);

/// <summary>A rocket has been prepared and leaves its tube in <c>Delay</c> seconds.</summary>
public readonly record struct SpawnRocketProjectileSignal(uint ProjectileId, RocketLaunchType LaunchType, float Delay);

/// <summary>The local player has fired a heavy rocket.</summary>
public readonly record struct LocalPlayerRocketLaunchSignal;
