/*
 * Holds a fixed steep view over a point on the sea, which the player's drag moves instead of
 * turning the camera. SetTarget picks the first point from the unit's aim; each pass of UpdateArm
 * then sets the heading and elevation, moves the point and places the camera back along its line
 * of sight. These steps replace those of CameraArm without asking the processors, so a processor
 * cannot change the angles or the distance here.
 */
using Zeph.Border;
using Zeph.Net.Pawns;
using Zeph.Projectiles;
using Zeph.Rendering.Cameras;
using Zeph.Weapons;

namespace Zeph.CameraControl;

/// <summary>Looks steeply down on the point at which a heavy rocket is aimed; a drag moves that point over the map.</summary>
public sealed class GameTopDownCameraArm : CameraArm
{
    [Dependency] readonly MapBoundsRoot? _MapBounds;
    [Dependency] readonly PawnSelectedWeaponSocketService? _PawnSelectedWeaponSocketService;

    Vector3 _TargetPosition;

    public override CameraMode Mode => CameraMode.HeavyRocket;
    public override float BaseFov => Config.TopDown.Fov;

    /// <summary>Belongs to the view from above alone, which keeps it from one rocket to the next.</summary>
    public override float DistanceZoom { get; set; } = 1;

    protected override bool RewriteTargetCameraData => false;
    protected override bool DivesWithTarget => false;
    protected override Vector3 CameraOffset => Vector3.Zero;
    protected override float WorldUpShift => Config.TopDown.Height;
    /// <summary>
    /// Keeps the point in the middle of the view: an angle of -60 and a height of 100 give 100 *
    /// tan(30 degrees), about 58 back.
    /// </summary>
    protected override float CameraForwardShift => Config.TopDown.Height * MathF.Tan((Config.TopDown.Angle + 90) * Maths.ToRadians);
    protected override float TransformRightShift => 0;

    public override void SetTarget(ICameraTargetView? target)
    {
        // The base call comes first, since StartPoint reads the target that it stores.
        base.SetTarget(target);
        _TargetPosition = target is null ? Vector3.Zero : StartPoint().WithY(0);
    }

    /// <summary>
    /// The other team looks the opposite way, so its drag is reversed to fit the world axes along
    /// which the point moves.
    /// </summary>
    protected override Vector2 ProcessTouchDelta(Vector2 delta) => Target.FirstTeam ? delta : -delta;

    protected override void ProcessHorizontalRotation() => CameraForward = Target.FirstTeam ? Vectors.Forward : -Vectors.Forward;

    protected override void ProcessVerticalRotation() => CameraAngleY = Config.TopDown.Angle;

    /// <summary>However far away it is, the camera looks at the same point.</summary>
    protected override void SetCameraPosition()
    {
        // Runs in both passes of an update, so a frame's drag is added twice.
        DragTargetPosition();
        Transform.Position = GetTargetPosition() + (Vectors.Up * WorldUpShift - CameraForward * CameraForwardShift) * DistanceZoom;
    }

    protected override Vector3 GetTargetPosition() => _TargetPosition;

    void DragTargetPosition()
    {
        var reach = new Vector3(_MapBounds?.Offsets ?? float.PositiveInfinity);
        // Grows with the zoom, since from further away the same drag has to cover more sea.
        var drag = new Vector3(HorizontalInput, 0, VerticalInput) * DistanceZoom;
        _TargetPosition = Vector3.Clamp(_TargetPosition + drag, -reach, reach);
    }

    Vector3 StartPoint()
    {
        if (!World.TryGet(Target.Entity, out TargetData aim))
            return Target.Position;

        // In the frame of the choice this is still the former weapon's target, perhaps an aircraft.
        if (World.TryGet(Target.Entity, out FocusingData focusing) && World.IsInLayers(aim.Target, focusing.FocusingTargetLayers))
            return PredictedHit(aim.Target);

        var way = aim.TargetPosition - Target.Position;
        // With a maximum range of 1000 and a factor of 0.9, an aim 1500 away starts the point at
        // 900 in the same direction.
        if (way.Length() > Target.HeavyRocketMaxRange)
            return Target.Position + way.Normalized() * Target.HeavyRocketMaxRange * Config.TopDown.DistanceMaxFactor;
        if (way.Length() < Target.HeavyRocketMinRange)
            return Target.Position + way.Normalized() * Target.HeavyRocketMinRange * Config.TopDown.DistanceMinFactor;
        return aim.TargetPosition;
    }

    /// <summary>
    /// Gives the world's origin when no weapon socket is selected, the socket is empty or its first
    /// weapon has no matrix.
    /// </summary>
    Vector3 PredictedHit(Entity enemy) =>
        _PawnSelectedWeaponSocketService is { } sockets && sockets.TryGetSelectedWeaponSocket(Target.GameId, out var socket)
        && World.TryGetBuffer<SocketItemElementData>(socket, out var weapons) && weapons.Count > 0
        && World.Has<WorldMatrix>(weapons[0].Entity)
            ? World.GetPrediction(enemy, weapons[0].Entity)
            : Vector3.Zero;
}
