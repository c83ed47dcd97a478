namespace Zeph.Abilities.StatusEffects;

/// <summary>Removes the tags of an effect's start and end, each of which lasts for one frame.</summary>
public sealed class ClearStatusEffectStateSystem : EntitySystem
{
    protected override void OnUpdate()
    {
        foreach (var effect in World.Each<ActivateStatusEffectTag>())
            World.Remove<ActivateStatusEffectTag>(effect);
        foreach (var effect in World.Each<RemoveStatusEffectTag>())
            World.Remove<RemoveStatusEffectTag>(effect);
    }
}
