/*
 * Reads each DeadCollisionEvent once, shortens the wreck's remaining life, stops its contacts from
 * counting and tells the views what it struck.
 */
using Quill.Signals;
using Zeph.Signals;

namespace Zeph.Lifecycle.Collisions;

/// <summary>A falling wreck that has struck something is gone a moment later.</summary>
public sealed class DeadCollisionSystem : EntitySystem
{
    const float SecondsLeft = 0.5f;

    [Dependency] readonly SignalBus _SignalBus = null!;

    protected override void OnUpdate()
    {
        foreach (var entity in World.Each<DeadCollisionEvent>())
        {
            // Marked before the check below, so that a skipped event is removed too.
            World.Add<RemoveTag>(entity);
            var collision = World.Get<DeadCollisionEvent>(entity);
            var wreck = collision.DeadEntity;
            if (!World.Has<DeadTag>(wreck))
                continue;

            Later.Disable<CollisionTag>(wreck);
            // If the delay stayed enabled, EnableCollisionSystem would switch the collisions on
            // again when it ran out.
            Later.Disable<CollisionEnableDelayData>(wreck);
            ref var life = ref World.Get<LifeTimeData>(wreck);
            // Only ever shortens: 7 seconds become 0.5, but 0.3 stay 0.3.
            life.LifeTime = MathF.Min(life.LifeTime, SecondsLeft);
            _SignalBus.FireSignal(new CollisionDeadPawnSignal(wreck, collision.CollisionPhysicsCategory));
        }
    }
}
