using Vantor.Entities;

namespace Zeph.Signals;

/// <summary>An aircraft has touched the sea or the ground, or a dead pawn has hit anything; carries the category that was hit.</summary>
public readonly record struct CollisionDeadPawnSignal(Entity Entity, uint PhysicsCategoryCollidesWith);

/// <summary>A vessel has run into the ground.</summary>
public readonly record struct CollisionShipRammingSignal(Entity Entity);
