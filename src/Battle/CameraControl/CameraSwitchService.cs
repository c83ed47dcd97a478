namespace Zeph.CameraControl;

/// <summary>Chooses the camera arm for a mode and a target.</summary>
[NotBuilt]
public sealed class CameraSwitchService
{
    public void Initialize() { }
}
