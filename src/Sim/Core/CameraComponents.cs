namespace Zeph.Core;

/// <summary>Singleton: pose and field of view of the battle camera. While that blends, the pose is the one to which the blend leads.</summary>
public struct CameraInfo : IComponent
{
    /// <summary>Metres from which the telescope narrows the view no further.</summary>
    const float MaxZoomDistance = 200;

    public Vector3 Position;
    public Vector3 Forward;
    public Vector3 Right;
    public Vector3 Up;
    public float FOV;
    public bool Zoom;
    public Vector2 ZoomFOVRange;

    /// <summary>The telescope's field of view for something at a distance. The range is given from near to far.</summary>
    public static float ZoomedFov(Vector2 range, float distance) => Maths.Lerp(range.X, range.Y, distance / MaxZoomDistance);
}

/// <summary>The entity that the camera follows.</summary>
public struct CameraTargetTag : IComponent;

/// <summary>The entity that the camera is to follow next.</summary>
public struct DesiredCameraTargetTag : IComponent;

/// <summary>The camera is to be reset onto this target.</summary>
public struct CameraTargetResetTag : IComponent;

/// <summary>The camera is about to leave this target.</summary>
public struct PrepareToLoseCameraTargetTag : IComponent;

/// <summary>Which camera tags the entity carries, copied each frame for its view.</summary>
public struct CameraTargetData : IComponent
{
    public bool HasCameraTargetTag;
    public bool HasDesiredCameraTargetTag;
    public bool HasCameraTargetResetTag;
}

/// <summary>The camera directions that a controlled pawn steers by.</summary>
public struct CameraDirection : IComponent
{
    public Vector3 CameraForward;
    public Vector3 CameraRight;
}

/// <summary>Keeps the camera target of the first-ship scene at an offset in its ship's frame.</summary>
public struct StartShipCameraTargetData : IComponent
{
    public Entity Target;
    public Vector3 Offset;
}
