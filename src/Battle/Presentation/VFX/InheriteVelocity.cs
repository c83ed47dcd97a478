using Quill.Rendering.Effects;

namespace Zeph.Presentation.VFX;

/// <summary>Carries an effect on with most of the speed of its source, slowing to a stop.</summary>
public sealed class InheriteVelocity : Component
{
    public float _InheriteVelocityCof = 0.9f;

    /// <summary>Seconds until it stops.</summary>
    public float SlowTime = 4;

    Vector3 _StartPosition;
    float _Timer;

    public Vector3 StartVelocity { get; set; }
    public Vector3 Velocity { get; private set; }

    /// <summary>Sets the start velocity of all such components in an effect, before it plays.</summary>
    public static void SetStartVelocity(VisualEffect effect, Vector3 velocity)
    {
        foreach (var part in effect.Object.FindAll<InheriteVelocity>(Scope.Descendants, inactiveToo: true))
            part.StartVelocity = velocity;
    }

    protected override void OnCreated() => _StartPosition = Transform.LocalPosition;

    protected override void OnFrame()
    {
        _Timer += App.Clock.DeltaTime;
        Velocity = StartVelocity * _InheriteVelocityCof * (1 - Maths.Clamp01(_Timer / SlowTime));
        Transform.Position += Velocity * App.Clock.DeltaTime;
    }

    protected override void OnDisabled()
    {
        _Timer = 0;
        StartVelocity = Vector3.Zero;
        Transform.LocalPosition = _StartPosition;
    }
}
