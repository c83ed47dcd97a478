using TamberLib.Progress.BattlePass;

namespace Zeph.Pass.Parts;

/// <summary>A level on a <see cref="BPProgressBarWidget"/>, which takes up a stretch of the bar.</summary>
public sealed class BPCrossRoadSegment
{
    public required BattlePassLevelDef LevelDef { get; init; }
    public required LevelHexagon View { get; init; }
    public BattlePassRewardDef? NormalRewardDef { get; init; }
    public BattlePassRewardDef? PremiumRewardDef { get; init; }

    /// <summary>The shares of the bar at which it begins and ends.</summary>
    public float StartValue { get; set; }

    /// <inheritdoc cref="StartValue"/>
    public float EndValue { get; set; }

    public bool IsGathered => View.IsLit;
}

/// <summary>A whole season as one short bar with a node for some of its levels. The fill crosses a node in one step.</summary>
public sealed class BPProgressBarWidget : Widget
{
    const float Thickness = 14, NodeSize = 56, HalfNodeStretch = 50, FillDamping = 7, NearEnough = 0.001f;

    readonly List<BPCrossRoadSegment> _CrossRoadSegments = [];
    readonly Shape _Filling;

    /// <summary>Spaces the levels evenly, the last one at the end of the bar.</summary>
    public BPProgressBarWidget(
        IElement parent, float width, IReadOnlyList<BattlePassLevelDef> levels, ILookup<int, BattlePassRewardDef> rewards)
    {
        parent.Box("season bar").Sized(width, NodeSize).Add(this);
        _Filling = this.Plate(Palette.Ink700, Contour.Round).Along(Anchor.Center, Thickness)
            .Plate(Palette.Signal, Contour.Round).Stretch();
        float lastNode = 1 - NodeSize / 2 / width;
        foreach (var (index, level) in levels.Index())
        {
            var view = new LevelHexagon(this, NodeSize);
            view.Number.Value = $"{level.Level}";
            view.RectTransform.AnchorMin = view.RectTransform.AnchorMax = new Vector2(lastNode * (index + 1) / levels.Count, 0.5f);
            var node = new BPCrossRoadSegment
            {
                LevelDef = level,
                View = view,
                NormalRewardDef = rewards[level.Level].FirstOrDefault(reward => reward.Type == BattlePassRewardType.Free),
                PremiumRewardDef = rewards[level.Level].FirstOrDefault(reward => reward.Type != BattlePassRewardType.Free),
            };
            _CrossRoadSegments.Add(node);
            if ((node.NormalRewardDef ?? node.PremiumRewardDef) is { } reward)
                view.CatchingPointer().WithHint(Constants.SharedStringKeys.GetItemNameKey(reward.ItemId));
        }

        RecalculateFillValues(width);
        ResetRewardsAndExp();
    }

    public IReadOnlyList<BPCrossRoadSegment> CrossRoadSegments => _CrossRoadSegments;
    public float TargetFill { get; private set; }

    /// <summary>The filled share of the bar. Nodes light up as it passes them, and stay lit until a reset.</summary>
    public float Fill
    {
        get => _Filling.Fill;
        set
        {
            _Filling.Fill = value;
            foreach (var node in _CrossRoadSegments.Where(node => !node.IsGathered && node.View.RectTransform.AnchorMin.X < value))
                node.View.IsLit = true;
        }
    }

    public void SetExperience(int points) => TargetFill = GetFillAmount(points);

    public void ResetRewardsAndExp()
    {
        _CrossRoadSegments.ForEach(node => node.View.IsLit = false);
        Fill = TargetFill = 0;
    }

    /// <summary>Between two nodes the fill runs from the end of one to the start of the next.</summary>
    public float GetFillAmount(int points)
    {
        (int Points, float Fill) from = (0, 0);
        foreach (var node in _CrossRoadSegments)
        {
            if (points < node.LevelDef.RequiredXP)
                return float.Lerp(from.Fill, node.StartValue, Maths.InverseLerp(from.Points, node.LevelDef.RequiredXP, points));
            from = (node.LevelDef.RequiredXP, node.EndValue);
        }

        return points > from.Points ? 1 : from.Fill;
    }

    protected override void OnLateFrame()
    {
        if (MathF.Abs(Fill - TargetFill) >= NearEnough)
            Fill = Maths.Lerp(Fill, TargetFill, Maths.Clamp01(FrameSeconds * FillDamping));
    }

    void RecalculateFillValues(float width)
    {
        foreach (var node in _CrossRoadSegments)
        {
            float centre = node.View.RectTransform.AnchorMin.X * width;
            node.StartValue = Maths.InverseLerp(0, width, centre - HalfNodeStretch);
            node.EndValue = Maths.InverseLerp(0, width, centre + HalfNodeStretch);
        }

        _CrossRoadSegments.MaxBy(node => node.EndValue)?.EndValue = 1;
    }
}
