namespace Zeph.Core.Systems;

/// <summary>Folds the camera's three tags into one component for the views.</summary>
public sealed class UpdateCameraTargetDataSystem : EntitySystem
{
    protected override void OnUpdate()
    {
        foreach (var entity in World.Each<CameraTargetData>())
        {
            ref var data = ref World.Get<CameraTargetData>(entity);
            data.HasCameraTargetTag = World.Has<CameraTargetTag>(entity);
            data.HasDesiredCameraTargetTag = World.Has<DesiredCameraTargetTag>(entity);
            data.HasCameraTargetResetTag = World.Has<CameraTargetResetTag>(entity);
        }
    }
}
