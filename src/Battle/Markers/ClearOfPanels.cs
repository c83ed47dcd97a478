using Vantor.Interface;
using VantorDI;
using Zeph.Hud.Teams;
using Zeph.Markers.Radar;

namespace Zeph.Markers;

/// <summary>Fades a marker where it would lie over the chart or the compass.</summary>
public sealed class ClearOfPanels : Component
{
    /// <summary>The gap, in the panel's units, at which it begins to fade.</summary>
    const float Margin = 28;

    [Dependency] readonly RadarWidget? _Radar;
    [Dependency] readonly BattleStatsPanelView? _Stats;

    CanvasGroup _Group = null!;

    /// <summary>The part that must not touch them.</summary>
    public required RectTransform Marker { get; init; }

    protected override void OnCreated()
    {
        ContainerHolder.Container.Inject(this);
        _Group = Object.Add(new CanvasGroup { BlocksPointer = false });
    }

    protected override void OnLateFrame() =>
        _Group.Alpha = MathF.Min(RoomBeside(_Radar?.RectTransform), RoomBeside(_Stats?.Compass.Frame));

    float RoomBeside(RectTransform? panel)
    {
        if (panel is null)
            return 1;
        var (own, theirs) = (panel.WorldRect, Marker.WorldRect);
        var gap = Vector2.Max(own.Min - theirs.Max, theirs.Min - own.Max);
        float margin = Margin * own.Size.Y / panel.Rect.Size.Y;
        return Maths.Lerp(1, Maths.InverseLerp(0, margin, MathF.Max(gap.X, gap.Y)), panel.Opacity);
    }
}
