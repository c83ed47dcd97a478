using TamberLib.Progress.BattlePass;
using TamberLib.Tables;
using Zeph.Events;
using Zeph.Pass.Parts;
using Zeph.Profile.Inventory;

namespace Zeph.Pass.Windows;

/// <summary>The two passes, each with its price and with what it brings next. Rewards that everybody gets are left out.</summary>
public sealed class BattlePassPurchaseItemsView : PassWidget
{
    public const float WindowWidth = 1200;

    /// <summary>In square cards; a ship's card counts as two.</summary>
    const int PlacesInLine = 8;

    const int LevelsAhead = 10;
    const float CardHeight = 130;

    [Dependency] readonly BattlePassService _Pass = null!;
    [Dependency] readonly InventoryService _InventoryService = null!;
    [Dependency] readonly ShipService _ShipService = null!;

    readonly RectTransform _Season;

    public BattlePassPurchaseItemsView(IElement parent) : base(parent)
    {
        this.AsColumn(12);

        // They are those of the premium pass, which elite includes.
        var perks = this.Row(32, new Insets(0, 0, 0, 4)).Shown(!_Pass.HasPremium);
        foreach (string key in BattlePassService.PurchasePerkKeys)
        {
            var perk = perks.Row(8);
            perk.Icon("check", 20, Palette.Good);
            perk.Label("", TextStyle.Row).Says(key);
        }

        _Season = this.Row(24);
        this.Label("", TextStyle.Label, Palette.TextMid).Says("Pass/BuyWindow/Coming", LevelsAhead);
        Premium = BuildPass();
        Elite = BuildPass();
    }

    public PassForSale Premium { get; }
    public PassForSale Elite { get; }

    int LastListedLevel => _Pass.CurrentLevel + LevelsAhead;

    /// <summary>The first items that fit into a line, and how many are left over. The number of the rest takes a place too.</summary>
    public static (List<T> Placed, int More) Arrange<T>(IReadOnlyList<T> items, Func<T, int> placesOf)
    {
        int free = items.Sum(placesOf) > PlacesInLine ? PlacesInLine - 1 : PlacesInLine;
        List<T> placed = [];
        foreach (var item in items)
        {
            free -= placesOf(item);
            if (free < 0)
                break;
            placed.Add(item);
        }

        return (placed, items.Count - placed.Count);
    }

    /// <summary>Only the elite pass shows its discount. A pass that the player already has is not offered.</summary>
    public void Setup(BattlePassPackDescriptor premium, BattlePassPackDescriptor elite, Action<BattlePassPackDescriptor> buy)
    {
        ShowSeason();
        Premium.Offer.Setup(BattlePassRewardType.Premium, premium with { Discount = 0 }, () => buy(premium));
        Premium.Root.Shown(!_Pass.HasPremium);
        Show(Premium, RewardsOf(BattlePassRewardType.Premium));

        Elite.Offer.Setup(BattlePassRewardType.Elite, elite, () => buy(elite));
        Elite.Root.Shown(!_Pass.HasElite);
        var inPack = _Pass.ContentsOf(elite.ShopPackId)
            .FindAll(item => item.ItemId is not (ItemConstants.TokenBattlePassEliteId or CurrencyConstants.HolidayCurrencyItemId));
        if (inPack.Find(item => _Pass.IsLevels(item.ItemId)) is { Count: > 0 and var levels })
            Elite.Offer.Note.Says("Pass/Opens/EliteAndLevels", _Pass.CurrentLevel + levels);

        Show(Elite, [.. inPack, .. RewardsOf(BattlePassRewardType.Elite)]);
    }

    PassForSale BuildPass()
    {
        var root = this.Plate(Palette.Abyss.WithAlpha(0.45f), Metrics.PanelCorner).AsColumn(12, new Insets(0, 0, 0, 14));
        return new PassForSale(root, new PassPackRow(root), new RewardCards(root.Row(padding: new Insets(24, 0)), CardHeight));
    }

    /// <summary>Shows the season's featured rewards with their levels, if they are too far ahead for the lists below.</summary>
    void ShowSeason()
    {
        var famous = _Pass.AllCurrentSeasonRewards.Where(reward =>
            reward.IsFeatured && reward.Level > LastListedLevel && !_Pass.CanClaimReward(reward, reward.Level)
            && _Pass.AsReceived(reward).ItemId == reward.ItemId).ToList();
        _Season.Shown(famous.Count > 0);
        foreach (var reward in famous)
        {
            var place = _Season.Row(12).Grow();
            new RewardCards(place, CardHeight).Show([(reward.ItemId, reward.Count)]);
            place.Paragraph("", TextStyle.Row, PassKit.ColorOf(reward.Type)).Grow()
                .Says("Pass/RewardOfLevel/" + reward.Type, reward.Level);
        }
    }

    void Show(PassForSale pass, IReadOnlyList<(string ItemId, int Count)> items)
    {
        var (placed, more) = Arrange(items, item => _ShipService.CheckCompatability(item.ItemId) ? 2 : 1);
        pass.Cards.Show(placed);
        if (more > 0)
            pass.Cards.Plate(Palette.Ink700, Contour.Card).Sized(CardHeight).Label("", TextStyle.Figure(32)).Says("Pass/More", more);
    }

    /// <summary>The rewards that only this pass unlocks, the best first.</summary>
    IReadOnlyList<(string ItemId, int Count)> RewardsOf(BattlePassRewardType type)
    {
        var coming = _Pass.AllCurrentSeasonRewards
            .Where(reward => reward.Type == type && reward.Level <= LastListedLevel && !_Pass.RewardCollected(reward.Id))
            .Select(_Pass.AsReceived);
        return RewardItemUtils.PrepareItems(coming.AsItems(), _InventoryService, sort: true, stack: true);
    }
}

/// <summary>A pass with its price, and below it the cards of what it brings.</summary>
public sealed record PassForSale(Shape Root, PassPackRow Offer, RewardCards Cards)
{
    public Button BuyButton => Offer.BuyButton;
}
