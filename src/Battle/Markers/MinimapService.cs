using Vantor.Drawing;
using Zeph.CameraControl;
using Zeph.Detection;
using Zeph.Hud;
using Zeph.Lifecycle;
using Zeph.Markers.Radar;
using Zeph.Net;
using Zeph.Net.Pawns;
using Zeph.UI;
using Zeph.Weapons;

namespace Zeph.Markers;

/// <summary>Keeps the radar centred on the unit that the player controls, and says where on it a place of the world lies.</summary>
public sealed class MinimapService : HudService
{
    /// <summary>Metres from the radar's centre to its rim.</summary>
    public const float RadarDistance = 360;

    /// <summary>Degrees: the width of the cone that points at the place where a heavy missile is aimed.</summary>
    const float AimWidth = 10;

    [Dependency] readonly MinimapSettings _Settings = null!;
    [Dependency] readonly RadarWidget _Radar = null!;
    [Dependency] readonly TeamService _TeamService = null!;
    [Dependency] readonly PlayerIdsService _PlayerIdsService = null!;
    [Dependency] readonly DistanceService _DistanceService = null!;
    [Dependency] readonly CameraSwitchService _CameraSwitchService = null!;

    readonly DistanceText _SeenFrom = new();

    /// <summary>While the player controls nothing, it stays where it was.</summary>
    Vector3 _Centre;

    /// <summary>The offset from the radar's centre: of length 1 on the rim, where all that is farther away sits too.</summary>
    public Vector3 OffsetOf(Vector3 position) => ((position - _Centre).WithY(0) / RadarDistance).ClampLength(1);

    public bool IsInView(Vector3 position) => (position - _Centre).WithY(0).LengthSquared() < RadarDistance * RadarDistance;

    protected override void OnLoad()
    {
        // Each side sees its own start at the bottom.
        _Radar.Init(_Settings.Map, angle: _TeamService.InFirstTeam(_PlayerIdsService.LocalShortPlayerId) ? 0 : 180);
    }

    protected override void LateUpdate()
    {
        var unit = Controlled;
        bool hasUnit = World.Has<DetectionData>(unit);
        _Radar.ShowUnit(hasUnit);
        if (!hasUnit)
            return;

        _Centre = World.PositionOf(unit);
        _Radar.UpdateMapPosition(_Centre);
        float seenFrom = World.SeenFrom(unit);
        _Radar.ShowDetectionDistance(seenFrom, _SeenFrom.Of(seenFrom, _DistanceService));
        ShowView(unit);
    }

    /// <summary>A heavy missile is aimed from above the place that it is to hit, where the camera's own heading says nothing.</summary>
    void ShowView(Entity unit)
    {
        if (_CameraSwitchService.CurrentActiveArm is GameTopDownCameraArm && World.TryGet(unit, out TargetData aim))
            _Radar.ShowView((aim.TargetPosition - _Centre).Heading(), AimWidth);
        else if (Camera.Main is { } camera)
            _Radar.ShowView(camera.Transform.Forward.Heading(), WidthOfView(camera));
    }

    static float WidthOfView(Camera camera) =>
        2 * MathF.Atan(camera.HalfView * camera.Aspect) * Maths.ToDegrees;
}
