using Zeph.Rendering.Cameras;

namespace Zeph.CameraControl;

/// <summary>
/// Adjusts the values of the arm on its object. Each hook gets a value as the previous processors left it, and returns its own.
/// </summary>
public abstract class BaseArmProcessor : Component, IDisposable
{
    public CameraArm OwnerCameraArm { get; internal set; } = null!;

    protected ICameraTargetView Target => OwnerCameraArm.Target;
    protected World World => OwnerCameraArm.World;
    protected CameraConfig Config => OwnerCameraArm.Config;

    /// <summary>Called when the arm gets another target, or none.</summary>
    public virtual void Refresh() { }

    public virtual void BeforeArmUpdate() { }

    /// <summary>Called after each pass, to clear what may count only once a frame.</summary>
    public virtual void ResetFirstPassVariable() { }

    public virtual void AfterArmUpdate() { }

    public virtual void Dispose() { }

    public virtual Vector3 ProcessCameraForward(Vector3 forward, float inputDegrees) => forward;

    public virtual float ProcessCameraAngleY(float angle, float inputDegrees) => angle;

    public virtual Vector3 ProcessTargetPosition(Vector3 position) => position;

    public virtual float ProcessWorldUpShift(float shift) => shift;

    public virtual float ProcessCameraForwardShift(float shift) => shift;

    public virtual float ProcessTransformRightShift(float shift) => shift;

    public virtual float ProcessSensitivityMult(float factor) => factor;

    public virtual float ProcessFov(float fov) => fov;

    public virtual Vector3 ProcessLookPosition(Vector3 position) => position;
}
