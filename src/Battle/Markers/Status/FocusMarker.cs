using Zeph.Air;
using Zeph.Core;
using Zeph.Detection;
using Zeph.Hud.Widgets;
using Zeph.Weapons;

namespace Zeph.Markers.Status;

public sealed class FocusMarkerData : UnitMarkerData;

/// <summary>Frames what the followed unit aims at.</summary>
public sealed class FocusMarkerProvider() : UnitMarkerProvider<FocusMarkerWidget, FocusMarkerData>(MarkerLayers.FocusLayer)
{
    protected override bool IsShown() => World.TryGet(World.First<CameraTargetTag>(), out TargetData aim) && aim.Target == Entity
        && (World.CheckLocalVisible(Entity) || World.Has<LandingPointData>(Entity)) && IsBeforeCamera;
}

/// <summary>Four corners that close in on the target when it is taken.</summary>
public sealed class FocusMarkerWidget : UnitMarkerWidget<FocusMarkerData>
{
    const float ClosesInFrom = 60;

    RectTransform _Brackets = null!;
    float _Slack;

    protected override void OnCreated() => _Brackets = ShipLabel.Brackets(this, Palette.Enemy);

    protected override void OnEnabled() => _Slack = ClosesInFrom;

    protected override void HandleData(FocusMarkerData data)
    {
        _Slack = Maths.MoveTowards(_Slack, 0, ClosesInFrom * FrameSeconds / Motion.Toggle);
        _Brackets.SizeDelta = FrameOf(data) + new Vector2(_Slack);
    }
}
