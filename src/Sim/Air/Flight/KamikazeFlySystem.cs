using Vantor.Bodies;

namespace Zeph.Air.Flight;

/// <summary>
/// Flies drones at their targets with full throttle, over any land that lies between, and on to its last place when the target has gone.
/// </summary>
public sealed class KamikazeFlySystem : EntitySystem
{
    /// <summary>Degrees from its aim within which a drone is also turned directly, by this share of the angle in each step.</summary>
    const float FineTurnAngle = 10, FineTurnShare = 0.05f;

    /// <summary>Metres before an aim point without a ship at which a drone dives into the sea, so that it does not hover there.</summary>
    const float PlungeDistance = 2;

    /// <summary>Metres ahead within which land makes a drone climb.</summary>
    const float LandForesight = 45;

    /// <summary>Metres that it keeps above land on its way.</summary>
    const float Clearance = 4;

    static readonly CollisionFilter _Ground = CollisionFilter.Against(PhysicsCategoryConfig.Ground);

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

            var course = CourseTo(target.TargetPosition, pose);
            if (Vectors.Angle(pose.Forward, course) < FineTurnAngle)
                pose.Rotation = Rotations.Slerp(pose.Rotation, Rotations.Look(course), FineTurnShare);

            ref var task = ref World.Get<SquadronParticipantMoveTaskData>(drone);
            task = task with { LookDirection = course, TargetPosition = target.TargetPosition, LeaderEntity = drone, Offset = default };
            World.Get<MoveData>(drone).Value = Vector2.UnitY;
        }
    }

    /// <summary>Straight there, or steeply up while land is in the way or close below it.</summary>
    Vector3 CourseTo(Vector3 target, in TransformData pose)
    {
        var way = target - pose.Position;
        var course = way.NormalizedOr(pose.Forward);
        bool isNear = way.Length() < LandForesight;
        var ahead = isNear ? target : pose.Position + course * LandForesight;
        var below = Vectors.Up * Clearance;
        bool meetsLand = World.Bodies.CastRay(pose.Position, ahead, _Ground, out _)
            || World.Bodies.CastRay(pose.Position - below, isNear ? target : ahead - below, _Ground, out _);
        return meetsLand ? (course.WithY(0).Normalized() + Vectors.Up).Normalized() : course;
    }
}
