/*
 * Turns the effects that StatusEffectSystem has staged on a unit into entities and records each in
 * the unit's active list. The staged entries stay in their buffer, which StatusEffectSystem clears
 * at its next update. This system therefore has to run once after each of those updates, or the
 * same effect would be made twice.
 */
namespace Zeph.Abilities.StatusEffects;

/// <summary>Makes each new effect an entity under its unit. It is local if this client runs the player or bot that caused it.</summary>
public sealed class CreateStatusEffectSystem : EntitySystem
{
    protected override void OnUpdate()
    {
        foreach (var unit in World.Each<GameEntityId, TempActiveStatusEffectData, ActiveStatusEffectData>())
        {
            foreach (var staged in World.Buffer<TempActiveStatusEffectData>(unit))
            {
                // The entry keeps the new entity, through which StatusEffectSystem later prolongs
                // or ends the effect.
                World.Buffer<ActiveStatusEffectData>(unit).Add(new ActiveStatusEffectData
                {
                    EffectId = staged.EffectId,
                    StartTimestamp = staged.StartTimestamp,
                    EndTimestamp = staged.EndTimestamp,
                    SourceId = staged.SourceId,
                    StatusEffectType = staged.StatusEffectType,
                    EffectEntity = Create(unit, staged),
                });
            }
        }
    }

    Entity Create(Entity unit, in TempActiveStatusEffectData staged)
    {
        var effect = World.Instantiate(staged.Prefab);
        World.Attach(effect, unit, TransformData.Identity);
        // StatusEffectSystem takes this link out again when the effect ends.
        World.Buffer<LinkedElement>(unit).Add(new LinkedElement(effect));
        World.Get<OwnerData>(effect).Entity = unit;
        World.Get<StartStatusEffectTimestampData>(effect).Value = staged.StartTimestamp;
        World.Get<EndStatusEffectTimestampData>(effect).Value = staged.EndTimestamp;
        World.Get<BaseStatusEffectData>(effect) = new()
        {
            SourceGameId = staged.SourceId,
            TargetGameId = World.Get<GameEntityId>(unit).Id,
            EffectId = staged.EffectId,
            StatusEffectType = staged.StatusEffectType,
        };
        World.Add<ActivateStatusEffectTag>(effect);
        // Sectors count from 1. Without this component PlaceOfEffect returns null.
        if (staged.EffectSector >= 1)
            World.Add(effect, new StatusEffectSectorData { SectorIndex = staged.EffectSector });
        // Only an effect with LocalTag has its damage ticks reported to the room.
        if (staged.IsLocal || staged.IsControlledByPlayer)
            World.Add<LocalTag>(effect);
        else
            World.Add<RemoteTag>(effect);
        return effect;
    }
}
