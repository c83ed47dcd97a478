using Vantor.Drawing.Rigs;

namespace Zeph.Rendering.Cameras;

/// <summary>The far end of a scene's camera flights into and out of the matchmaking scene.</summary>
public sealed class MMTransferCamera : Component, ISceneSetting
{
    const int AboveAllArms = 99;

    /// <summary>Off except during a flight.</summary>
    public required RigCamera Camera { get; init; }

    /// <summary>What a flight looks at while no entity is the camera's target.</summary>
    public Transform? Subject { get; init; }

    /// <summary>Metres above the ship.</summary>
    public float TargetHeight { get; init; } = 600;
    public float TargetOffsetMultiplier { get; init; } = 0.05f;
    public float DelayToFadeStart { get; init; } = 0.35f;
    public float DelayToUnFadeStart { get; init; }

    /// <summary>Seconds of the flight down to the ship, when the white has cleared. The countdown is running by then.</summary>
    public float ArrivalSeconds { get; init; } = 1.6f;

    public float TargetOffset => TargetHeight * TargetOffsetMultiplier;

    /// <summary>Puts the camera at a position and makes the brain go to it.</summary>
    public void TakeOver(Vector3 position, Transform? lookAt)
    {
        Camera.Transform.Position = position;
        Camera.LookAt = lookAt;
        Camera.Priority = AboveAllArms;
        Camera.PriorityCounts = true;
        Camera.Enabled = true;
    }
}
