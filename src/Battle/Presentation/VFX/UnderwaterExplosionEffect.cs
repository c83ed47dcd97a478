using System.Collections;
using Quill.Rendering.Effects;
using Vantor.Drawing.Effects;

namespace Zeph.Presentation.VFX;

/// <summary>How the water rises above a blast at a depth in metres: how large, and after how many seconds.</summary>
public readonly record struct ScaleUnderwaterExplosionConfig(Vector3 Scale, float StartDelay, float Depth);

/// <summary>A blast under water: the deeper it is, the later and lower the sea heaves above it.</summary>
public sealed class UnderwaterExplosionEffect : AttachedParticleEffect
{
    public required Transform _ExplosionEffectRoot;

    /// <summary>The systems that play at the surface.</summary>
    public required IReadOnlyList<ParticleSystem> ControlParticles;
    public required ScaleUnderwaterExplosionConfig _MinDepthScale, _MaxDepthScale;

    protected override IEnumerator PlayFiber()
    {
        var blast = _ExplosionEffectRoot.Position;
        float deep = Maths.InverseLerp(_MinDepthScale.Depth, _MaxDepthScale.Depth, -blast.Y);
        var scale = Vector3.Lerp(_MinDepthScale.Scale, _MaxDepthScale.Scale, deep);
        _ExplosionEffectRoot.Rotation = Quaternion.Identity;
        foreach (var system in ControlParticles)
        {
            system.Transform.Position = blast.WithY(0);
            system.Transform.LocalScale = scale;
            system.StartSpeed *= scale.Y;
            system.StartDelay = float.Lerp(_MinDepthScale.StartDelay, _MaxDepthScale.StartDelay, deep);
        }

        return base.PlayFiber();
    }
}
