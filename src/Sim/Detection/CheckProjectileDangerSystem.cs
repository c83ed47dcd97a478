namespace Zeph.Detection;

/// <summary>Counts for each pawn of this client the enemy missiles that it knows to be flying at it.</summary>
public sealed class CheckProjectileDangerSystem : EntitySystem
{
    static readonly Query _Pawns = Query.All<TeamData, ResultVisibleTarget, ProjectileDangerAlertData>().Any<PawnTag, MainPawnTag>();

    protected override void OnUpdate()
    {
        bool anyMissile = World.Any<RocketProjectileTag>();
        foreach (var pawn in World.Each(_Pawns))
        {
            // A pawn that has died or gone to another client must not keep its last count.
            bool isWatching = World.Has<LocalTag>(pawn) && !World.Has<DeadTag>(pawn);
            World.Get<ProjectileDangerAlertData>(pawn).MissileDangers = isWatching && anyMissile ? MissilesAt(pawn) : 0;
        }
    }

    int MissilesAt(Entity pawn)
    {
        int count = 0;
        foreach (var seen in World.Buffer<ResultVisibleTarget>(pawn))
        {
            bool isAimedAtPawn = World.TryGet(seen.Entity, out ProjectileTrajectorySourceTargetData guidance) && guidance.Target == pawn;
            if (isAimedAtPawn && World.Has<RocketProjectileTag>(seen.Entity) && World.TeamOf(seen.Entity) != World.TeamOf(pawn))
                count++;
        }
        return count;
    }
}
