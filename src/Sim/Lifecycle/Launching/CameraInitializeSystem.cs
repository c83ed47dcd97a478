namespace Zeph.Lifecycle.Launching;

/// <summary>A new pawn looks where it is heading until a camera tells it otherwise.</summary>
public sealed class CameraInitializeSystem : EntitySystem
{
    protected override void OnUpdate()
    {
        foreach (var pawn in World.Each<TransformData, NeedInitialize, CameraDirection>())
        {
            var pose = World.Get<TransformData>(pawn);
            World.Get<CameraDirection>(pawn) = new() { CameraForward = pose.Forward, CameraRight = pose.Right };
        }
    }
}
