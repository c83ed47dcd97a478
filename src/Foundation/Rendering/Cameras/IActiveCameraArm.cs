namespace Zeph.Rendering.Cameras;

/// <summary>Tells the simulation, which knows no camera service, which arm carries the camera now.</summary>
public interface IActiveCameraArm
{
    ICameraArm? ActiveCameraArm { get; }
}
