namespace Zeph.Core.Systems;

/// <summary>Keeps the camera target of the first-ship scene at its offset from the ship that is shown.</summary>
public sealed class StartShipCameraTargetMoveSystem : EntitySystem
{
    protected override void OnUpdate()
    {
        foreach (var entity in World.Each<StartShipCameraTargetData, TransformData, TransformViewData>())
        {
            var follow = World.Get<StartShipCameraTargetData>(entity);
            if (!World.TryGet(follow.Target, out WorldMatrix ship))
                continue;

            var pose = ship.Pose;
            ref var transform = ref World.Get<TransformData>(entity);
            transform.Position = pose.TransformPoint(follow.Offset);
            transform.Rotation = pose.Rotation;

            ref var shown = ref World.Get<TransformViewData>(entity);
            shown.Position = transform.Position;
            shown.Rotation = transform.Rotation;
        }
    }
}
