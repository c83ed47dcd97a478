/*
 * Each pending InputDamage is applied unless the room's last report already covers its timestamp,
 * because NetworkHealthSystem has then taken that loss over with the approved health. The buffer
 * is only read here, so ClearInputDamageBufferSystem has to run afterwards, or the same hits would
 * count again in the next update.
 */
namespace Zeph.Lifecycle.Health;

/// <summary>Applies pending damage and healing to the health that is shown, and records what the room has yet to count.</summary>
public sealed class HandleInputDamageSystem : EntitySystem
{
    static readonly Query _Damageable =
        Query.All<HealthData, HealthChanges, TakenHealthChange, InputDamage, LastNetworkDamageTimestampData>();

    protected override void OnUpdate()
    {
        foreach (var entity in World.Each(_Damageable))
            foreach (var damage in World.Buffer<InputDamage>(entity))
                if (!World.Get<LastNetworkDamageTimestampData>(entity).Covers(damage.HitTimestamp))
                    Apply(entity, damage);
    }

    void Apply(Entity entity, in InputDamage damage)
    {
        ref var health = ref World.Get<HealthData>(entity);
        // Damage is cut to the health that is left, so 50 against 30 gives -30. A negative amount
        // heals: -20 gives +20.
        float before = health.RawHealth, change = -MathF.Min(damage.DamageAmount, before);
        health.RawHealth = Maths.Clamp(before + change, 0, health.MaxHealth);

        // NetworkHealthSystem adds these on top of the approved health until the room has counted
        // them.
        if (damage.IsLocal)
            World.Buffer<HealthChanges>(entity).Add(new HealthChanges { ChangeDelta = change, ChangeTimestamp = damage.HitTimestamp });
        World.Buffer<TakenHealthChange>(entity).Add(new TakenHealthChange { ChangeDelta = change, DamageSourceId = damage.DamageSourceId });

        // Only the blow that crosses zero is recorded as fatal, not later hits on the wreck.
        if (before > 0 && health.RawHealth <= 0 && !World.Has<FatalDamageData>(entity))
        {
            World.Add(entity, new FatalDamageData
            {
                DamageSourceId = damage.DamageSourceId,
                DamageAmount = damage.DamageAmount,
                HitPosition = damage.HitPosition,
            });
        }
    }
}
