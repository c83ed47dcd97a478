using Quill.Online.Rooms;
using Quill.Protocol;
using Quill.Protocol.Messages;
using Zeph.Stats;

namespace Zeph.Abilities.StatusEffects;

/// <summary>Takes a share of a unit's full health at each tick. Every client shows it; the one that caused the effect reports it.</summary>
public abstract class DamageOverTimeSystem : EntitySystem
{
    protected void Tick(Entity effect, ref float secondsToTick, float tickSeconds, float share)
    {
        if (secondsToTick > DeltaTime)
        {
            secondsToTick -= DeltaTime;
            return;
        }

        var unit = World.OwnerOf(effect);
        if (!World.TryGet(unit, out HealthData health) || health.HealthApproved <= 0)
            return;

        secondsToTick = tickSeconds;
        var ids = World.Get<BaseStatusEffectData>(effect);
        float damage = share * health.MaxHealth;
        int now = World.Singleton<ServerTime>().ServerTimestamp;
        World.Hurt(unit, ids.SourceGameId, damage, now, World.PlaceOfEffect(effect));
        if (World.Has<LocalTag>(effect))
            World.Create(new EffectDamageMessageData { VictimId = ids.TargetGameId, SourceId = ids.SourceGameId, DamageAmount = damage });
    }
}

/// <summary>Fire burns health, but not under water.</summary>
public sealed class FireStatusEffectSystem : DamageOverTimeSystem
{
    protected override void OnUpdate()
    {
        foreach (var effect in World.Each<FireStatusEffectData, BaseStatusEffectData, OwnerData>())
        {
            if (World.IsUnderWater(World.OwnerOf(effect)))
                continue;
            ref var fire = ref World.Get<FireStatusEffectData>(effect);
            Tick(effect, ref fire.CurrentTime, fire.TickSize, fire.DamagePerTick);
        }
    }
}

/// <summary>Flooding costs health as a fire does, and engine power for as long as it lasts.</summary>
public sealed class SinkStatusEffectSystem : DamageOverTimeSystem
{
    protected override void OnUpdate()
    {
        foreach (var effect in World.Each<SinkStatusEffectData, BaseStatusEffectData, OwnerData>())
        {
            ref var leak = ref World.Get<SinkStatusEffectData>(effect);
            Tick(effect, ref leak.CurrentTime, leak.TickSize, leak.DamagePerTick);
            SetEnginePower(World.OwnerOf(effect));
        }
    }

    /// <summary>Starts from the base each time and never undoes a factor, since buffs and dives can always rewrite the power.</summary>
    void SetEnginePower(Entity ship)
    {
        if (!World.TryGet(ship, out ShipControlsData controls))
            return;

        ref var engine = ref World.Get<Engine>(controls.Engine);
        var buffs = World.TryGetBuffer<StatModificationElement>(ship, out var modifications) ? modifications.Span : [];
        engine.CurrentEnginePower = UtilStatModificationExtension.ApplyBuffs(buffs, StatType.Speed, engine.MaxEnginePower);
        foreach (var effect in World.Buffer<ActiveStatusEffectData>(ship))
        {
            if (World.TryGet(effect.EffectEntity, out SinkStatusEffectData leak))
                engine.CurrentEnginePower *= leak.EnginePowerMult;
        }
    }
}

/// <summary>Reports the ticks of fires and leaks to the room.</summary>
public sealed class SendEffectDamageMessageSystem : EntitySystem
{
    [Dependency] readonly IMessageSender _MessageSender = null!;

    protected override void OnUpdate()
    {
        foreach (var record in World.Each<EffectDamageMessageData>())
        {
            var tick = World.Get<EffectDamageMessageData>(record);
            World.Destroy(record);
            var message = new DamageDataMessage
            {
                VictimId = tick.VictimId,
                SourceId = tick.SourceId,
                DamageAmount = tick.DamageAmount,
                DamageTimestamp = World.Singleton<ServerTime>().ServerTimestamp,
            };
            _MessageSender.SendMessage(message, reliable: true);
        }
    }
}
