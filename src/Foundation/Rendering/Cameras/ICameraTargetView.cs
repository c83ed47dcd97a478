using Vantor.Entities;

namespace Zeph.Rendering.Cameras;

/// <summary>The view of an entity that the camera can follow: where it is, and how the camera should frame it.</summary>
public interface ICameraTargetView
{
    Entity Entity { get; }
    uint GameId { get; }
    bool FirstTeam { get; }
    Vector3 Position { get; }
    Vector3 Forward { get; }
    Vector3 MainCameraOffset { get; }
    float Height { get; }
    float Distance { get; }
    float HorizontalShift { get; }
    float MaxElevationAngle { get; }
    float MinElevationAngle { get; }
    float FOV { get; }
    float FovMult { get; }
    float HeavyRocketMaxRange { get; }
    float HeavyRocketMinRange { get; }

    /// <summary>The player's zoom, as a multiple of the usual distance.</summary>
    float DistanceZoom { get; set; }

    /// <summary>The point that the arm orbits when the camera looks this way.</summary>
    Vector3 GetTargetPosition(Vector3 cameraForward);

    /// <summary>Remembers the camera's heading and elevation for the next arm that follows this target.</summary>
    void SetCameraData(Vector3 cameraForward, float cameraElevation);

    (Vector3 Forward, float Elevation) GetCameraData();

    void SetCurrentCameraMode(CameraMode mode);
}
