namespace Zeph.Pass.Track;

/// <summary>The line along the track. It sweeps to the player's points, and lights each level as it passes.</summary>
public sealed class BattlePassRewardLineWidget : Widget
{
    const float Thickness = 10, ProgressSliderDamping = 4, Tolerance = 0.0001f;

    /// <summary>Without a minimum speed the line would slow down towards its target and light the last level seconds late.</summary>
    const float MinSharePerSecond = 0.02f;

    readonly Shape _Filling;
    TrackGeometry _Geometry = null!;
    IReadOnlyList<BattlePassRewardLevelWidget> _LevelWidgets = [];
    float _Shown;

    public BattlePassRewardLineWidget(IElement track)
    {
        track.Plate(Palette.Ink700, Contour.Round).Named("line").Add(this);
        _Filling = this.Plate(Palette.Signal, Contour.Round).Stretch();
    }

    /// <summary>The share of the line that the player's points fill.</summary>
    public float Target { get; set; }

    /// <summary>Lays the line from the first level to the last, filled up to a share.</summary>
    public void Setup(IReadOnlyList<BattlePassRewardLevelWidget> levelWidgets, TrackGeometry geometry, float share)
    {
        _LevelWidgets = levelWidgets;
        _Geometry = geometry;
        float start = geometry.CentreOf(0);
        this.At(Anchor.TopLeft, start, BattlePassRewardLevelWidget.LineFromTop, pivot: Anchor.Left)
            .Sized(geometry.CentreOf(levelWidgets.Count - 1) - start, Thickness);
        Show(share, celebrate: false);
    }

    protected override void OnFrame()
    {
        if (_Shown == Target)
            return;
        float speed = Math.Max(MathF.Abs(Target - _Shown) * ProgressSliderDamping, MinSharePerSecond);
        Show(Maths.MoveTowards(_Shown, Target, speed * FrameSeconds), celebrate: true);
    }

    void Show(float share, bool celebrate)
    {
        _Shown = share;
        _Filling.Fill = share;
        for (int index = 0; index < _LevelWidgets.Count; index++)
        {
            // One point short of a level may be within the tolerance, so the target must have reached the level too.
            float position = _Geometry.PositionOf(index);
            bool isReached = share + Tolerance >= position && Target >= position;
            if (isReached != _LevelWidgets[index].Complete)
                _LevelWidgets[index].SetComplete(isReached, celebrate);
        }
    }
}
