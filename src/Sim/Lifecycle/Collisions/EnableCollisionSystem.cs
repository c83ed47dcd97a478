namespace Zeph.Lifecycle.Collisions;

/// <summary>Counts down the pause in which a pawn's contacts do not count.</summary>
public sealed class EnableCollisionSystem : EntitySystem
{
    static readonly Query _Cooling = Query.All<CollisionEnableDelayData>().None<CollisionTag>();

    protected override void OnUpdate()
    {
        foreach (var pawn in World.Each(_Cooling))
        {
            if ((World.Get<CollisionEnableDelayData>(pawn).TimeToEnable -= DeltaTime) > 0)
                continue;

            Later.Disable<CollisionEnableDelayData>(pawn);
            Later.Enable<CollisionTag>(pawn);
        }
    }
}
