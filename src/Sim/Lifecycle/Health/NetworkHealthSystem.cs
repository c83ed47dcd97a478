using Zeph.Net.Pawns;

namespace Zeph.Lifecycle.Health;

/// <summary>Takes over the health that the room has approved, and adds this client's changes that the room has not counted yet.</summary>
public sealed class NetworkHealthSystem : EntitySystem
{
    /// <summary>A change that the room has not counted by then never will be, such as a hit that it has refused.</summary>
    const int MaxWaitMs = 3000;

    static readonly Query _Damageable = Query.All<GameEntityId, HealthData, HealthChanges, LastNetworkDamageTimestampData>();

    [Dependency] readonly HealthService _HealthService = null!;

    protected override void OnUpdate()
    {
        var reports = _HealthService.NetworkHealthChanges;
        if (reports.Count == 0)
            return;

        foreach (var entity in World.Each(_Damageable))
        {
            uint id = World.Get<GameEntityId>(entity).Id;
            if (!reports.TryGetValue(id, out var report))
                continue;

            var counted = new LastNetworkDamageTimestampData { LastDamageTimestamp = report.LastChangeTimestamp };
            World.Get<LastNetworkDamageTimestampData>(entity) = counted;
            float uncounted = DropCounted(World.Buffer<HealthChanges>(entity), counted, _HealthService.LastHandledSnapshotTimestamp);

            ref var health = ref World.Get<HealthData>(entity);
            health.HealthApproved = report.Health;
            health.MaxHealth = _HealthService.GetMaxHealth(id);
            health.RawHealth = report.Health > 0 ? Maths.Clamp(report.Health + uncounted, 0, health.MaxHealth) : 0;
        }
        reports.Clear();
    }

    /// <returns>The sum of the changes that remain.</returns>
    static float DropCounted(Buffer<HealthChanges> changes, LastNetworkDamageTimestampData counted, int now)
    {
        float sum = 0;
        for (int index = changes.Count - 1; index >= 0; index--)
        {
            int time = changes[index].ChangeTimestamp;
            if (counted.Covers(time) || Maths.TicksBetween(time, now) > MaxWaitMs)
                changes.RemoveAt(index);
            else
                sum += changes[index].ChangeDelta;
        }
        return sum;
    }
}
