/*
 * Handles each teleport request by tagging its entity with RemoveTag, then moving the target by
 * kind. A ship moves alone, while a helicopter leads through its owner to the squadron, whose
 * members all move. Both paths end in Move, and the camera is turned last; a target of neither
 * kind stays put, but the camera may still turn.
 */
using Vantor.Bodies;
using Zeph.Rendering.Cameras;

namespace Zeph.Physics.Driving;

/// <summary>Puts a ship, or a helicopter with its squadron, at rest in another place, and turns the camera with it.</summary>
public sealed class TeleportationSystem : EntitySystem
{
    [Dependency] readonly IActiveCameraArm? _CameraSwitchService;

    protected override void OnUpdate()
    {
        foreach (var entity in World.Each<TeleportationData>())
        {
            World.Add<RemoveTag>(entity);
            var request = World.Get<TeleportationData>(entity);
            if (World.Has<ShipTag>(request.TargetEntity))
                Move(request.TargetEntity, request.TargetPosition, request.TargetRotation);
            else if (World.Has<HelicopterTag>(request.TargetEntity))
                MoveSquadron(request);

            // A zero CameraForward leaves the camera as it is; otherwise the arm keeps its own
            // AngleY.
            if (request.CameraForward != Vector3.Zero && _CameraSwitchService?.ActiveCameraArm is { } arm)
                arm.ApplyCameraData(request.CameraForward, arm.GetCameraData().AngleY);
        }
    }

    void MoveSquadron(in TeleportationData request)
    {
        var squadron = World.Get<OwnerData>(request.TargetEntity).Entity;
        float altitude = World.Get<HelicopterAltitudeData>(request.TargetEntity).DefaultFlyAltitude;
        var members = World.Buffer<SquadronParticipantElement>(squadron);
        var slots = World.Buffer<SquadronFormationElement>(squadron);
        // Member i takes slot i, so there must be at least as many slots as members.
        for (int i = 0; i < members.Count; i++)
        {
            // The slot's own height is replaced: altitude 50 and a target height of 10 put the
            // member at 60.
            var offset = World.Get<TransformData>(slots[i].Entity).Position.WithY(altitude);
            Move(members[i].Entity, request.TargetPosition + offset, request.TargetRotation);
        }
    }

    void Move(Entity pawn, Vector3 position, Quaternion rotation)
    {
        if (!World.Has<TransformData>(pawn))
            return;

        World.Place(pawn, new TransformData(position, rotation));
        // Without this the pawn would carry its old speed and spin to the new place.
        if (World.Has<BodyVelocity>(pawn))
            World.Get<BodyVelocity>(pawn) = default;
    }
}
