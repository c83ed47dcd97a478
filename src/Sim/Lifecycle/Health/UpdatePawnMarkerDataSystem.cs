/*
 * Copies health, death and squadron leader from the pawn's own components into PawnMarkerViewData
 * at each update, so the marker is as fresh as the last run of this system.
 */
namespace Zeph.Lifecycle.Health;

/// <summary>Gathers what a pawn's marker shows into one component.</summary>
public sealed class UpdatePawnMarkerDataSystem : EntitySystem
{
    protected override void OnUpdate()
    {
        foreach (var pawn in World.Each<PawnTypeData, HealthData, PawnMarkerViewData>())
        {
            var health = World.Get<HealthData>(pawn);
            ref var marker = ref World.Get<PawnMarkerViewData>(pawn);
            marker.IsDead = World.Has<DeadTag>(pawn);
            marker.RawHealth = health.RawHealth;
            marker.HealthApproved = health.HealthApproved;
            marker.MaxHealth = health.MaxHealth;
            // Without a move task the leader is left as it stands.
            if (World.TryGet(pawn, out SquadronParticipantMoveTaskData task))
                marker.LeaderEntity = task.LeaderEntity;
        }
    }
}
