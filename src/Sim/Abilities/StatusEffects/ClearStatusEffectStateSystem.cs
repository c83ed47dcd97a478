namespace Zeph.Abilities.StatusEffects;

/// <summary>An effect's beginning and its end are news for one frame.</summary>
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
