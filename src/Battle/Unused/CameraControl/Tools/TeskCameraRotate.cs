/*
 * Drives a camera through three states, chosen afresh in OnFrame. While floating is off,
 * ShowDetail eases towards the focus and remembers where the camera left. Once floating is on
 * again, MoveToPosRot brings it back to that pose, and only then does Circle take over; photo mode
 * skips the way back. The field of view eases towards _FovDestination in all three states.
 */
using Vantor.Controls;
using Vantor.Drawing;

namespace Zeph.CameraControl.Tools;

/// <summary>A showroom's camera: it circles an exhibit, follows a drag, and can fly to a detail and back.</summary>
[UnusedByGame(Instead = "MenuCameraService")]
public sealed class TeskCameraRotate : Component
{
    const float EaseRate = 2, ArrivalMetres = 0.01f;

    float _OriginalFov, _FovDestination;
    /// <summary>
    /// The sign of the last sideways drag, so that floating goes on in the direction in which the
    /// user pushed.
    /// </summary>
    float _MoveDirection = 1;
    bool _IsFloatingAround = true, _IsPhotoMode;
    Transform? _Focus;

    /// <summary>The pose in which the camera left its circle for a detail.</summary>
    (Vector3 Position, Quaternion Rotation)? _LastPose;

    public enum FOV_MODE { DECAL, VISUAL_PART }

    public required Transform Exhibit { get; init; }

    /// <summary>The lowest and the highest position to which a drag can move the camera.</summary>
    public required Vector2 Heights { get; init; }

    /// <summary>Degrees a second, while nobody drags.</summary>
    public float FloatingSpeed { get; init; } = 1;
    public Vector2 MouseSensitivity { get; init; } = new(15);
    public float DecalFov { get; init; } = 40;
    public float VisualPartFov { get; init; } = 40;
    public Light? CameraLight { get; init; }

    Camera Camera => Object.Get<Camera>()!;
    /// <summary>
    /// At 0.02 seconds a frame this is 0.04 of the remaining way. The clamp stops a frame longer
    /// than half a second from overshooting.
    /// </summary>
    float EaseShare => Maths.Clamp01(EaseRate * App.Clock.DeltaTime);

    /// <summary>
    /// Leaves the zoom alone; SetFOVMode or SetFovDestination sets it separately.
    /// </summary>
    public void SetFocus(Transform detail)
    {
        _Focus = detail;
        _IsFloatingAround = false;
    }

    /// <summary>In photo mode the camera stands still unless it is dragged.</summary>
    public void SetPhotoMode(bool on)
    {
        _IsPhotoMode = on;
        if (!on)
            SetFloat(true);
    }

    public void SetFloat(bool on)
    {
        _IsFloatingAround = on;
        if (on)
            _FovDestination = _OriginalFov;
    }

    public void SetFovDestination(float degrees) => _FovDestination = degrees;

    public void SetFOVMode(FOV_MODE mode) => _FovDestination = mode is FOV_MODE.DECAL ? DecalFov : VisualPartFov;

    public void ToggleLight(bool on) => CameraLight?.Enabled = on;

    protected override void OnFirstFrame()
    {
        // Overwrites any field of view requested before the first frame.
        _OriginalFov = _FovDestination = Camera.FieldOfView;
        Transform.LookAt(Exhibit.Position);
    }

    protected override void OnFrame()
    {
        if (!_IsFloatingAround)
            ShowDetail();
        else if (_LastPose is { } pose && !_IsPhotoMode)
            _LastPose = MoveToPosRot(pose.Position, pose.Rotation) ? null : pose;
        else
            Circle();
        Camera.FieldOfView = Maths.Lerp(Camera.FieldOfView, _FovDestination, EaseShare);
    }

    void ShowDetail()
    {
        // The press takes effect in the next frame; this one still eases towards the detail.
        if (App.Input[MouseButton.Left].WasPressed)
            SetFloat(true);
        // Stored only when empty, so changing details, or choosing one on the way back, keeps the
        // pose on the circle.
        _LastPose ??= (Transform.Position, Transform.Rotation);
        if (_Focus is not null)
            MoveToPosRot(_Focus.Position, _Focus.Rotation);
    }

    void Circle()
    {
        float seconds = App.Clock.DeltaTime;
        float degrees = _IsPhotoMode ? 0 : FloatingSpeed * _MoveDirection * seconds;
        var position = Transform.Position;
        if (App.Input[MouseButton.Left].IsDown)
        {
            var drag = App.Input.MouseDelta;
            if (drag.X != 0)
                _MoveDirection = MathF.Sign(drag.X);
            // Replaces the floating speed, so holding the button without moving stops the camera.
            // A drag of 10 in 0.02 seconds turns it 10 * 15 * 0.02 = 3 degrees.
            degrees = drag.X * MouseSensitivity.X * seconds;
            float height = Maths.Clamp(position.Y - drag.Y, Heights.X, Heights.Y);
            position.Y = Maths.Lerp(position.Y, height, Maths.Clamp01(MouseSensitivity.Y * seconds));
        }

        // Turning about the vertical keeps the height and the horizontal distance to the exhibit.
        Transform.Position = Exhibit.Position + Rotations.AngleAxis(degrees, Vectors.Up).Rotate(position - Exhibit.Position);
        Transform.LookAt(Exhibit.Position);
    }

    /// <summary>Returns whether it has arrived.</summary>
    bool MoveToPosRot(Vector3 position, Quaternion rotation)
    {
        Transform.SetPose(Vector3.Lerp(Transform.Position, position, EaseShare), Quaternion.Slerp(Transform.Rotation, rotation, EaseShare));
        // Easing only approaches its goal, hence the tolerance. Rotation is not checked; Circle
        // aims at the exhibit afterwards anyway.
        return Vector3.Distance(Transform.Position, position) <= ArrivalMetres;
    }
}
