/*
 * Keeps at most one dust effect attached to the place: it starts when the entity's DustActiveTag
 * is enabled, and is released when the tag is disabled or the view is cleaned up.
 */
using Quill.Rendering.Effects;
using Zeph.Air;
using Zeph.Rendering.Effects;

namespace Zeph.Presentation.Aircraft;

/// <summary>Raises the dust of a place while a helicopter hovers over it.</summary>
public sealed class DustZoneView(string vfxName) : ViewPart
{
    [Dependency] readonly VisualEffectService _VisualEffectService = null!;

    AttachedParticleEffect? _DustEffect;

    public override void UpdateView(World world, Entity entity)
    {
        // The held effect also serves as the running flag, so later updates do not start a second
        // one.
        if (world.IsEnabled<DustActiveTag>(entity))
            _DustEffect ??= _VisualEffectService.PlayOn(vfxName, Transform);
        else
            StopDust();
    }

    public override void CleanUpView(World world, Entity entity)
    {
        StopDust();
        base.CleanUpView(world, entity);
    }

    void StopDust()
    {
        _DustEffect?.Release();
        _DustEffect = null;
    }
}
