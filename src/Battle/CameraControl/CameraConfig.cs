using Zeph.Rendering.Cameras;

namespace Zeph.CameraControl;

/// <summary>Which arms each scene has, how they frame their targets, and how they respond. Lengths are metres, angles degrees.</summary>
[ContentKind]
public sealed class CameraConfig : DataAsset
{
    public static CameraConfig Shipped => Resources.Require<CameraConfig>("Config/CameraConfig");

    public required CameraFramings Framings { get; init; }
    public required RigSettings Battle { get; init; }
    public required RigSettings Menu { get; init; }
    public required RigSettings StartShip { get; init; }
    public required DeskSettings Desk { get; init; }
    public required ClearanceSettings Clearance { get; init; }
    public required FadeSettings Fade { get; init; }

    public required float AirbombOffset { get; init; }
    public required TopDownSettings TopDown { get; init; }
    public required StartBattleSettings StartBattle { get; init; }
    public required ArmShift LandingGroup { get; init; }
    public required ElevationLimits LandingProcess { get; init; }
    public required StraightLandingSettings StraightLanding { get; init; }
    public required TorpedoSettings Torpedo { get; init; }
    public required OverviewSettings Overview { get; init; }
    public required MenuViewSettings MenuView { get; init; }
    public required IReadOnlyDictionary<CameraMode, PortViewSettings> PortViews { get; init; }

    public required DistanceZoomSettings DistanceZoom { get; init; }
    public required FovZoomSettings FovZoom { get; init; }
    public required float FocusedSensMult { get; init; }
    public required ImpactSettings Impact { get; init; }
    public required DetachableSettings Detachable { get; init; }
}

public sealed record CameraFramings(
    CameraFraming Ship, CameraFraming Aircraft, CameraFraming Helicopter, CameraFraming Landing, CameraFraming Socket);

/// <summary>The arms of one scene. <c>Tilt</c> is how far they look down at elevation 0.</summary>
public sealed record RigSettings(DragSettings Input, float Tilt, IReadOnlyList<ArmSettings> Arms);

/// <summary>Degrees per unit dragged, in each of an arm's two passes, and the rate at which a drag is smoothed.</summary>
public sealed record DragSettings(float HorizontalSens, float VerticalSens, float Damping);

/// <param name="MouseSpeed">Units of a drag for each pixel that the captured mouse moves.</param>
/// <param name="MouseDamping">The rate at which the mouse's movement is smoothed: a sight must not lag behind the hand.</param>
/// <param name="StickSpeed">Units of a drag per second at full tilt of the stick.</param>
public sealed record DeskSettings(float MouseSpeed, float MouseDamping, float StickSpeed)
{
    /// <summary>What a tilted stick drags in this frame. The square of the tilt leaves the first half of its travel for fine aim.</summary>
    public Vector2 DragOf(Vector2 tilt) => tilt * tilt.Length() * StickSpeed * Clock.Current.RealDeltaTime;
}

/// <summary>With two arms a mode can blend from one target to the next. Processors act in the order given.</summary>
/// <param name="Input">Replaces the scene's; null keeps that.</param>
public sealed record ArmSettings(
    CameraMode Mode, int Count = 1, float? Tilt = null, DragSettings? Input = null, bool FadeAvailable = true,
    IReadOnlyList<ArmProcessorKind>? Processors = null);

public enum ArmProcessorKind { DistanceZoom, FovZoom, Focus, Impact, Detachable }

/// <param name="HullSlope">How far from another ship the camera begins to climb over it.</param>
/// <param name="NearestShare">The share of its distance from an airplane that it keeps however near the tower is.</param>
/// <param name="ApproachSeconds">
/// For the whole distance to its centre, when land comes between; <c>RetreatSeconds</c> for the way back.
/// </param>
public sealed record ClearanceSettings(
    float AboveWater, float BelowWater, float AboveGround, float AboveHull, float HullSlope, float PassageSeconds,
    float NearestShare, float ApproachSeconds, float RetreatSeconds);

public sealed record FadeSettings(float Distance, float Seconds);

public readonly record struct ArmShift(float Height, float Distance);

public readonly record struct ElevationLimits(float Min, float Max);

public sealed record TopDownSettings(float Angle, float Height, float DistanceMinFactor, float DistanceMaxFactor, float Fov);

public sealed record StartBattleSettings(float Seconds, float StartHeightFactor, float StartAngleX, float StartAngleY);

public sealed record StraightLandingSettings(float Damping, ArmShift Outside, ArmShift InSector);

public sealed record TorpedoSettings(float Damping, ArmShift Offset, float UnderwaterHeight);

public sealed record OverviewSettings(ElevationLimits Limits, float FovFactor, float HeightFactor, Vector3 PositionOffset);

public sealed record MenuViewSettings(float StartAngleX, float StartAngleY, Vector2 OffsetPercent, Curve? FactorByLength = null);

/// <param name="ShiftLeft">How far left of the middle the target is, in halves of the picture's height.</param>
public sealed record PortViewSettings(
    float StartAngleX, float StartAngleY, ElevationLimits Limits, float Fov, float DistanceFactor, float HeightFactor, float ShiftLeft = 0);

/// <summary><c>Sens</c> is a share of the resting length; the camera climbs by <c>Rise</c> for each metre that it backs off.</summary>
public sealed record DistanceZoomSettings(
    float MinFactor, float MaxFactor, float DistanceFactor, float Sens, float Rise, Curve? FactorByLength = null);

/// <summary><c>Fov</c> is the zoomed field of view for near things and for distant ones.</summary>
public sealed record FovZoomSettings(Vector2 Fov, float Damping, float Vignette);

public sealed record ImpactSettings(float MaxAmplitude, float DefaultDistance, float? FixedDistance = null);

public sealed record DetachableSettings(float Damper, float MinInertiaSeconds);
