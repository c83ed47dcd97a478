using Quill.Signals;
using Quill.UI.Windows;
using TamberLib;
using TamberLib.Progress.BattlePass;
using TamberLib.Trade.Shop;
using Zeph.Pass.Parts;
using Zeph.Shell;
using Zeph.Shop;
using Zeph.UI.Timers;
using Zeph.UI.Windows;
using static Zeph.Localization.Constants.SharedStringKeys;

namespace Zeph.Pass.Dailies;

/// <summary>The page of the day's challenges, in two columns, with the time until the next ones and a button to get these now.</summary>
public sealed class BattlePassChallengeTab : PassWidget
{
    const float HeadHeight = 108, Gap = 12;
    const int Columns = 2;

    [Dependency] readonly BattlePassService _Pass = null!;
    [Dependency] readonly ShopService _ShopService = null!;
    [Dependency] readonly IWindowsService _UIWindowsService = null!;
    [Dependency] readonly ILocalization _Localization = null!;
    [Dependency] readonly SignalBus _SignalBus = null!;

    readonly List<BattlePassQuestWidget> _Quests = [];
    readonly SeasonLevelStrip _Level;
    readonly Countdown _Timer;
    RectTransform[] _Hosts = [];

    public BattlePassChallengeTab(IElement parent) : base(parent)
    {
        var page = this.Box("page").Stretch(MenuPanel.BelowHeader);
        var head = page.Row(24).Along(Anchor.Top, HeadHeight);
        _Level = new SeasonLevelStrip(head);
        ViewButton = head.Button("", icon: "gift").Says("Pass/ViewRewards");
        head.Spacer();
        _Timer = new Countdown(head, sentenceKey: "Pass/NewChallengesIn");
        RefreshButton = head.Button("", AskToRefresh, icon: "reload").Says("Pass/Refresh").WithHint("Pass/RefreshHint");
        RefreshButton.PriceLabel(18).Setup(_ShopService.GetDescriptor(BattlePassModule.RefreshItemId).PriceDescriptor);

        var columns = page.Row(2 * Gap, across: Align.Start).Stretch(new Insets(0, HeadHeight + Gap, 0, 0));
        _Hosts = [.. Enumerable.Range(0, Columns).Select(_ => columns.Column(Gap).Grow())];
        foreach (var host in _Hosts)
            host.Object.Get<LayoutElement>()!.PreferredWidth = 0;

        RefreshWithDailies();
        RefreshWithTrack();
        Listen<BattlePassChallengeRewardClaimedSignal>(claim => CelebrateClaim(claim.ChallengeId));
    }

    /// <summary>Leads to the track while something can be claimed there.</summary>
    public Button ViewButton { get; }

    public Button RefreshButton { get; }

    public BattlePassQuestWidget? GetChallenge(string id) => _Quests.Find(quest => quest.Object.Active && quest.Id == id);

    public override void Refresh()
    {
        _Quests.ShowEach(_Pass.CurrentDailyChallenges, NewQuest, (quest, daily) => quest.Show(daily));

        // The challenges are replaced every day, and also when a new season begins.
        var (nextDay, nextSeason) = (_Pass.NextDailyChallengesRefreshDateTime, _Pass.SeasonEndTime);
        _Timer.CountDownTo(nextSeason < nextDay ? nextSeason : nextDay);
        ViewButton.Shown(_Pass.ClaimableRewards.Count > 0);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();

        // The tab is enabled once before it is connected, when it has no signal bus yet.
        _SignalBus?.FireSignal(new BattlePassChallengesTabOpenedSignal());
    }

    BattlePassQuestWidget NewQuest() => new BattlePassQuestWidget(_Hosts[_Quests.Count % Columns]);

    /// <summary>A claim has no window: it is heard, and its points fly to the level that they fill.</summary>
    void CelebrateClaim(string challengeId)
    {
        if (!IsRunning || GetChallenge(challengeId) is not { } quest)
            return;
        _SignalBus.FireSignal(new ItemPurchasedSoundSignal());
        if (!quest.PaysPoints)
            return;
        var points = this.Icon("pass_point", 64).Rimmed().At(Anchor.Center);
        points.Transform.Position = new Vector3(quest.Rewards.RectTransform.WorldRect.Center, 0);
        ChallengeWidgetInterpolator.FlyAndVanish(points, _Level.RectTransform);
    }

    void AskToRefresh()
    {
        if (!_ShopService.EnoughCurrency(BattlePassModule.RefreshItemId))
        {
            _ShopService.ShowNotEnoughMoney(BattlePassModule.RefreshItemId);
            return;
        }

        var nextForFree = _Pass.NextDailyChallengesRefreshDateTime;
        var price = _ShopService.GetDescriptor(BattlePassModule.RefreshItemId).PriceDescriptor;
        var question = new DialogWindow.SetupData(
            _Localization.Get("Pass/Refresh"), _Localization.Format(RefreshDailyChallengesTitle, price.PriceText),
            _Localization.Get(RefreshDailyChallengesDescription), CancelText: _Localization.Get(CancelText),
            OkText: _Localization.Get("Pass/RefreshNow"));
        DialogWindow.Ask(_UIWindowsService, WindowsParameters.Default with { Only = true }, question, () =>
        {
            // New ones may have come for free while the question was open.
            if (_Pass.NextDailyChallengesRefreshDateTime == nextForFree)
                BuyRefresh(price.WholePrice);
        });
    }

    void BuyRefresh(int price)
    {
        if (_Pass.SeasonEnd || _ShopService.PurchaseItem(BattlePassModule.RefreshItemId, rewardWindow: false) != PurchaseResult.Success)
            return;
        _Pass.RefreshDailys(force: true);
        _SignalBus.FireSignal(new HardCurrencySignal(CurrencyCategory.RefreshBattlePassChallenges, _Pass.CurrentSeasonId, -price));
    }
}
