namespace Zeph.Physics.LocalInput;

/// <summary>Keeps the axes that pawns steer by: the camera's for the pawn that it follows, their own for other airplanes.</summary>
public sealed class PawnCameraDirectionSystem : EntitySystem
{
    static readonly Query _Followed = Query.All<CameraTargetTag, CameraDirection>().None<PrepareToLoseCameraTargetTag>();
    static readonly Query _OnAutopilot = Query.All<AirplaneTag, CameraDirection, TransformData>().None<CameraTargetTag>();

    protected override void OnUpdate()
    {
        var camera = World.Singleton<CameraInfo>();
        foreach (var pawn in World.Each(_Followed))
            World.Get<CameraDirection>(pawn) = new CameraDirection { CameraForward = camera.Forward, CameraRight = camera.Right };

        foreach (var airplane in World.Each(_OnAutopilot))
        {
            var pose = World.Get<TransformData>(airplane);
            ref var direction = ref World.Get<CameraDirection>(airplane);
            direction.CameraRight = pose.Right;

            // Flying straight up or down it has no heading, and keeps the last one.
            var heading = pose.Forward.WithY(0).Normalized();
            if (heading != Vector3.Zero)
                direction.CameraForward = heading;
        }
    }
}
