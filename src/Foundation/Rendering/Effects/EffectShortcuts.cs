using Quill.Rendering.Effects;

namespace Zeph.Rendering.Effects;

/// <summary>The two usual ways to start an effect.</summary>
public static class EffectShortcuts
{
    public static VisualEffect PlayAt(
        this VisualEffectService effects, string name, Vector3 position, Quaternion? rotation = null, float scale = 1) =>
        effects.GetEffect(name).PlayAt(position, scale, rotation);

    public static VisualEffect PlayAt(this VisualEffect effect, Vector3 position, float scale = 1, Quaternion? rotation = null)
    {
        effect.Transform.SetPose(position, rotation ?? Quaternion.Identity);
        effect.Transform.LocalScale = new Vector3(scale);
        effect.Play();
        return effect;
    }

    /// <summary>Plays an effect that follows a target, until it is stopped or the target is destroyed.</summary>
    public static AttachedParticleEffect PlayOn(this VisualEffectService effects, string name, Transform target, float scale = 1)
    {
        var effect = effects.GetEffect<AttachedParticleEffect>(name);
        effect.Transform.LocalScale = new Vector3(scale);
        effect.Controller.SetTarget(target, setParent: false, ignoreRotation: false);
        effect.Play();
        return effect;
    }

    /// <summary>From 0 to 1, as for smoke that follows the engine or spray that follows the speed.</summary>
    public static void SetStrength(this VisualEffect effect, float strength) => effect.Object.Require<EffectLayers>().Strength = strength;
}
