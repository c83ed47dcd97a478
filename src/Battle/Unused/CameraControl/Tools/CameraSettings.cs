using Vantor.Drawing;

namespace Zeph.CameraControl.Tools;

/// <summary>Remembers the initial field of view and rotation of the camera on its object.</summary>
[UnusedByGame(Instead = "CameraConfig")]
public sealed class CameraSettings : Component
{
    float _Fov;
    Quaternion _Rotation;

    public bool IsStaticCamera { get; init; }

    Camera Camera => Object.Get<Camera>()!;

    public void RestoreSettings()
    {
        Camera.FieldOfView = _Fov;
        Transform.LocalRotation = _Rotation;
    }

    protected override void OnFirstFrame()
    {
        _Fov = Camera.FieldOfView;
        _Rotation = Transform.LocalRotation;
    }
}
