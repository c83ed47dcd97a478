using Quill.EcsView;
using Quill.Rendering.Effects;

namespace Zeph.Abilities.Use;

/// <summary>Base of the systems that show the start of an ability to everybody.</summary>
public abstract class AbilityEffectSystem : EntitySystem
{
    [Dependency] readonly VisualEffectService _VisualEffectService = null!;
    [Dependency] readonly ECSViewService? _ECSViewService;

    /// <summary>Plays an effect that stays with the ability's pawn and faces the way the pawn looks.</summary>
    protected void ShowOnOwner(Entity ability, string effectName)
    {
        if (effectName.Length == 0)
            return;

        var owner = World.OwnerOf(ability);
        World.TryGet(owner, out SightData sight);
        var effect = _VisualEffectService.GetEffect(effectName);
        effect.Transform.SetPose(World.PositionOf(ability), Rotations.Look(sight.Forward.WithY(0)));

        // The effect follows the view instead of being its child: a destroyed view would take the pooled effect with it.
        if (effect is AttachedParticleEffect attached && _ECSViewService?.GetEntityView(owner) is { } view)
            attached.Controller.SetTarget(view.Transform, setParent: false, ignoreRotation: true);
        effect.Play();
    }
}
