/*
 * Runs the scrolling track of a battle pass season and passes on its clicks. Refresh is the way
 * in: it calls CreateView when the season has changed, then gives the line its new target,
 * refreshes the levels and scrolls if the player's level is another than last time. CreateView
 * fits the level widgets, the geometry and the line to the season. The line then sweeps by itself
 * and lights the levels. Choosing a card marks it across the track and raises RewardSelected,
 * while claims are handed on through ClaimRequested.
 */
using Quill.Extensions;
using TamberLib.Progress.BattlePass;
using Zeph.Pass.Parts;
using Zeph.Profile.Inventory;

namespace Zeph.Pass.Track;

/// <summary>The track: a strip with a widget for each level of the season, which scrolls sideways.</summary>
public sealed class BattlePassRewardsController : PassWidget
{
    const float EndMargin = 20, ArrowSize = 48, ArrowMargin = 12, PageShare = 0.8f;

    /// <summary>When the track is first shown, the line sweeps over about this many levels.</summary>
    const int LevelsSwept = 3;

    [Dependency] readonly BattlePassService _Pass = null!;
    [Dependency] readonly ShipService _ShipService = null!;

    readonly List<BattlePassRewardLevelWidget> _Widgets = [];
    readonly RectTransform _Strip;
    readonly BattlePassRewardLineWidget _Line;
    readonly Button _Earlier, _Later;
    /// <summary>
    /// The widgets in use for this season, a leading part of _Widgets, which may hold more from a
    /// longer season.
    /// </summary>
    List<BattlePassRewardLevelWidget> _Levels = [];
    TrackGeometry _Geometry = null!;
    string? _SeasonId;
    /// <summary>
    /// The player's level at the last scroll; -1 means that the next refresh has to place the view
    /// afresh.
    /// </summary>
    int _LevelScrolledFor = -1;

    public BattlePassRewardsController(IElement parent) : base(parent)
    {
        RewardScroll = this.Scroll(Axis.Horizontal).Stretch(new Insets(ArrowMargin + ArrowSize, 0));
        RewardScroll.Viewport.Object.Get<Mask>()!.Softness = new Vector2(EndMargin, 0);
        RewardScroll.Changed += _ => ShowArrows();
        _Strip = RewardScroll.Content.AsRow(padding: new Insets(EndMargin, 0), across: Align.Stretch).Row(across: Align.Stretch);
        _Line = new BattlePassRewardLineWidget(_Strip).At(Anchor.TopLeft);
        _Earlier = Arrow("chevron_left", Anchor.TopLeft, -1).WithHint("Pass/EarlierLevels");
        _Later = Arrow("chevron_right", Anchor.TopRight, 1).WithHint("Pass/LaterLevels");
        RefreshWithTrack();
    }

    public event Action<BattlePassRewardDef>? RewardSelected;
    public event Action<BattlePassRewardLevelWidget>? ClaimRequested;

    public ScrollView RewardScroll { get; }

    public BattlePassRewardLevelWidget? GetLevelRewardController(int level) => _Levels.Find(widget => widget.Level == level);

    public override void Refresh()
    {
        bool isNew = _SeasonId != _Pass.CurrentSeasonId;
        if (isNew)
            CreateView();
        // A season without levels to show has no geometry of its own, so nothing below may run.
        if (_Levels.Count == 0)
            return;
        _Line.Target = _Geometry.GetSliderValue(_Pass.CurrentBPExperience);
        _Levels.ForEach(level => level.Refresh());
        // Aims one level past the current one, to show what comes next: level 7 scrolls to 8, and
        // the highest level stays where it is. The view jumps for a new season or after being
        // disabled, and glides otherwise.
        if (isNew || _LevelScrolledFor != _Pass.CurrentLevel)
            ScrollToLevel(Math.Min(_Pass.CurrentLevel + 1, _Pass.MaxLevel), atOnce: isNew || _LevelScrolledFor < 0);
        _LevelScrolledFor = _Pass.CurrentLevel;
    }

    /// <summary>Brings the level into the middle of the view, as far as the ends of the track allow.</summary>
    public void ScrollToLevel(int level, bool atOnce = false)
    {
        // Levels without rewards have no widget, so the nearest one below is taken: with widgets
        // for 1, 3 and 5, level 4 leads to 3. A level before the first gives -1, which becomes 0.
        // This relies on ascending order.
        int index = Math.Max(0, _Levels.FindLastIndex(widget => widget.Level <= level));
        // The viewport's size is read on the next line, so a pending layout must be done first.
        RectTransform.RebuildLayoutNow();
        // Half the viewport is taken off to centre the level: a centre at 900 in a viewport of 800
        // gives 20 + 900 - 400 = 520.
        var offset = new Vector2(EndMargin + _Geometry.CentreOf(index) - RewardScroll.Viewport.Size.X / 2, 0);
        if (atOnce)
            RewardScroll.Offset = offset;
        else
            RewardScroll.GlideTo(offset);
        ShowArrows();
    }

    /// <summary>
    /// Makes the track jump to the player's level when it is next refreshed, instead of gliding
    /// there from an old position.
    /// </summary>
    protected override void OnDisabled() => _LevelScrolledFor = -1;

    Button Arrow(string icon, Anchor corner, int direction) => this
        .IconButton(icon, () => Page(direction), ArrowSize)
        .At(corner, ArrowMargin, BattlePassRewardLevelWidget.LineFromTop - ArrowSize / 2);

    /// <summary>
    /// Moves by 0.8 of the visible width, so a fifth of the old view stays in sight.
    /// </summary>
    void Page(int direction) =>
        RewardScroll.GlideTo(RewardScroll.Offset + new Vector2(direction * PageShare * RewardScroll.Viewport.Size.X, 0));

    void ShowArrows()
    {
        // Within 20 units of an end the arrow is already off, since just the margin is left there.
        _Earlier.Interactable = RewardScroll.Offset.X > EndMargin;
        _Later.Interactable = RewardScroll.Offset.X < RewardScroll.Range.X - EndMargin;
    }

    void CreateView()
    {
        // Stored before the early return below, so a season without levels is not built again at
        // each refresh.
        _SeasonId = _Pass.CurrentSeasonId;
        var rewards = _Pass.AllCurrentSeasonRewardsByLevel;
        var levels = _Pass.Levels.Where(level => rewards.Contains(level.Level)).ToList();
        _Widgets.ShowEach(
            levels, NewLevelWidget, (widget, level) => widget.Sized(WidthOf(level), 0).Setup(level, [.. rewards[level.Level]]));
        _Levels = _Widgets[..levels.Count];
        if (levels.Count == 0)
            return;

        _Geometry = new TrackGeometry(levels.Select(level => (level.RequiredXP, WidthOf(level))));
        int sweptFrom = _Pass.GetLevelRequiredExperience(_Pass.CurrentLevel - LevelsSwept);
        // Must be set before Setup: the line lights a level only if the target has reached it as
        // well, so an old target would light the wrong ones.
        _Line.Target = _Geometry.GetSliderValue(_Pass.CurrentBPExperience);
        // Starts the line at the experience of three levels back without celebration; the rest is
        // swept frame by frame up to the target.
        _Line.Setup(_Levels, _Geometry, _Geometry.GetSliderValue(sweptFrom));
        // The season's last reward is chosen at first, so the track starts with a selection.
        Select(_Pass.AllCurrentSeasonRewards[^1]);

        float WidthOf(BattlePassLevelDef level) =>
            TrackGeometry.LevelWidth(rewards[level.Level].Select(reward => _ShipService.CheckCompatability(reward.ItemId)));
    }

    BattlePassRewardLevelWidget NewLevelWidget()
    {
        // Handlers are attached here and not in CreateView, because widgets are reused and would
        // otherwise report a click several times.
        var widget = new BattlePassRewardLevelWidget(_Strip);
        widget.OnCardClick += Select;
        widget.OnClaimButtonClick += level => ClaimRequested?.Invoke(level);
        return widget;
    }

    void Select(BattlePassRewardDef reward)
    {
        // Goes to all levels, so that the one with the former choice drops its mark.
        _Levels.ForEach(level => level.Select(reward));
        RewardSelected?.Invoke(reward);
    }
}
