namespace Zeph.CameraControl;

/// <summary>
/// An orbit of the port, framed for the panels of its screen. It turns with its target, or a ship on her round would slowly turn
/// her back on it.
/// </summary>
public abstract class PortCameraArm : RotatedOverviewCameraArm
{
    /// <summary>How fast it takes up a turn of its target: slowly enough to leave out the yawing in waves.</summary>
    const float TurnRate = 0.8f;

    float? _Heading;

    public override float MinElevationLimit => View.Limits.Min;
    public override float MaxElevationLimit => View.Limits.Max;
    public override float BaseFov => View.Fov;

    protected override float StartAngleX => View.StartAngleX;
    protected override float StartAngleY => View.StartAngleY;
    protected override float WorldUpShift => Target.Height * View.HeightFactor;
    protected override Vector3 CameraOffset => Vector3.Zero;

    PortViewSettings View => Config.PortViews[Mode];

    protected override void Refresh()
    {
        base.Refresh();
        _Heading = null;
    }

    protected override void BeforeArmUpdate()
    {
        base.BeforeArmUpdate();
        float heading = _Heading ?? TargetHeading.Heading();
        float turn = Maths.DeltaAngle(heading, TargetHeading.Heading()) * Maths.Approach(TurnRate, App.Clock.DeltaTime);
        _Heading = heading + turn;
        CameraForward = Turned(CameraForward, turn);
    }

    protected override void SetCameraPosition()
    {
        // The zoom neither raises the point that is looked at nor slides it along the hull.
        float distance = GetCameraForwardShift() * View.DistanceFactor;
        float halfHeight = distance * MathF.Tan(View.Fov / 2 * Maths.ToRadians);

        // The panes beside the ship change sides with the language.
        float shift = App.Interface.ReadsFromRight ? -View.ShiftLeft : View.ShiftLeft;
        var centre = Target.Position + Vectors.Up * WorldUpShift + Transform.Right * (shift * halfHeight);
        Transform.Position = centre - Sight * distance;
    }
}
