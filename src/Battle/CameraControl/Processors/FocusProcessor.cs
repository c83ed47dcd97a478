using Vantor.Entities;
using Zeph.Weapons;

namespace Zeph.CameraControl;

/// <summary>Keeps the view's angle to the enemy on which the followed unit has locked, as far as a slow turn can.</summary>
public sealed class FocusProcessor : BaseArmProcessor
{
    /// <summary>Degrees a second.</summary>
    public const float MaxAngleRotation = 5;

    /// <summary>The elevation down to which the view follows. An aircraft that flies over its target keeps the horizon in sight.</summary>
    const float SteepestFollowed = -20;

    Entity _LastFocusedTarget;
    Vector3? _FocusPosition;
    Vector3 _LastFocusDir;
    float _HorizontalFocusOffsetAngle, _VerticalFocusOffsetAngle;
    bool _InitializeFrameSkipped;
    int _SkipFrameForwardCounter, _SkipFrameAngleCounter;

    float MaxStep => MaxAngleRotation * App.Clock.DeltaTime;
    Vector3 ToFocus => _FocusPosition - OwnerCameraArm.Parts.ElevationArm.Position ?? Vector3.Zero;
    Vector3 FocusDirection => ToFocus.WithY(0).Normalized();

    // With an aircraft overhead the two heights can differ by more than 1.
    float VerticalFocusAngle =>
        MathF.Asin(Maths.Clamp(OwnerCameraArm.Parts.PlanarOffsetArm.Forward.Y - ToFocus.Normalized().Y, -1, 1)) * Maths.ToDegrees;

    /// <summary>Leaves a view that was set from outside alone for both passes of a frame, and then holds that.</summary>
    public void SkipFrame() => _SkipFrameForwardCounter = _SkipFrameAngleCounter = 2;

    public override void Refresh() => (_InitializeFrameSkipped, _LastFocusedTarget, _FocusPosition) = (false, default, null);

    public override void BeforeArmUpdate()
    {
        if (!_InitializeFrameSkipped)
        {
            _InitializeFrameSkipped = true;
            return;
        }

        var focus = World.TryGet(Target.Entity, out TargetData aim) ? aim.Target : default;
        _FocusPosition = World.TryGet(focus, out WorldMatrix pose) ? pose.Position : null;
        if (_SkipFrameForwardCounter > 0 || _FocusPosition is null)
            _LastFocusedTarget = default;
        else if (focus != _LastFocusedTarget)
        {
            (_LastFocusedTarget, _LastFocusDir, _VerticalFocusOffsetAngle) = (focus, FocusDirection, VerticalFocusAngle);
            _HorizontalFocusOffsetAngle = Vectors.SignedAngle(FocusDirection, OwnerCameraArm.CameraForward, Vectors.Up);
        }
    }

    public override Vector3 ProcessCameraForward(Vector3 forward, float inputDegrees)
    {
        var direction = FocusDirection;
        if (Skips(ref _SkipFrameForwardCounter) || direction == Vector3.Zero)
            return forward;

        float change = Vectors.SignedAngle(_LastFocusDir, direction, Vectors.Up);
        _LastFocusDir = direction;
        _HorizontalFocusOffsetAngle += inputDegrees - (change - Maths.Clamp(change, -MaxStep, MaxStep));
        return Rotations.AngleAxis(_HorizontalFocusOffsetAngle, Vectors.Up).Rotate(direction);
    }

    public override float ProcessCameraAngleY(float angle, float inputDegrees)
    {
        if (Skips(ref _SkipFrameAngleCounter) || _FocusPosition is null)
            return angle;

        _VerticalFocusOffsetAngle += inputDegrees;
        float step = Maths.Clamp(_VerticalFocusOffsetAngle - VerticalFocusAngle, -MaxStep, MaxStep);
        float lowest = MathF.Max(OwnerCameraArm.MinElevationLimit, MathF.Min(angle, SteepestFollowed));
        return Maths.Clamp(angle + step, lowest, OwnerCameraArm.MaxElevationLimit);
    }

    public override float ProcessSensitivityMult(float factor) => _FocusPosition is null ? factor : Config.FocusedSensMult;

    public override Vector3 ProcessLookPosition(Vector3 position) => _FocusPosition ?? position;

    static bool Skips(ref int counter)
    {
        bool skips = counter > 0;
        counter = Math.Max(counter - 1, 0);
        return skips;
    }
}
