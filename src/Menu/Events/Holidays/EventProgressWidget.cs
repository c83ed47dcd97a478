using Quill.Toolbox;
using TamberLib.Progress.HolidayEvents;
using Zeph.Cards;
using Zeph.UI.Animations;

namespace Zeph.Events.Holidays;

/// <summary>The track of a holiday: its steps above a bar that fills with the player's points.</summary>
public sealed class EventProgressWidget : Widget, IFillable
{
    public const float BarLevel = 44;

    const float Height = 236, CardHeight = 140, StepGap = 28;
    const float LerpMultiplier = 4;

    readonly List<EventRewardWidget> _RewardWidgets = [];
    readonly List<ItemCardView> _CardViews = [];
    readonly List<(int Cost, float Place)> _Steps = [];
    readonly RectTransform _StepRoot;
    readonly Shape _Filling, _Spark;
    Routine? _Run;

    public EventProgressWidget(IElement parent)
    {
        parent.Box("track").Sized(0, Height).Add(this);
        var bar = this.Plate(Palette.Abyss, 6).Bordered(Palette.Line.WithAlpha(0.2f)).Along(Anchor.Bottom, 12, BarLevel - 6);
        _Filling = bar.Plate(Palette.Signal, 6).Stretch();
        _Spark = bar.Plate(Palette.SignalHi).Sized(96).With(spark => spark.Blend = Blend.Glow);
        _StepRoot = this.Box("steps").Stretch();
    }

    /// <summary>The filled share of the bar, with a spark at its end.</summary>
    public float Fill
    {
        get => _Filling.Fill;
        set
        {
            _Filling.Fill = value;
            _Spark.Shown(value is > 0 and < 1);
            _Spark.RectTransform.AnchorMin = _Spark.RectTransform.AnchorMax = new Vector2(value, 0.5f);
        }
    }

    /// <summary>The share of the bar that these points fill. It grows evenly from the place of one step to that of the next.</summary>
    public static float ShareOf(int points, IEnumerable<(int Cost, float Place)> steps)
    {
        (int Cost, float Place) last = (0, 0);
        foreach (var step in steps)
        {
            if (points <= step.Cost)
                return float.Lerp(last.Place, step.Place, (points - last.Cost) / Math.Max(1f, step.Cost - last.Cost));
            last = step;
        }

        return 1;
    }

    /// <summary>Each step gets as much of the width as its cards need.</summary>
    public void Setup(ILookup<int, HolidayRewardDef> steps, ItemCardViewService cards)
    {
        cards.PushAll(_CardViews);
        _StepRoot.ClearChildren(immediate: true);
        _RewardWidgets.Clear();
        _Steps.Clear();

        List<float> widths = [];
        List<string> rewards = [.. steps.SelectMany(step => step).Select(row => row.ItemId)];
        foreach (var step in steps)
        {
            var widget = new EventRewardWidget(_StepRoot, step.Key);
            var views = step
                .Select(row => cards.Pop(row.ItemId, widget.ItemsViewHost, count: row.Count, delivery: rewards).WithHeight(CardHeight))
                .ToList();
            widget.Cards = views;
            _CardViews.AddRange(views);
            _RewardWidgets.Add(widget);
            widths.Add(StepGap + views.Sum(view => view.RectTransform.OwnSize.X));
        }

        foreach (var (index, widget) in _RewardWidgets.Index())
        {
            float place = (widths.Take(index).Sum() + widths[index] / 2) / widths.Sum();
            widget.RectTransform.AnchorMin = widget.RectTransform.AnchorMax = new Vector2(place, 0);
            _Steps.Add((widget.TargetPoints, place));
        }
    }

    /// <param name="force">Fills the bar at once instead of gradually.</param>
    public void Refresh(HolidayEventService holiday, bool force)
    {
        // The player's points are shown at the highest claimable step, or else at the next one to reach.
        var counted = _RewardWidgets.FindLast(widget => holiday.CanClaimReward(widget.TargetPoints))
            ?? _RewardWidgets.Find(widget => !holiday.RewardAlreadyClaimed(widget.TargetPoints));
        foreach (var widget in _RewardWidgets)
        {
            int cost = widget.TargetPoints;
            widget.Refresh(holiday.EventPoints, widget == counted, holiday.CanClaimReward(cost), holiday.RewardAlreadyClaimed(cost));
        }

        float reached = holiday.EventIsCompleted ? 1 : ShareOf(holiday.EventPoints, _Steps);
        this.StopFiberSafe(ref _Run);
        if (force || !IsRunning)
            Fill = reached;
        else
            _Run = Start(SliderAnimation.AnimateRoutine(this, reached, LerpMultiplier));
    }
}
