namespace Zeph.Contexts;

/// <summary>The camera's services, which every context loads after its scene.</summary>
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
