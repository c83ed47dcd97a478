using Zeph.Rendering.Cameras;
using Zeph.UI;

namespace Zeph.CameraControl;

/// <summary>
/// An orbit in the port, framed for the panels of its screen. It turns with its target, or a moving ship would slowly turn her back on the
/// camera.
/// </summary>
public abstract class PortCameraArm(CameraMode mode) : RotatedOverviewCameraArm
{
    /// <summary>How fast the camera follows a turn of its target: slowly enough to ignore the yawing in waves.</summary>
    const float TurnRate = 0.8f;

    float? _Heading;

    public override CameraMode Mode => mode;
    public override float MinElevationLimit => View.Limits.Min;
    public override float MaxElevationLimit => View.Limits.Max;

    /// <summary>
    /// A window narrower than the screens are made for shows more above and below. Otherwise it would cut off bow and stern.
    /// </summary>
    public override float BaseFov
    {
        get
        {
            float halfView = MathF.Tan(View.Fov / 2 * Maths.ToRadians) * Narrowing;
            return 2 * MathF.Atan(halfView) / Maths.ToRadians;
        }
    }

    protected override float StartAngleX => View.StartAngleX;
    protected override float StartAngleY => View.StartAngleY;
    protected override float WorldUpShift => Target.Height * View.HeightFactor;
    protected override Vector3 CameraOffset => Vector3.Zero;

    PortViewSettings View => Config.PortViews[Mode];

    /// <summary>How much narrower the window is, for its height, than the screens are made for; 1 for a wide one.</summary>
    float Narrowing
    {
        get
        {
            var (window, full) = (App.ScreenSize, UICanvasScaleService.BaseReferenceResolution);
            return Math.Max(1, full.X / full.Y * window.Y / Math.Max(1, window.X));
        }
    }

    /// <summary>
    /// How much larger a share of the picture the pane beside the ship takes in a narrow window, until the whole screen shrinks with it.
    /// </summary>
    float PaneGrowth => View.ShiftLeft > 0
        ? Math.Min(Narrowing, UICanvasScaleService.BaseReferenceResolution.X / Canvas.MinScreenSize.X)
        : 1;

    protected override void Refresh()
    {
        base.Refresh();
        _Heading = null;
    }

    protected override void BeforeArmUpdate()
    {
        base.BeforeArmUpdate();
        float heading = _Heading ?? TargetHeading.Heading();
        float turn = Maths.DeltaAngle(heading, TargetHeading.Heading()) * Maths.ApproachShare(TurnRate, App.Clock.DeltaTime);
        _Heading = heading + turn;
        CameraForward = Turned(CameraForward, turn);
    }

    protected override void SetCameraPosition()
    {
        // The zoom neither raises the look point nor slides it along the hull.
        float distance = GetCameraForwardShift() * View.DistanceFactor * PaneGrowth;
        float halfHeight = distance * MathF.Tan(View.Fov / 2 * Maths.ToRadians);

        // The panes beside the ship change sides with the language.
        float shift = PaneGrowth * (App.Interface.ReadsFromRight ? -View.ShiftLeft : View.ShiftLeft);
        var centre = Target.Position + Vectors.Up * WorldUpShift + Transform.Right * (shift * halfHeight);
        Transform.Position = centre - Sight * distance;
    }
}
