using Vantor.Entities;
using Zeph.Rendering.Cameras;

namespace Zeph.Signals;

/// <summary>
/// Asks the camera to follow another entity after <c>Delay</c> seconds; the request remains valid for another <c>MaxLifetime</c> seconds.
/// </summary>
public readonly record struct ChangeCameraTargetIntentionSignal(uint GameIdToCameraTarget, float Delay, float MaxLifetime);

/// <summary>The camera's target tag has moved to its new entity.</summary>
public readonly record struct ChangeCameraTargetFinishSignal(uint GameIdToControl, Entity Target);

/// <summary>A target's view requests to be followed in this mode.</summary>
public readonly record struct SetCameraTargetSignal(ICameraTargetView Target, CameraMode Mode);

/// <summary>A target's view is removed with its entity, so the arms that follow it must release it.</summary>
public readonly record struct CameraTargetCleanSignal(ICameraTargetView Target);

/// <summary>An arm must be moved every frame from now on.</summary>
public readonly record struct AddArmToUpdateSignal(CameraArmKey Key, ICameraArm Arm);

/// <summary>The previous arm has handed over and no longer needs to be moved.</summary>
public readonly record struct RemoveArmFromUpdateSignal(CameraArmKey Key, ICameraArm Arm);

/// <summary>The next change of camera is to be a cut.</summary>
public readonly record struct NextBlendForceCutSignal;

/// <summary>A change of camera begins that is too far to fly, so the picture must be covered.</summary>
public readonly record struct CameraCutStartSignal;

/// <summary>The change of camera that began as a cut has ended.</summary>
public readonly record struct CameraCutFinishSignal;

/// <summary>A camera that lost its target has drifted to rest.</summary>
public readonly record struct InertiaFinishSignal(bool IsLocalPlayer);

/// <summary>The transition into the battle is over and the opening sweep of the camera may begin.</summary>
public sealed record StartRotateCameraSignal;

/// <summary>The opening sweep of the camera has reached its end.</summary>
public sealed record FinishRotateCameraSignal;

/// <summary>The camera should shake: 0.25 for a heavy rocket's launch, up to 0.5 for a hit on the player's pawn.</summary>
public readonly record struct ImpactFeedbackSignal(float Intencity);
