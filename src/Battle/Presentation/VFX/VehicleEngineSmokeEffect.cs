using Quill.Rendering.Effects;
using Vantor.Drawing.Effects;

namespace Zeph.Presentation.VFX;

/// <summary>Exhaust that grows with the speed of its vehicle, and turns black while the engine labours.</summary>
public sealed class VehicleEngineSmokeEffect : AttachedParticleEffect
{
    const float Noticeable = 0.05f;

    public Color MinStartColor = Color.White, MaxStartColor = Color.White;

    /// <summary>A factor on its colour while the engine labours hardest.</summary>
    public Color SootColor = Color.White;

    /// <summary>The speed, in metres a second, at which it is fullest.</summary>
    public float _MaxSpeed = 5;

    /// <summary>Factors at rest and at full speed.</summary>
    public Vector2 _LifeTimeMult = new(0, 5), _StartSpeedMult = new(0, 5), _StartSizeMult = new(1, 5);
    public bool _DisableOptimization;

    (FloatRange Lifetime, FloatRange Speed, FloatRange Size) _Base;
    float _Labour;

    public float Speed { get; private set; }
    public bool Optimization => !_DisableOptimization;

    float Share => Maths.Clamp01(Speed / _MaxSpeed);

    public void SetSpeed(float speed)
    {
        if (Optimization && MathF.Abs(Speed - MathF.Abs(speed)) < Noticeable)
            return;
        Speed = MathF.Abs(speed);
        Fit();
    }

    /// <summary>From 0 to 1: how far the throttle is ahead of the speed.</summary>
    public void SetLabour(float labour)
    {
        _Labour = labour;
        MainParticleSystem.Tint = Color.Lerp(MinStartColor, MaxStartColor, Share) * Color.Lerp(Color.White, SootColor, labour);
    }

    /// <summary>Stores the values that the speed scales, because the layers have just been fitted to this play's scale.</summary>
    protected override void BeforePlay()
    {
        _Base = (MainParticleSystem.Lifetime, MainParticleSystem.StartSpeed, MainParticleSystem.StartSize);
        Speed = _Labour = 0;
        Fit();
    }

    void Fit()
    {
        MainParticleSystem.Lifetime = _Base.Lifetime * float.Lerp(_LifeTimeMult.X, _LifeTimeMult.Y, Share);
        MainParticleSystem.StartSpeed = _Base.Speed * float.Lerp(_StartSpeedMult.X, _StartSpeedMult.Y, Share);
        MainParticleSystem.StartSize = _Base.Size * float.Lerp(_StartSizeMult.X, _StartSizeMult.Y, Share);
        SetLabour(_Labour);
    }
}
