using Vantor.Drawing.Effects;

namespace Zeph.Presentation.VFX;

/// <summary>The flame of a jet engine.</summary>
public sealed class AirplaneEngineEffect : Component
{
    /// <summary>The share of its full glow that an idle engine has.</summary>
    const float IdleGlow = 0.3f;

    public required ParticleSystem _Particle;

    /// <summary>The flame's scale along each axis when idle and at full thrust.</summary>
    public Vector2 _XSize = Vector2.One, _YSize = Vector2.One, _ZSize = Vector2.One;

    /// <summary>From 0 (idle) to 1.</summary>
    public void SetValue(float value)
    {
        _Particle.Tint = Color.White.WithAlpha(Maths.Lerp(IdleGlow, 1, value));
        _Particle.Transform.LocalScale = Vector3.Lerp(new(_XSize.X, _YSize.X, _ZSize.X), new(_XSize.Y, _YSize.Y, _ZSize.Y), value);
    }
}
