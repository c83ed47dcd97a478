using Zeph.Air;
using Zeph.CameraControl;
using Zeph.Core;
using Zeph.Lifecycle;
using Zeph.Physics;
using Zeph.Weapons;

namespace Zeph.Tutorials;

/// <summary>How the steps of a lesson check what the player has done, and how they stop the ship and turn the camera.</summary>
public static class TutorialTools
{
    const float FullAhead = 2;

    /// <summary>Metres above a ship's middle at which the camera is aimed.</summary>
    const float AimHeight = 0.5f;

    public static void StopShip(World world, Entity engineEntity)
    {
        if (!world.Has<Engine>(engineEntity))
            return;
        ref var engine = ref world.Get<Engine>(engineEntity);
        engine.SelectedGear = engine.MoveThrottle = engine.TurnThrottle = 0;
    }

    public static bool CheckMaxGear(World world, Entity engineEntity) => world.Get<Engine>(engineEntity).SelectedGear >= FullAhead;

    /// <param name="prediction">Seconds by which the entity's position is predicted from its speed.</param>
    public static bool CheckReachedTarget(World world, Entity entity, Vector3 target, float distance, float prediction = 0)
    {
        var way = prediction > 0 ? world.Get<VelocityData>(entity).Velocity * prediction : Vector3.Zero;
        return Vector3.Distance(world.Get<TransformData>(entity).Position + way, target) <= distance;
    }

    /// <summary>Whether the entity's bow points at the target. Pitching in the swell does not count.</summary>
    public static bool CheckLookAtTarget(World world, Entity entity, Vector3 target, float maxAngle)
    {
        var pose = world.Get<TransformData>(entity);
        return Vectors.Angle(pose.Rotation.Forward().WithY(0), (target - pose.Position).WithY(0)) < maxAngle;
    }

    /// <param name="projected">Compares the headings alone.</param>
    public static bool CheckCameraLookAtTarget(CameraInfoService camera, Vector3 target, float maxAngle, bool projected = false)
    {
        var direction = target - camera.Position;
        return CheckCameraLookAtTargetDirection(camera, projected ? direction.WithY(0) : direction, maxAngle, projected);
    }

    public static bool CheckCameraLookAtTargetDirection(CameraInfoService camera, Vector3 direction, float maxAngle, bool projected) =>
        Vectors.Angle(direction, projected ? camera.Forward.WithY(0) : camera.Forward) < maxAngle;

    /// <summary>Whether the camera's line of sight passes the target within the given metres, at the target's range.</summary>
    public static bool CheckShipAimFactor(Vector3 cameraPosition, Vector3 cameraForward, Vector3 target, float maxDistance) =>
        Vector3.Distance(cameraPosition + cameraForward * Vector3.Distance(cameraPosition, target), target) < maxDistance;

    public static bool CheckAimAtLandingPoint(World world, Entity helicopter) =>
        world.TryGetBuffer<SocketGroupElementData>(helicopter, out var groups) && !groups.IsEmpty
        && world.TryGet(groups[0].Entity, out TargetData aim) && world.Has<LandingPointData>(aim.Target);

    public static Vector3 GetAutoAimPosition(Vector3 target) => target + Vectors.Up * AimHeight;

    /// <summary>The camera always looks downwards, by the angle between the direction and the horizontal.</summary>
    public static void LookAtDirection(CameraSwitchService cameras, Vector3 direction)
    {
        if (cameras.CurrentActiveArm is not CameraArm arm)
            return;

        // Below its elevation an arm has a fixed tilt, which must not be added on top.
        float tilt = Vectors.Angle(arm.Parts.ElevationArm.Forward, arm.Parts.AngledOffsetArm.Forward);
        var heading = direction.WithY(0).Normalized();
        arm.ApplyCameraData(heading, tilt - Vectors.Angle(heading, direction));
    }

    public static float ShipNormalizedHealth(World world, Entity ship)
    {
        var health = world.Get<HealthData>(ship);
        return health.HealthApproved / health.MaxHealth;
    }
}
