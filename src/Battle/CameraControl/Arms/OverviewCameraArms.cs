using Zeph.Rendering.Cameras;

namespace Zeph.CameraControl;

/// <summary>Orbits its target freely, for a player who only watches.</summary>
public class OverviewCameraArm : CameraArm
{
    public override CameraMode Mode => CameraMode.Overview;
    public override float MinElevationLimit => Config.Overview.Limits.Min;
    public override float MaxElevationLimit => Config.Overview.Limits.Max;
    public override float BaseFov => Target.FOV * Config.Overview.FovFactor;

    protected override bool StaysBehindUnit => true;
    protected override float WorldUpShift => Target.Height * Config.Overview.HeightFactor;
    protected override Vector3 CameraOffset => Target.MainCameraOffset + Config.Overview.PositionOffset;

    /// <summary>Where the camera looks, including up and down.</summary>
    protected Vector3 Sight => Rotations.AngleAxis(CameraAngleY, Vector3.Cross(CameraForward, Vectors.Up)).Rotate(CameraForward);

    protected override void SetCameraPosition() =>
        Transform.Position = GetTargetPosition() + Vectors.Up * GetWorldUpShift() - Sight * GetCameraForwardShift();
}

/// <summary>An orbit that begins at every new target from the same angle and distance.</summary>
public class RotatedOverviewCameraArm : OverviewCameraArm
{
    bool _SetStartDirection;

    public override CameraMode Mode => CameraMode.RotatedOverview;
    public override float DistanceZoom { get; set; } = 1;

    protected override bool StaysBehindUnit => false;

    protected virtual float StartAngleX => Config.MenuView.StartAngleX;
    protected virtual float StartAngleY => Config.MenuView.StartAngleY;

    protected override void Refresh()
    {
        base.Refresh();
        _SetStartDirection = false;
        DistanceZoom = 1;
    }

    protected override void BeforeArmUpdate()
    {
        base.BeforeArmUpdate();
        if (!_SetStartDirection)
        {
            CameraForward = Turned(TargetHeading, StartAngleX);
            CameraAngleY = -StartAngleY;
            _SetStartDirection = true;
        }
    }
}

/// <summary>An orbit that keeps its target off the middle of the screen, to leave room for a panel.</summary>
public class OffsetedCameraArm : RotatedOverviewCameraArm
{
    public override CameraMode Mode => CameraMode.Offseted;

    protected override void SetCameraPosition()
    {
        base.SetCameraPosition();
        float distance = Vector3.Distance(Transform.Position, GetTargetPosition());
        var offset = Config.MenuView.OffsetPercent / 100 * distance * (Config.MenuView.FactorByLength?.Evaluate(TargetLength) ?? 1);
        Transform.Position += Transform.Right * offset.X + Transform.Up * offset.Y;
    }
}
