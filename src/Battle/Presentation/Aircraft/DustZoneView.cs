using Quill.Rendering.Effects;
using Vantor.Entities;
using Zeph.Air;

namespace Zeph.Presentation.Aircraft;

/// <summary>Raises the dust of a place while a helicopter hovers over it.</summary>
public sealed class DustZoneView : ViewPart
{
    public required ParticleEffect _DustEffect;

    public override void InitializeView(World world, Entity entity)
    {
        base.InitializeView(world, entity);
        _DustEffect.Object.Active = false;
    }

    public override void UpdateView(World world, Entity entity)
    {
        bool isStirred = world.IsEnabled<DustActiveTag>(entity);
        if (isStirred && !_DustEffect.Playing)
            _DustEffect.Play();
        else if (!isStirred && _DustEffect.Playing)
            _DustEffect.Stop();
    }
}
