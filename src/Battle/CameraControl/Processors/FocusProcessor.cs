using Zeph.Weapons;

namespace Zeph.CameraControl;

/// <summary>
/// Keeps the view's angle to the enemy on which the followed unit has locked, as far as a slow turn can. It does not follow an enemy that
/// the selected weapon cannot be fired at, nor while the player turns the view.
/// </summary>
public sealed class FocusProcessor : BaseArmProcessor
{
    /// <summary>Degrees a second.</summary>
    public const float MaxAngleRotation = 5;

    /// <summary>
    /// The lowest elevation to which the view follows. An aircraft that flies over its target keeps the horizon in sight.
    /// </summary>
    const float MinFollowedElevation = -20;

    /// <summary>A lock that is lost only for a moment leaves the sight where it is.</summary>
    const float SecondsUntilReturn = 1;

    /// <summary>Seconds for which the view stays where the player's last movement of the mouse left it.</summary>
    const float SecondsOfOwnView = 1;

    /// <summary>Degrees a frame. Below this, movement is only the smoothing of a mouse that has already stopped.</summary>
    const float MinInput = 0.01f;

    Entity _LastFocusedTarget;
    Vector3? _FocusPosition;
    Vector3 _LastFocusDir;
    float _HorizontalFocusOffsetAngle, _VerticalFocusOffsetAngle;

    /// <summary>Degrees by which an enemy overhead or below has drawn the view up or down, less what the player has undone.</summary>
    float _FollowedDegrees;

    float _SecondsWithoutFocus, _SecondsSinceInput;
    bool _IsOutOfReach;
    bool _InitializeFrameSkipped;
    int _SkipFrameForwardCounter, _SkipFrameAngleCounter;

    float MaxStep => MaxAngleRotation * App.Clock.DeltaTime;
    float FollowingStep => _IsOutOfReach || _SecondsSinceInput < SecondsOfOwnView ? 0 : MaxStep;
    Vector3 ToFocus => _FocusPosition - OwnerCameraArm.Parts.ElevationArm.Position ?? Vector3.Zero;
    Vector3 FocusDirection => ToFocus.WithY(0).Normalized();

    /// <summary>
    /// How far above the enemy the view points, in degrees. With an aircraft overhead the heights of the two directions can differ by more
    /// than 1.
    /// </summary>
    float VerticalFocusAngle =>
        MathF.Asin(Maths.Clamp(OwnerCameraArm.Parts.PlanarOffsetArm.Forward.Y - ToFocus.Normalized().Y, -1, 1)) * Maths.ToDegrees;

    /// <summary>Leaves a view that was set from outside alone for both passes of a frame, and then holds it.</summary>
    public void SkipFrame() => _SkipFrameForwardCounter = _SkipFrameAngleCounter = 2;

    public override void Refresh()
    {
        _InitializeFrameSkipped = false;
        _LastFocusedTarget = default;
        _FocusPosition = null;
        _FollowedDegrees = 0;
    }

    public override void BeforeArmUpdate()
    {
        if (!_InitializeFrameSkipped)
        {
            _InitializeFrameSkipped = true;
            return;
        }

        var focus = World.TryGet(Target.Entity, out TargetData aim) ? aim.Target : default;
        _FocusPosition = World.TryGet(focus, out WorldMatrix pose) ? pose.Position : null;
        _IsOutOfReach = World.IsOutOfReach(World.SelectedGroupOf(Target.Entity));
        _SecondsSinceInput += App.Clock.DeltaTime;
        _SecondsWithoutFocus = _FocusPosition is null ? _SecondsWithoutFocus + App.Clock.DeltaTime : 0;
        if (_SkipFrameForwardCounter > 0 || _FocusPosition is null)
            _LastFocusedTarget = default;
        else if (focus != _LastFocusedTarget)
        {
            _LastFocusedTarget = focus;
            _LastFocusDir = FocusDirection;
            _VerticalFocusOffsetAngle = VerticalFocusAngle + WayBackToFocus();
            _HorizontalFocusOffsetAngle = Vectors.SignedAngle(FocusDirection, OwnerCameraArm.CameraForward, Vectors.Up);
        }
    }

    public override Vector3 ProcessCameraForward(Vector3 forward, float inputDegrees)
    {
        var direction = FocusDirection;
        if (TrySkip(ref _SkipFrameForwardCounter) || direction == Vector3.Zero)
            return forward;

        NoteInput(inputDegrees);
        float change = Vectors.SignedAngle(_LastFocusDir, direction, Vectors.Up);
        _LastFocusDir = direction;
        _HorizontalFocusOffsetAngle += inputDegrees - (change - Maths.Clamp(change, -FollowingStep, FollowingStep));
        return Rotations.AngleAxis(_HorizontalFocusOffsetAngle, Vectors.Up).Rotate(direction);
    }

    public override float ProcessCameraAngleY(float angle, float inputDegrees)
    {
        if (TrySkip(ref _SkipFrameAngleCounter))
        {
            _FollowedDegrees = 0;
            return angle;
        }

        if (inputDegrees * _FollowedDegrees < 0)
            _FollowedDegrees = Maths.MoveTowards(_FollowedDegrees, 0, MathF.Abs(inputDegrees));
        float turned = _FocusPosition is null ? WayBack(angle) : WithFocus(angle, inputDegrees);
        _FollowedDegrees += turned - angle;
        return turned;
    }

    public override float ProcessSensitivityMult(float factor) => _FocusPosition is null ? factor : Config.FocusedSensMult;

    public override Vector3 ProcessLookPosition(Vector3 position) => _FocusPosition ?? position;

    float WithFocus(float angle, float inputDegrees)
    {
        NoteInput(inputDegrees);
        if (FollowingStep == 0)
            _VerticalFocusOffsetAngle = VerticalFocusAngle;

        // The arm has not turned by this input yet, so it counts only from the next pass on.
        float step = Maths.Clamp(_VerticalFocusOffsetAngle - VerticalFocusAngle, -FollowingStep, FollowingStep);
        _VerticalFocusOffsetAngle += inputDegrees;
        float lowest = MathF.Max(OwnerCameraArm.MinElevationLimit, MathF.Min(angle, MinFollowedElevation));
        return Maths.Clamp(angle + step, lowest, OwnerCameraArm.MaxElevationLimit);
    }

    /// <summary>
    /// How far the view turns back towards the next enemy, after one that passed close by or overhead. Otherwise the view would stay on the
    /// water or the sky, and the sight with it.
    /// </summary>
    float WayBackToFocus() =>
        Maths.Clamp(-VerticalFocusAngle, MathF.Min(-_FollowedDegrees, 0), MathF.Max(-_FollowedDegrees, 0));

    /// <summary>
    /// Leads the view back once there is no enemy any more. A player who followed an aircraft until it was gone would otherwise be left
    /// with the sky, their own ship out of view.
    /// </summary>
    float WayBack(float angle) =>
        _SecondsWithoutFocus < SecondsUntilReturn ? angle : angle - Maths.Clamp(_FollowedDegrees, -MaxStep, MaxStep);

    void NoteInput(float degrees)
    {
        if (MathF.Abs(degrees) > MinInput)
            _SecondsSinceInput = 0;
    }

    /// <summary>Counts one pass down, and returns whether it is to be left alone.</summary>
    static bool TrySkip(ref int counter)
    {
        bool skips = counter > 0;
        counter = Math.Max(counter - 1, 0);
        return skips;
    }
}
