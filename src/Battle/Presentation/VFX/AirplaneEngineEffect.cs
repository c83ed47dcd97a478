using Vantor.Drawing;
using Vantor.Drawing.Effects;

namespace Zeph.Presentation.VFX;

/// <summary>The flame of a jet engine.</summary>
public sealed class AirplaneEngineEffect : Component
{
    static readonly ShaderId _Engine = "_Engine";

    public required ParticleSystem _Particle;

    /// <summary>The core of the flame, where a model has a mesh for it.</summary>
    public Renderer? _Flame;

    /// <summary>Its scale along each axis when idle and at full thrust.</summary>
    public Vector2 _XSize = Vector2.One, _YSize = Vector2.One, _ZSize = Vector2.One;

    /// <summary>From 0 for idle to 1.</summary>
    public void SetValue(float value)
    {
        _Flame?.Values.Set(_Engine, value);
        _Particle.Transform.LocalScale = Vector3.Lerp(new(_XSize.X, _YSize.X, _ZSize.X), new(_XSize.Y, _YSize.Y, _ZSize.Y), value);
    }
}
