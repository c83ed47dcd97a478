using Vantor.Interface;
using VantorDI;
using Zeph.Hud.Achievements;
using Zeph.Hud.Hull;
using Zeph.Hud.Teams;
using Zeph.Markers.Radar;

namespace Zeph.Markers;

/// <summary>Fades a marker where it would lie over the chart, the compass, the player's record or their hull.</summary>
public sealed class ClearOfPanels : Component
{
    /// <summary>The gap, in the panel's units, at which it begins to fade.</summary>
    public const float Margin = 28;

    [Dependency] readonly RadarWidget? _Radar;
    [Dependency] readonly BattleStatsPanelView? _Stats;
    [Dependency] readonly AchievementPanelSettings? _Record;
    [Dependency] readonly HealthBarPanelSettings? _Hull;

    CanvasGroup _Group = null!;
    IReadOnlyList<RectTransform> _Panels = [];

    /// <summary>The part that must not touch them.</summary>
    public required RectTransform Marker { get; init; }

    protected override void OnCreated()
    {
        ContainerHolder.Container.Inject(this);
        _Group = Object.Add(new CanvasGroup { BlocksPointer = false });
        RectTransform?[] panels =
        [
            _Radar?.RectTransform, _Stats?.Compass.Frame, _Record?.RectTransform,
            _Hull?.ShipWidget.RectTransform, _Hull?.PawnWidget.RectTransform,
        ];
        _Panels = [.. panels.OfType<RectTransform>()];
    }

    protected override void OnLateFrame()
    {
        float room = 1;
        for (int i = 0; i < _Panels.Count; i++)
            room = MathF.Min(room, RoomBeside(_Panels[i]));
        _Group.Alpha = room;
    }

    float RoomBeside(RectTransform panel)
    {
        var (own, theirs) = (panel.WorldRect, Marker.WorldRect);
        var gap = Vector2.Max(own.Min - theirs.Max, theirs.Min - own.Max);
        float margin = Margin * own.Size.Y / panel.Rect.Size.Y;
        return Maths.Lerp(1, Maths.InverseLerp(0, margin, MathF.Max(gap.X, gap.Y)), panel.Opacity);
    }
}
