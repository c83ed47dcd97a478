namespace Zeph.Detection;

/// <summary>Counts for each pawn of this client the enemy missiles that it knows to be flying at it and that can reach it.</summary>
public sealed class CheckProjectileDangerSystem : EntitySystem
{
    /// <summary>A boat that has dived this many metres is out of reach even in a trough: missiles burst on the water.</summary>
    const float SafeDepth = 2.5f;

    static readonly Query _Pawns = Query.All<TeamData, ResultVisibleTarget, ProjectileDangerAlertData>().Any<PawnTag, MainPawnTag>();

    protected override void OnUpdate()
    {
        // A pawn that has died or gone to another client must not keep its last count.
        foreach (var pawn in World.Each(_Pawns))
            World.Get<ProjectileDangerAlertData>(pawn).MissileDangers = 0;

        foreach (var missile in World.Each<RocketProjectileTag, ProjectileTrajectorySourceTargetData>())
        {
            var pawn = World.Get<ProjectileTrajectorySourceTargetData>(missile).Target;
            if (World.Matches(pawn, _Pawns) && IsWatching(pawn) && World.TeamOf(missile) != World.TeamOf(pawn) && KnowsOf(pawn, missile))
                World.Get<ProjectileDangerAlertData>(pawn).MissileDangers++;
        }
    }

    bool IsWatching(Entity pawn) => World.Has<LocalTag>(pawn) && !World.Has<DeadTag>(pawn) && World.PositionOf(pawn).Y > -SafeDepth;

    bool KnowsOf(Entity pawn, Entity missile)
    {
        foreach (ref var seen in World.Buffer<ResultVisibleTarget>(pawn).Span)
        {
            if (seen.Entity == missile)
                return true;
        }

        return false;
    }
}
