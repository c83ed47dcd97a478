/*
 * Drains the TakenHealthChange buffers that HandleInputDamageSystem fills, so that each change is
 * reported once. A projectile's buffer is emptied without a report.
 */
namespace Zeph.Lifecycle.Health;

/// <summary>Tells the statistics and the damage alert what pawns have taken in this frame.</summary>
public sealed class TransferTakenHealthChangesSystem : EntitySystem
{
    [Dependency] readonly IDamageStatistics? _Statistics;

    protected override void OnUpdate()
    {
        foreach (var entity in World.Each<TakenHealthChange>())
        {
            var changes = World.Buffer<TakenHealthChange>(entity);
            if (!World.Has<ProjectileTag>(entity))
                foreach (var change in changes)
                    Report(entity, change);
            changes.Clear();
        }
    }

    void Report(Entity pawn, TakenHealthChange change)
    {
        if (World.TryGet(pawn, out GameEntityId id))
            _Statistics?.AddDamage(id.Id, change.DamageSourceId, change.ChangeDelta);
        // Losses are negative, so neither healing nor a change of zero, as from a hit on a wreck,
        // raises an alert.
        if (change.ChangeDelta < 0)
            World.Alert(pawn);
    }
}
