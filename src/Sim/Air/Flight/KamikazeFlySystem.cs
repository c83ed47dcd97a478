namespace Zeph.Air.Flight;

/// <summary>Flies drones at their targets with full throttle, and on to its last place when the target has gone.</summary>
public sealed class KamikazeFlySystem : EntitySystem
{
    /// <summary>Within so many degrees of its aim a drone is also turned directly, by a share of the angle in each step.</summary>
    const float FineTurnAngle = 10, FineTurnShare = 0.05f;

    /// <summary>Metres before an aim point without a ship at which a drone goes down into the sea, so as not to hover there.</summary>
    const float PlungeDistance = 2;

    static readonly Query _Drones = Query.All<KamikazeTag, SquadronParticipantMoveTaskData, TargetData, MoveData, TransformData>()
        .None<DeadTag, KamikazeLocalHitTag>();

    protected override void OnUpdate()
    {
        foreach (var drone in World.Each(_Drones))
        {
            ref var target = ref World.Get<TargetData>(drone);
            ref var pose = ref World.Get<TransformData>(drone);
            if (World.TryGet(target.Target, out TransformData ship))
            {
                World.TryGet(target.Target, out AimRailData rail);
                target.TargetPosition = ship.Position + rail.LocalMidPoint;
            }
            else if (Vector3.Distance(pose.Position, target.TargetPosition) < PlungeDistance)
                target.TargetPosition += (pose.Forward - Vectors.Up) * PlungeDistance;

            var course = (target.TargetPosition - pose.Position).NormalizedOr(pose.Forward);
            if (Vectors.Angle(pose.Forward, course) < FineTurnAngle)
                pose.Rotation = Rotations.Slerp(pose.Rotation, Rotations.Look(course), FineTurnShare);

            ref var task = ref World.Get<SquadronParticipantMoveTaskData>(drone);
            task = task with { LookDirection = course, TargetPosition = target.TargetPosition, LeaderEntity = drone, Offset = default };
            World.Get<MoveData>(drone).Value = Vector2.UnitY;
        }
    }
}
