using Quill.UI.Markers;
using Vantor.Drawing;
using Vantor.Interface;
using Zeph.Air;
using Zeph.Core;
using Zeph.Detection;
using Zeph.Hud.Widgets;
using Zeph.Weapons;

namespace Zeph.Markers.Status;

public sealed class FocusMarkerData : MarkerData
{
    /// <summary>From the middle of the target to its upper right corner, as the camera sees it.</summary>
    public Vector3 ToCorner;
}

/// <summary>Frames what the followed unit aims at.</summary>
public sealed class FocusMarkerProvider() : EntityMarkerProvider<FocusMarkerWidget, FocusMarkerData>(MarkerLayers.FocusLayer)
{
    /// <summary>The target in its own axes.</summary>
    public required Bounds Body { get; init; }

    protected override bool IsShown() => World.TryGet(World.First<CameraTargetTag>(), out TargetData aim) && aim.Target == Entity
        && (World.CheckLocalVisible(Entity) || World.Has<LandingPointData>(Entity)) && IsBeforeCamera;

    protected override void RefreshData(FocusMarkerData data)
    {
        data.WorldPosition = Transform.TransformPoint(Body.Center);
        if (Camera.Main?.Transform is not { } camera)
            return;

        float Across(Vector3 axis) => Vector3.Dot(Vector3.Abs(Transform.InverseTransformDirection(axis)), Body.Size / 2);
        data.ToCorner = camera.Right * Across(camera.Right) + camera.Up * Across(camera.Up);
    }
}

/// <summary>Four corners that close in on the target when it is taken.</summary>
public sealed class FocusMarkerWidget : MarkerWidget<FocusMarkerData>
{
    const float Padding = 26, ClosesInFrom = 60;

    static readonly Vector2 _Smallest = new(72, 62), _Largest = new(1500, 700);

    RectTransform _Brackets = null!;
    float _Slack;

    protected override void OnCreated() => _Brackets = ShipLabel.Brackets(this, Palette.Enemy);

    protected override void OnEnabled() => _Slack = ClosesInFrom;

    protected override void HandleData(FocusMarkerData data)
    {
        var body = 2 * Vector2.Abs(TransformPosition(data.WorldPosition + data.ToCorner) - TransformPosition(data.WorldPosition));
        _Slack = Maths.MoveTowards(_Slack, 0, ClosesInFrom * FrameSeconds / Motion.Toggle);
        _Brackets.SizeDelta = Vector2.Clamp(body + new Vector2(Padding), _Smallest, _Largest) + new Vector2(_Slack);
    }
}
