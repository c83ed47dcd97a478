/*
 * Lays out the current pool of daily gifts and lets the player claim the next one. Build makes the
 * fixed frame, InitializeWindow fills it with a DailyRewardWidget for each day, and Refresh sets
 * what depends on the claim state: tags, buttons, timer and texts. Refresh runs after filling,
 * after a claim, and from OnFrame when the claim button no longer matches the service.
 * _RewardViews holds the days in pool order with the finale last, and both the day numbers and the
 * paid-out note rely on that order.
 */
using Quill.Toolbox;
using Quill.UI.Windows;
using TamberLib;
using TamberLib.Progress.DailyRewards;
using Zeph.Cards;
using Zeph.Profile.Inventory;
using Zeph.UI.Timers;
using Zeph.UI.Windows;

namespace Zeph.Events.Daily;

/// <summary>The gifts of the first days, with the last one shown large. Closing the window also takes a gift that is ready.</summary>
[Window("DailyRewardWindow")]
public sealed class DailyRewardWindow : ZephWindowBase<bool, DailyRewardWindow.SetupData>
{
    const float Width = 1160, FinaleWidth = 540, FinaleCardHeight = 220;
    const int DaysInRow = 3;

    [Dependency] readonly DailyRewardService _DailyRewardService = null!;
    [Dependency] readonly ItemCardViewService _ItemCardViewService = null!;
    [Dependency] readonly InventoryService _InventoryService = null!;
    [Dependency] readonly TextIconRegister _TextIcons = null!;
    [Dependency] readonly ILocalization _Localization = null!;

    readonly List<(DailyRewardDef Def, DailyRewardWidget View)> _RewardViews = [];
    readonly List<ItemCardView> _Views = [];
    RectTransform _Days = null!, _Finale = null!, _Waiting = null!;
    Text _DaysText = null!, _FinalRewardText = null!, _PaidOut = null!, _TimeToFinale = null!;
    Shape _FinaleBack = null!;
    Sunburst _Rays = null!;
    Countdown _BottomTimer = null!;
    Button _Done = null!;

    public Button ClaimButton { get; private set; } = null!;
    public RectTransform RewardsRoot { get; private set; } = null!;
    public IEnumerable<DailyRewardTag> Tags => _RewardViews.Select(day => day.View.Tag);

    protected override Button EnterButton => ClaimButton.Object.Active ? ClaimButton : _Done;

    public DailyRewardTag GetTag(DailyRewardDef def)
    {
        if (def.Step <= _DailyRewardService.LastStep)
            return DailyRewardTag.Claimed;
        // Only the next gift can be Available, and only once it can be claimed; later days are
        // Next as well. With LastStep 2 and step 3 ready as the next gift, step 2 is Claimed, 3 is
        // Available and 4 is Next.
        return _DailyRewardService.CanClaimReward && def == _DailyRewardService.NextReward ? DailyRewardTag.Available : DailyRewardTag.Next;
    }

    protected override void Build()
    {
        var frame = this.Window("", Width, CloseWindow);
        frame.Title.Says("Window/DailyRewardWindow/Title");
        _DaysText = frame.Body.Paragraph("");
        RewardsRoot = frame.Body.Row(32, across: Align.Stretch);
        _Days = RewardsRoot.Column(20, new Insets(0, 16), Align.Center).Grow();

        _FinaleBack = RewardsRoot.Plate(Palette.Ink850, Metrics.PanelCorner).Sized(FinaleWidth, 0).AsColumn(12, 24, Align.Center);
        var light = _FinaleBack.Box("light").Stretch().Add(new Mask { Radius = Metrics.PanelCorner });
        _Rays = light.Box("rays").Sized(1000).Add(new Sunburst { HasSparks = false });
        _Finale = _FinaleBack.Column(across: Align.Center);
        _FinalRewardText = _FinaleBack.Paragraph("", TextStyle.PanelTitle, Palette.TextHi).Aligned(TextAlign.Center);
        _PaidOut = _FinaleBack.Paragraph("", TextStyle.Body, Palette.TextHi).Aligned(TextAlign.Center).Shown(false);
        _TimeToFinale = _FinaleBack.Label("", TextStyle.Body, Palette.TextMid).Aligned(TextAlign.Center);

        _Waiting = frame.Footer.Row(12).Grow();
        _Waiting.Label("", TextStyle.Row, Palette.TextMid).Says("Window/DailyRewardWindow/NextGift");
        _BottomTimer = new Countdown(_Waiting);
        _Done = frame.Footer.Button("", CloseWindow).Says(Constants.SharedStringKeys.CloseText);
        ClaimButton = frame.Footer.Button("", ClaimReward, ButtonKind.Primary, "gift").Says("Window/DailyRewardWindow/Claim");
    }

    protected override void InitializeWindow(SetupData setupData)
    {
        // A cached window can be filled more than once, so the old days go first. AddDay numbers
        // by the length of this list: with seven entries left over, the first day would be
        // numbered 8.
        _RewardViews.Clear();
        _Days.ClearChildren(immediate: true);
        _Finale.ClearChildren(immediate: true);
        var pool = _DailyRewardService.GetRewardPools();
        _DaysText.Says("Window/DailyRewardWindow/Days", pool.Count);
        _FinaleBack.Shown(pool.Count > 0);
        // Matches only a pool with at least one day, so an empty pool gets neither rows nor a
        // finale.
        if (pool is [.., var last])
        {
            // Seven days give two rows of three, and the seventh is kept for the finale.
            foreach (var days in pool.SkipLast(1).Chunk(DaysInRow))
            {
                var row = _Days.Row(16);
                foreach (var day in days)
                    AddDay(row, day, ItemCardViewService.DefaultMediumHeight);
            }
            AddFinale(last);
        }

        Refresh();
    }

    protected override void OnFrame()
    {
        _Rays.Seconds += FrameSeconds;
        // Catches the moment a gift becomes ready while the window is open. The button's own
        // visibility serves as the remembered state, so frames without a change skip the refresh.
        if (IsInFront && ClaimButton.Object.Active != _DailyRewardService.CanClaimReward)
            Refresh();
    }

    /// <summary>
    /// When no gift is ready, as after a claim by button, TryClaimDailyReward takes nothing and
    /// merely renews the reminder.
    /// </summary>
    protected override void OnWindowClose() => _DailyRewardService.TryClaimDailyReward();

    protected override void OnFadedOut() => _ItemCardViewService.PushAll(_Views);

    void AddFinale(DailyRewardDef last)
    {
        AddDay(_Finale, last, FinaleCardHeight);
        var tint = _ItemCardViewService.TintOf(last.ItemId);
        _FinaleBack.BlendedTo(Color.Lerp(Palette.Ink850, tint, 0.25f)).Bordered(tint.WithAlpha(0.4f));
        _Rays.Color = tint.WithAlpha(0.55f);
        string name = _Localization.Get(Constants.SharedStringKeys.GetItemNameKey(last.ItemId));
        _FinalRewardText.Says(Constants.DailyRewardWindow.FinalRewardDescription, name);
    }

    /// <summary>
    /// The number is read before the new entry is added, so the first day gets 1. The callback runs
    /// inside the widget's constructor and also records the card in _Views, for OnFadedOut to hand
    /// back.
    /// </summary>
    void AddDay(IElement parent, DailyRewardDef def, float cardHeight) => _RewardViews.Add((def, new DailyRewardWidget(
        parent, _RewardViews.Count + 1, host =>
        {
            _Views.Add(_ItemCardViewService.Pop(def.ItemId, host, count: def.ItemCount).WithHeight(cardHeight));
            return _Views[^1];
        })));

    void Refresh()
    {
        foreach (var (def, view) in _RewardViews)
            view.Refresh(GetTag(def));
        if (_DailyRewardService.HasUnclaimedRewards && _RewardViews is [.., var (finale, _)])
            _PaidOut.SaysIfPaidOut(finale.ItemId, finale.ItemCount, _InventoryService, _TextIcons);
        else
            _PaidOut.Shown(false);

        // Read once, so that exactly one of the two buttons is shown and that same one is
        // selected.
        bool canClaim = _DailyRewardService.CanClaimReward;
        ClaimButton.Shown(canClaim);
        _Done.Shown(!canClaim);
        (canClaim ? ClaimButton : _Done).Select();
        _Waiting.Shown(!canClaim && _DailyRewardService.HasUnclaimedRewards);
        _BottomTimer.CountDownTo(_DailyRewardService.NextStepTime);

        // With three gifts left and the next in five hours, this is five hours plus two of the
        // module's day lengths. It is zero when only the finale is left and its time has come, and
        // the line is then hidden.
        var wait = _DailyRewardService.TimeToLastReward;
        string time = wait.FormatTime(_Localization, displayedItems: 2, TimeDisplayStart.Day, TimeDisplayStart.Minute, " ");
        _TimeToFinale.Shown(_DailyRewardService.HasUnclaimedRewards && wait > TimeSpan.Zero)
            .Says("Window/DailyRewardWindow/TimeToFinale", time);
    }

    void ClaimReward()
    {
        _DailyRewardService.TryClaimDailyReward();
        Refresh();
    }

    public sealed record SetupData;
}
