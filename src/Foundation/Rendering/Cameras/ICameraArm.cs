using System.Diagnostics.CodeAnalysis;

namespace Zeph.Rendering.Cameras;

/// <summary>The key of an arm. Arms serve every target of their mode, so the target stays empty.</summary>
public readonly record struct CameraArmKey(CameraMode Mode, object? Target = null);

/// <summary>Makes one virtual camera follow a target, in one mode.</summary>
public interface ICameraArm
{
    ICameraTargetView? ArmTarget { get; }

    CameraArmKey ExtractKey();

    void SetActive(bool active);

    void SetPriority(int priority);

    /// <summary>Moves the camera for this frame.</summary>
    void UpdateArm();

    void SetTarget(ICameraTargetView? target);

    bool IsTarget(ICameraTargetView? target);

    /// <summary>Makes the arm look where the previous one did: in this direction, at an elevation in degrees.</summary>
    void ApplyCameraData(Vector3 forward, float angleY);

    (Vector3 Forward, float AngleY) GetCameraData();

    bool TryGetProcessor<T>([NotNullWhen(true)] out T? processor) where T : class;
}
