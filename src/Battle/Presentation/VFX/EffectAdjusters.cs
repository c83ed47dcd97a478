using Vantor.Drawing;
using Vantor.Drawing.Effects;
using Vantor.Drawing.Outdoors;

namespace Zeph.Presentation.VFX;

/// <summary>Emits more from an object that is scaled up, so that it stays as dense.</summary>
public sealed class ParticleSystemEmissionScale : Component
{
    public float BaseEmissionRate = 1;

    /// <summary>From 0 for no regard to the scale to 1 for a rate in step with the volume.</summary>
    public float Intensity = 1;

    protected override void OnEnabled()
    {
        var scale = Transform.LossyScale;
        Object.Require<ParticleSystem>().Rate = BaseEmissionRate * Maths.Lerp(1, scale.X * scale.Y * scale.Z, Intensity);
    }
}

/// <summary>Moves the weight of a post-processing volume along a curve, from the moment that it is enabled.</summary>
public sealed class VolumeDampingEffect : Component
{
    public required PostVolume _Volume;
    public required Curve _Remap;
    public float _DurationDamping = 5;

    float _CurrentTime;

    protected override void OnEnabled() => _CurrentTime = 0;

    protected override void OnFrame()
    {
        _Volume.Weight = _Remap.Evaluate(Maths.Clamp01(_CurrentTime / _DurationDamping));
        if (_CurrentTime < _DurationDamping)
            _CurrentTime += App.Clock.DeltaTime;
    }
}

/// <summary>Ends the particles of a system where they meet the sea, if there is one.</summary>
public sealed class AttachOceanTransform : Component
{
    public required ParticleSystem _ParticleSystem;

    bool _Init;

    public void Init()
    {
        if (!_Init && Sea.Current is not null)
            _ParticleSystem.CollisionPlane = new Plane(Vectors.Up, 0);
        _Init = true;
    }
}
