using Quill.Online.Rooms;
using Quill.Protocol;
using Quill.Protocol.Messages;
using Quill.Signals;
using Zeph.Signals;
using Zeph.Weapons.Firing;

namespace Zeph.Lifecycle.Hits;

/// <summary>Rolls whether a hit sets each enemy that it hurts on fire or floods it, and asks the room for what succeeds.</summary>
public sealed class AddStatusEffectSystem : EntitySystem
{
    /// <summary>The roll is the shooter's: other clients learn of it from the room.</summary>
    static readonly Query _Hits = ReadyHits.OfProjectiles.And<StatusEffectSourceData, HitDamageData>().None<RemoteTag>();

    [Dependency] readonly SignalBus _SignalBus = null!;
    [Dependency] readonly IMessageSender _MessageSender = null!;
    [Dependency] readonly IDamageStatistics? _Statistics;

    protected override void OnUpdate()
    {
        foreach (var entity in World.Each(_Hits))
        {
            var damages = World.Buffer<HitDamageData>(entity);
            for (int index = 0; index < damages.Count; index++)
            {
                var victim = damages[index].Target;
                if (damages[index].DamageAmount > 0 && !World.Has<DeadTag>(victim))
                    Roll(entity, victim, die: (uint)index);
            }
        }
    }

    /// <summary>One roll serves all effects on one victim.</summary>
    void Roll(Entity entity, Entity victim, uint die)
    {
        if (!CanAffect(entity, victim))
            return;

        uint projectileId = World.Get<HitGameIdsData>(entity).ProjectileId;
        float roll = ShotRoll.Of(World.Singleton<ServerTime>(), projectileId + die);
        foreach (var source in World.Buffer<StatusEffectSourceData>(entity))
        {
            if (source.StatusEffectType is StatusEffectType.Fire && World.IsUnderWater(victim))
                continue;
            float chance = (1 - Resistance(victim, source.StatusEffectType)) * source.SuccessChance;
            if (chance > 0 && roll <= chance)
                Apply(victim, World.Get<HitData>(entity).HitPosition, projectileId, source);
        }
    }

    /// <summary>Compares the target with the hit, which has its team from the projectile, because the shooter may be gone.</summary>
    bool CanAffect(Entity hit, Entity target) =>
        World.Has<ActiveStatusEffectData>(target) && World.Has<GameEntityId>(target) && World.AreEnemies(hit, target);

    float Resistance(Entity target, StatusEffectType type)
    {
        if (World.TryGetBuffer<StatusEffectResistanceData>(target, out var resistances))
            foreach (var resistance in resistances)
                if (resistance.StatusEffectType == type)
                    return resistance.BuffedResistanceChance;
        return 0;
    }

    void Apply(Entity victim, Vector3 place, uint projectileId, StatusEffectSourceData source)
    {
        int now = World.Singleton<ServerTime>().ServerTimestamp;
        var effect = new ApplyStatusEffectData
        {
            SourceGameId = projectileId.GetWeaponId(),
            TargetGameId = World.Get<GameEntityId>(victim).Id,
            EffectId = $"{source.StatusEffectType}_{World.GetAffectedSector(victim, place)}",
            StartTimestamp = now,
            EndTimestamp = unchecked(now + source.Duration.SecondsToTicks()),
        };
        _MessageSender.SendMessage(new ApplyStatusEffectMessage { Data = effect }, reliable: true);

        // A fire that only burns on for longer is no new one.
        if (World.HasEffect(victim, effect.EffectId))
            return;
        _Statistics?.AddStatusEffect(source.StatusEffectType, projectileId.GetShortPlayerId());
        _SignalBus.FireSignal(new AddStatusEffectSignal(source.StatusEffectType, effect.SourceGameId, effect.TargetGameId));
    }
}
