/*
 * Reads the input once a frame and applies it to the object's transform, keeping pitch and yaw in
 * fields that OnFirstFrame seeds from the starting pose. While the pointer is free, the camera
 * neither moves nor turns.
 */
using Vantor.Controls;

namespace Zeph.CameraControl.Tools;

/// <summary>A developer's camera: W, A, S and D fly it, the mouse turns it, and the back quote frees the pointer.</summary>
public sealed class FlyCamera : Component
{
    const float MaxPitch = 89.9999f, DegreesPerPixel = 0.1f;

    float _Pitch, _Yaw;

    /// <summary>Metres a second.</summary>
    public float Speed { get; set; } = 1;
    public float MouseSensitivity { get; set; } = 1;
    public bool InvertMouse { get; set; }

    protected override void OnFirstFrame()
    {
        App.Input.CursorLocked = true;
        // Brings the angle into the range -180 to 180: a start at 350 becomes -10, whereas a raw
        // 350 would be clamped to MaxPitch.
        _Pitch = Maths.DeltaAngle(0, Transform.Euler.X);
        _Yaw = Transform.Euler.Y;
    }

    protected override void OnFrame()
    {
        var input = App.Input;
        if (input[Key.Backquote].WasPressed)
            input.CursorLocked = !input.CursorLocked;
        if (!input.CursorLocked)
            return;

        var way = Transform.Forward * Axis(Key.W, Key.S) + Transform.Right * Axis(Key.D, Key.A);
        Transform.Position += way * Speed * App.Clock.DeltaTime;

        // Not scaled by time, as the delta is already the frame's whole movement: 50 pixels turn 5
        // degrees at sensitivity 1.
        var turn = input.MouseDelta * DegreesPerPixel * MouseSensitivity;
        _Pitch = Maths.Clamp(_Pitch + (InvertMouse ? turn.Y : -turn.Y), -MaxPitch, MaxPitch);
        _Yaw += turn.X;
        Transform.Euler = new Vector3(_Pitch, _Yaw, 0);
    }

    protected override void OnDisabled() => App.Input.CursorLocked = false;

    float Axis(Key more, Key less) => App.Input[more].Value.X - App.Input[less].Value.X;
}
