namespace Zeph.Core;

/// <summary>The pose that the entity's view shows, copied from the world transform each frame.</summary>
public struct TransformViewData(in WorldMatrix matrix) : IComponent
{
    public Vector3 Position = matrix.Position;
    public Quaternion Rotation = matrix.Rotation;
}

/// <summary>Velocity in metres a second.</summary>
public struct VelocityData : IComponent
{
    public Vector3 Velocity;
}

/// <summary>Speed of a projectile, or launch speed of a weapon's projectiles.</summary>
public struct SpeedData : IComponent
{
    public float Speed;
}

/// <summary>The collision filter of a projectile's hit casts; see <see cref="PhysicsCategoryConfig"/>.</summary>
public struct PhysicsCollisionData : IComponent
{
    public uint BelongsTo;
    public uint CollidesWith;
}
