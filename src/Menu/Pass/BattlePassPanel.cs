/*
 * Builds the season screen once and keeps its name, countdown, gold and badges in step with the
 * services. Signals do not update anything themselves: they set _IsStale, and the next shown frame
 * runs Refresh. Opening the screen refreshes it straight away. The pages for rewards and
 * challenges are widgets of their own, and Refresh does not touch them.
 */
using Quill.Signals;
using Quill.UI.Tabs;
using TamberLib.Tables;
using Zeph.Devices;
using Zeph.Pass.Dailies;
using Zeph.Pass.Parts;
using Zeph.Pass.Track;
using Zeph.Profile.Inventory;
using Zeph.Shell;
using Zeph.Shell.Header;
using Zeph.UI.Timers;

namespace Zeph.Pass;

public sealed class BattlePassUIState() : UIState(typeof(BattlePassPanel)), ICoveringUIState;

/// <summary>The screen of the season: its name and time, and a page each for the rewards and the day's challenges.</summary>
public sealed class BattlePassPanel : MenuPanel
{
    const float ScreenHeight = 1080;
    const string GoldId = CurrencyConstants.HardCurrencyItemId;

    [Dependency] readonly BattlePassService _Pass = null!;
    [Dependency] readonly BattlePassPreviewConfigs _Seasons = null!;
    [Dependency] readonly InventoryService _InventoryService = null!;
    [Dependency] readonly InputService _InputService = null!;
    [Dependency] readonly SignalBus _SignalBus = null!;

    /// <summary>
    /// Filled by BuildTabs for each value of the enum; Refresh relies on finding both tabs here.
    /// </summary>
    readonly Dictionary<BattlePassTab, Badge> _Badges = [];
    Shape _Ground = null!;
    Text _SeasonName = null!;
    Countdown _Timer = null!;
    CurrencyWidget _Gold = null!;
    bool _IsStale;

    public TabGroup BattlePassTabGroup { get; private set; } = null!;
    public BattlePassRewardsTab RewardsTab { get; private set; } = null!;
    public BattlePassChallengeTab ChallengeTab { get; private set; } = null!;

    /// <summary>
    /// Tabs and pages are registered under the names of the enum values, so these names are the
    /// ids.
    /// </summary>
    public void Select(BattlePassTab tab, bool immediate) => BattlePassTabGroup.SetSelectedTab(tab.ToString(), immediate);

    protected override void Build(RectTransform body)
    {
        _Ground = body.Plate(Palette.Ink900).Stretch();
        _Ground.Add(new WindowWide());
        _Ground.RakedBands(ScreenHeight);
        // Creates BattlePassTabGroup, so it has to come before the pages are added to it.
        BuildTabs(body);
        RewardsTab = BattlePassTabGroup.Page(nameof(BattlePassTab.Rewards), new BattlePassRewardsTab(body).Stretch());
        ChallengeTab = BattlePassTabGroup.Page(nameof(BattlePassTab.Challenges), new BattlePassChallengeTab(body).Stretch());
        ChallengeTab.ViewButton.Clicked += () => Select(BattlePassTab.Rewards, immediate: false);

        var title = OwnHeader(body).Column(across: Align.Start);
        _SeasonName = title.Label("", TextStyle.ScreenTitle);
        _Timer = new Countdown(title, 16, "Pass/TimeLeft");
        _Gold = new CurrencyWidget(body.Row().At(Anchor.TopRight, Margin, 24).Sized(0, 56), GoldId, GameIcons.OfItem(GoldId));
        _Gold.Button.Clicked += () => _SignalBus.FireSignal(new OpenShopSignal(OpenShopSignal.GetShopTabId(GoldId)));

        // These signals stand for what Refresh reads. A new figure there needs its signal here, or
        // it stays old until something else causes a refresh.
        MarkStaleOn<CurrencyChangesSignal>();
        MarkStaleOn<ChallengeUpdatedSignal>();
        MarkStaleOn<BattlePassChallengeClaimedSignal>();
        MarkStaleOn<BattlePassNewDailiesStartedSignal>();
        MarkStaleOn<BattlePassExperienceChangedSignal>();
        MarkStaleOn<BattlePassRewardClaimedSignal>();
        MarkStaleOn<BattlePassPremiumReceivedSignal>();
        MarkStaleOn<BattlePassSeasonChangedSignal>();
    }

    protected override void OnShown() => Refresh(atOnce: true);

    protected override void OnShownFrame()
    {
        // However many signals arrive between two frames, they cost one refresh.
        if (_IsStale)
            Refresh(atOnce: false);
    }

    protected override void ReadKeys()
    {
        BattlePassTabGroup.Step(_InputService.Interface.Step);
        // Goes through the button, so key and click share the same handlers. The selected tab is
        // not checked here.
        if (_InputService.Interface.WantsPlay)
            RewardsTab.ClaimAllButton.Click();
    }

    void MarkStaleOn<TSignal>() => Listen<TSignal>(_ => _IsStale = true);

    void BuildTabs(IElement body)
    {
        BattlePassTabGroup = body.Row(8).At(Anchor.Top, 0, 28).Named("tabs").Add(new TabGroup());
        BattlePassTabGroup.DefaultTabId = nameof(BattlePassTab.Rewards);
        var contour = Contour.Raked(Metrics.RakedCorner);
        // A new enum value gets its tab and badge from this loop, but still needs a page in Build,
        // a count in Refresh and a caption text under its key.
        foreach (var tab in Enum.GetValues<BattlePassTab>())
        {
            var plate = BattlePassTabGroup.Plate(Color.Clear, contour).Sized(0, 48).AsRow(padding: new Insets(40, 0)).Named(tab.ToString());
            var caption = plate.Label("", TextStyle.Row).Says("Pass/Tab/" + tab);
            _Badges[tab] = plate.Badge(0);
            BattlePassTabGroup.Tab(plate, tab.ToString(), contour, lit =>
            {
                // Hover and Selected serve as blend weights. For a selected tab without hover (1
                // and 0) the plate lies 20% of the way from Ink900 to Signal, while border and
                // caption are fully Signal. Hover then changes only the plate, as the selected
                // colour replaces the other two completely.
                var rest = Color.Lerp(Palette.Ink900, Palette.Ink700, lit.Hover);
                plate.Color = Color.Lerp(rest, Palette.Signal, 0.2f * lit.Selected).WithAlpha(0.86f);
                plate.Bordered(Color.Lerp(Palette.Line.WithAlpha(0.2f + 0.4f * lit.Hover), Palette.Signal.WithAlpha(0.7f), lit.Selected));
                caption.Color = Color.Lerp(Color.Lerp(Palette.TextMid, Palette.TextHi, lit.Hover), Palette.Signal, lit.Selected);
            });
        }
    }

    void Refresh(bool atOnce)
    {
        // Cleared first, so that a signal raised during the refresh marks the screen again instead
        // of being lost.
        _IsStale = false;
        // The month is 0 when the season has no definition, and OfMonth wraps it round the list,
        // so 0 takes the first colours.
        _Ground.PaintSeason(_Seasons.OfMonth(_Pass.CurrentSeasonMonth));
        // Without a season the title keeps the text it had, which is empty at first.
        if (_Pass.HasSeason)
            _SeasonName.Says(_Pass.CurrentSeasonNameKey);
        _Timer.CountDownTo(_Pass.SeasonEndTime);
        _Gold.RefreshValue(_InventoryService.GetInventoryItemCount(GoldId), atOnce);
        _Badges[BattlePassTab.Rewards].Count = _Pass.ClaimableRewards.Count;
        _Badges[BattlePassTab.Challenges].Count = _Pass.ClaimableChallenges.Count;
    }
}
