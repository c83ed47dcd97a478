/*
 * Ends the pause that DetectCollisionSystem starts by disabling CollisionTag and enabling the
 * delay; a pawn with both disabled stays out of collisions.
 */
namespace Zeph.Lifecycle.Collisions;

/// <summary>Counts down the pause in which a pawn's contacts do not count.</summary>
public sealed class EnableCollisionSystem : EntitySystem
{
    static readonly Query _Cooling = Query.All<CollisionEnableDelayData>().None<CollisionTag>();

    protected override void OnUpdate()
    {
        foreach (var pawn in World.Each(_Cooling))
        {
            ref float secondsLeft = ref World.Get<CollisionEnableDelayData>(pawn).TimeToEnable;
            secondsLeft -= DeltaTime;
            // With a pause of 0.1 and steps of 0.04, 0.06 and 0.02 are left, and the third step
            // ends it.
            if (secondsLeft > 0)
                continue;

            Later.Disable<CollisionEnableDelayData>(pawn);
            Later.Enable<CollisionTag>(pawn);
        }
    }
}
