namespace Zeph.Contexts;

/// <summary>The camera's services, which every context loads once its scene is there.</summary>
public static class CameraTasks
{
    public static TaskQueue Tasks =>
    [
        Service<CameraArmUpdateService>(),
        Service<CameraInfoService>(),
        Service<CamrigEventsService>(),
        Service<ChangeCameraTargetService>(),
        Map<CameraSwitchService, IActiveCameraArm>(),
        Call<CameraSwitchService>(cameras => cameras.Initialize()),
    ];
}
