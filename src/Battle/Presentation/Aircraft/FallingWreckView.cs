/*
 * Picks one effect name per update, smoke, fire or none, and swaps the attached effect only when
 * that name changes. EffectOf decides from visibility, death, height above the sea and health, in
 * that order. Show holds the playing effect together with its name, and cleanup passes it null to
 * end both.
 */
using Quill.Rendering.Effects;
using Zeph.Air;
using Zeph.Core;
using Zeph.Lifecycle;
using Zeph.Physics;
using Zeph.Rendering.Effects;

namespace Zeph.Presentation.Aircraft;

/// <summary>An aircraft that is badly hurt trails smoke, and one that is shot down burns until it is in the sea.</summary>
public sealed class FallingWreckView(AircraftCues cues, float scale) : ViewPart
{
    /// <summary>The share of its health below which it smokes.</summary>
    const float SmokesBelow = 0.45f;

    [Dependency] readonly VisualEffectService _VisualEffectService = null!;
    [Dependency] readonly IVisionService _VisionService = null!;

    AttachedParticleEffect? _Effect;
    string? _EffectName;

    public override void UpdateView(World world, Entity entity) => Show(EffectOf(world, entity));

    public override void CleanUpView(World world, Entity entity)
    {
        Show(null);
        base.CleanUpView(world, entity);
    }

    string? EffectOf(World world, Entity aircraft)
    {
        if (!_VisionService.IsEntityVisible(aircraft))
            return null;
        if (world.Has<DeadTag>(aircraft))
        {
            // The sea is sampled below the wreck itself, so the fire ends at the local surface and
            // not at a fixed height.
            bool isAloft = Transform.Position.Y > OceanSampling.GetOceanSample(Transform.Position).Position.Y;
            return isAloft && VfxDeathView.WasKilled(world, aircraft) && !world.Has<KamikazeLocalHitTag>(aircraft) ? cues.Fire : null;
        }

        var health = world.Get<HealthData>(aircraft);
        // With a maximum of 1000, health of 449 smokes and 450 does not.
        return health.RawHealth < SmokesBelow * health.MaxHealth ? cues.Smoke : null;
    }

    void Show(string? name)
    {
        if (name == _EffectName)
            return;
        _Effect?.Release();
        _EffectName = name;
        _Effect = name is null ? null : _VisualEffectService.PlayOn(name, Transform, scale);
    }
}
