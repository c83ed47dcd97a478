using Vantor.Entities;

namespace Vantor.Bodies;

/// <summary>The components of one rigid body together. Impulses change its velocity at once, at any time of the frame.</summary>
public readonly ref struct Body(World world, Entity entity)
{
    readonly ref BodyData _Data = ref world.Get<BodyData>(entity);
    readonly ref BodyVelocity _Velocity = ref world.Get<BodyVelocity>(entity);
    readonly ref TransformData _Transform = ref world.Get<TransformData>(entity);

    public ref BodyData Data => ref _Data;
    public ref BodyVelocity Velocity => ref _Velocity;
    public ref TransformData Transform => ref _Transform;

    public Vector3 WorldCenterOfMass => _Transform.TransformPoint(_Data.CenterOfMass);

    /// <summary>Radians a second about the world's axes.</summary>
    public Vector3 WorldAngularVelocity
    {
        get => _Transform.TransformDirection(_Velocity.Angular);
        set => _Velocity.Angular = _Transform.InverseTransformDirection(value);
    }

    public Vector3 VelocityAt(Vector3 worldPoint) => _Velocity.Linear + Vector3.Cross(WorldAngularVelocity, worldPoint - WorldCenterOfMass);

    /// <summary>An impulse through the centre of mass.</summary>
    public void ApplyImpulse(Vector3 impulse) => _Velocity.Linear += impulse * _Data.InverseMass;

    public void ApplyImpulse(Vector3 impulse, Vector3 worldPoint)
    {
        ApplyImpulse(impulse);
        ApplyAngularImpulse(Vector3.Cross(worldPoint - WorldCenterOfMass, impulse));
    }

    /// <summary>An angular impulse about the world's axes.</summary>
    public void ApplyAngularImpulse(Vector3 impulse) => ApplyLocalAngularImpulse(_Transform.InverseTransformDirection(impulse));

    /// <summary>An angular impulse about the body's own axes.</summary>
    public void ApplyLocalAngularImpulse(Vector3 impulse) => _Velocity.Angular += impulse * _Data.InverseInertia;
}
