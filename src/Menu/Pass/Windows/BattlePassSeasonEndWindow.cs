/*
 * Leads the player through the end of a season in one window with up to two pages.
 * InitializeWindow builds the body and shows the claimable rewards, or goes straight to OfferPass
 * when nothing is due and the player has no pass. Claim moves from the first page to the offer, or
 * closes for a pass holder. Both pages share the caption, the cards and the scroll view, which
 * Show refills. No reward is paid here: the window hands a list back through Result.
 */
using Quill.UI.Windows;
using TamberLib.Progress.BattlePass;
using TamberLib.Tables;
using Zeph.Events;
using Zeph.Pass.Parts;
using Zeph.Profile.Inventory;
using Zeph.Shop;

namespace Zeph.Pass.Windows;

/// <summary>
/// Ends a season: shows first what can still be claimed, then, to a player without the pass, what it would still bring. However the window
/// is closed, everything that is due is paid afterwards; its result lists those rewards.
/// </summary>
[Window("BattlePassCompleteWindow")]
public sealed class BattlePassSeasonEndWindow : WindowBase<List<BattlePassRewardDef>, object?>
{
    const int Percent = 100;
    const int LevelsBetweenNodes = 8;
    const float BannerHeight = 200, CardHeight = 160, ScrollBarRoom = 18, BarWidth = 976;

    [Dependency] readonly BattlePassService _Pass = null!;
    [Dependency] readonly InventoryService _InventoryService = null!;
    [Dependency] readonly ShopService _ShopService = null!;

    WindowFrame _Frame = null!;
    Text _Caption = null!;
    ScrollView _Scroll = null!;
    RewardCards _Cards = null!;
    PassPackRow _Offer = null!;
    Button _Decline = null!;

    public Button ClaimButton { get; private set; } = null!;
    public Button PurchaseButton => _Offer.BuyButton;

    /// <summary>
    /// Follows the page: the claim button while it is active, and the decline button once OfferPass
    /// has hidden it.
    /// </summary>
    protected override Button? EnterButton => ClaimButton.Object.Active ? ClaimButton : _Decline;

    protected override void Build()
    {
        _Frame = this.Window("", 1040, CloseWindow);
        _Frame.Title.Says("Pass/End/Title");
        _Decline = _Frame.Footer.Button("", CloseWindow).Says("Pass/End/NextSeason").Shown(false);
        ClaimButton = _Frame.Footer.Button("", Claim, ButtonKind.Primary, "gift").Says("Pass/Claim");
    }

    protected override void InitializeWindow(object? setup)
    {
        var banner = new SeasonBanner(_Frame.Body).Sized(0, BannerHeight);
        banner.Line.Says("Pass/End/Reached", _Pass.CurrentLevel, _Pass.MaxLevel);
        // The last reward in the service's list is put on show; a season without rewards passes
        // null.
        banner.ShowReward(_Pass.AllCurrentSeasonRewards.LastOrDefault()?.ItemId);
        ShowWay();
        _Caption = _Frame.Body.Label("", TextStyle.Row);
        _Scroll = _Frame.Body.Scroll(Axis.Horizontal).Sized(0, CardHeight + ScrollBarRoom);
        _Cards = new RewardCards(_Scroll.Content.AsRow(across: Align.Start), CardHeight);
        _Offer = new PassPackRow(_Frame.Body).Shown(false);

        // Set before either page appears, so that closing or declining later still returns what
        // was due at the start.
        Result = _Pass.ClaimableRewards;
        if (Result.Count == 0 && !_Pass.HasPremium)
        {
            OfferPass();
            return;
        }

        Show("Pass/End/Waiting", Result);
        ClaimButton.Select();
    }

    /// <summary>How far the player has come, and what that has paid.</summary>
    void ShowWay()
    {
        // Level 0 has to be excluded by hand, since 0 % 8 is 0 as well; the nodes are levels 8,
        // 16, 24 and so on.
        var nodes = _Pass.Levels.Where(level => level.Level > 0 && level.Level % LevelsBetweenNodes == 0).ToList();
        var bar = new BPProgressBarWidget(_Frame.Body, BarWidth, nodes, _Pass.AllCurrentSeasonRewardsByLevel);
        bar.SetExperience(_Pass.CurrentBPExperience);
        new BPSeasonBankWidget(_Frame.Body);
    }

    void Show(string captionKey, IEnumerable<BattlePassRewardDef> rewards)
    {
        _Caption.Says(captionKey);
        _Cards.Show(RewardItemUtils.PrepareItems(rewards.Select(_Pass.AsReceived).AsItems(), _InventoryService, sort: true, stack: true));
        // Both pages use the same scroll view, so the second would otherwise open at the place
        // where the player left the first.
        _Scroll.Offset = Vector2.Zero;
    }

    /// <summary>
    /// The button pays nothing itself. A pass holder is done here, while others see the offer
    /// first.
    /// </summary>
    void Claim()
    {
        if (_Pass.HasPremium)
            CloseWindow();
        else
            OfferPass();
    }

    void OfferPass()
    {
        int level = _Pass.CurrentLevel;
        // Limited to levels already reached, because these are the premium rewards that buying the
        // pass now would unlock.
        var reached = _Pass.AllCurrentSeasonRewards.Where(reward => reward.Level <= level);
        Show("Pass/End/WithPass", reached.Where(reward => reward.Type == BattlePassRewardType.Premium));
        string packId = BattlePassService.GetPassPurchaseId(onSeasonEnd: true, extra: false);
        _Offer.Shown(true).Setup(BattlePassRewardType.Premium, new BattlePassPackDescriptor(packId, DiscountOf(packId)), Buy);
        // Has to follow Setup, which writes the standard note of the pass into the same text.
        _Offer.Note.Says("Pass/End/OnlyThisSeason");
        ClaimButton.Shown(false);
        _Decline.Shown(true).Select();
    }

    /// <summary>How much less the pack costs than the pass did during the season, in per cent.</summary>
    decimal DiscountOf(string packId)
    {
        decimal usual = PriceOf(ItemConstants.TokenBattlePassId);
        // With a usual price of 10 and a pack at 6, this gives 100 * (1 - 0.6) = 40. A usual price
        // of zero gives 0, which avoids the division and leaves the offer without a sale ribbon.
        return usual > 0 ? Percent * (1 - PriceOf(packId) / usual) : 0;
    }

    decimal PriceOf(string packId) => _ShopService.GetDescriptor(packId).PriceDescriptor.Price;

    void Buy() => _Pass.InitiateBattleBassPurchase(OnAnswer, onSeasonEnd: true, extra: false);

    void OnAnswer(bool isDelivered)
    {
        // Asks the service again instead of using Result, which was filled before the purchase and
        // lacks what the pass has unlocked since. Without delivery the window stays open on the
        // offer.
        if (isDelivered)
            CloseWith(_Pass.ClaimableRewards);
    }
}
