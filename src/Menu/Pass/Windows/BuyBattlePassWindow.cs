/*
 * Holds the shared base of the windows that sell passes, and two windows on top of it. Each
 * window's InitializeWindow sets title and end time and then calls ShowPacks, which picks a
 * premium and an elite pack and puts them into a BattlePassPurchaseItemsView. A click there runs
 * Buy, and a delivered purchase reaches the window through OnBought, where it closes with its own
 * kind of result. The two differ in how they find the offer and in that result.
 */
using Quill.Extensions;
using Quill.UI.Windows;
using TamberLib.Tables;
using TamberLib.Trade.Offers;
using Zeph.Shop;

namespace Zeph.Pass.Windows;

/// <summary>What the two windows that sell a pass share.</summary>
public abstract class PassSaleWindow<TResult, TSetupData> : SeasonSaleWindow<TResult, TSetupData>
{
    [Dependency] readonly OffersService _OffersService = null!;
    [Dependency] readonly ShopService _ShopService = null!;

    /// <summary>
    /// Null until ShowPacks has run, which happens in InitializeWindow and not in Build.
    /// </summary>
    public BattlePassPurchaseItemsView ItemsView { get; private set; } = null!;

    protected WindowFrame Frame { get; private set; } = null!;
    protected OffersService Offers => _OffersService;

    protected override void Build() => Frame = BuildFrame(BattlePassPurchaseItemsView.WindowWidth);

    /// <summary>Without an offer, or for a pass that the offer lacks, the usual pack is sold.</summary>
    protected void ShowPacks(string? offerId)
    {
        var packs = offerId is null ? [] : Offers.GetOfferContents(offerId).Select(content => content.ShopId).ToList();
        // A pack that holds both tokens counts as elite, so it must not be taken for the premium
        // one as well.
        string? premium = packs.Find(pack => Holds(pack, ItemConstants.TokenBattlePassId) && !IsElite(pack));
        string? elite = packs.Find(IsElite);
        // Applies to packs found in the offer; a usual pack that fills a gap below gets 0 and so
        // shows no sale.
        int discount = offerId is null ? 0 : (int)Offers.GetOfferDef(offerId)!.LastPriceMultiplier;
        ItemsView = new BattlePassPurchaseItemsView(Frame.Body);
        ItemsView.Setup(
            premium is null ? new(ItemConstants.TokenBattlePassId, 0) : new(premium, discount),
            elite is null ? new(ItemConstants.TokenBattlePassEliteId, 0) : new(elite, discount),
            pack => Buy(pack.ShopPackId));
    }

    protected abstract void OnBought(string packId);

    bool IsElite(string packId) => Holds(packId, ItemConstants.TokenBattlePassEliteId);

    /// <summary>
    /// A pack without a purchase definition counts as not holding the item, so it is passed over
    /// instead of throwing.
    /// </summary>
    bool Holds(string packId, string itemId) => _ShopService.GetPurchaseDef(packId)?.PackDefs.Any(line => line.ItemId == itemId) ?? false;

    void Buy(string packId) =>
        Pass.InitiateBattleBassPurchase(isDelivered => OnAnswer(packId, isDelivered), onSeasonEnd: false, IsElite(packId), packId);

    /// <summary>
    /// The pack id travels along with the answer, because OfferBattlePassWindow needs it for its
    /// result.
    /// </summary>
    void OnAnswer(string packId, bool isDelivered)
    {
        if (isDelivered)
            OnBought(packId);
    }
}

/// <summary>Sells the premium and the elite pass, at the prices of an offer while one runs.</summary>
[Window("BattlePassPurchaseWindow")]
public sealed class BuyBattlePassWindow : PassSaleWindow<bool, object?>
{
    protected override void InitializeWindow(object? setup)
    {
        Frame.Title.Says("Pass/BuyWindow/Title", Pass.CurrentSeasonName);
        SetEnd(Pass.SeasonEndTime);
        // Of several running pass offers, the one with the highest priority wins. With none, MaxBy
        // gives null, and ShowPacks falls back to the usual packs.
        ShowPacks(Offers.CommonOffers.Where(offer => offer.Type == OfferType.BattlePass).MaxBy(offer => offer.Def.Priority)?.Def.Id);
    }

    protected override void OnBought(string packId) => CloseWith(true);
}

/// <summary>Sells the passes in an offer with a time limit.</summary>
[Window("OfferBattlePassWindow")]
public sealed class OfferBattlePassWindow : PassSaleWindow<OfferWindowResult, OfferWindowSetupData>
{
    protected override void InitializeWindow(OfferWindowSetupData setup)
    {
        Frame.Title.Says(Offers.GetOfferDef(setup.OfferId)!.TitleLocalizationKey);
        // Prepared in advance, so that closing without a purchase reports a cancel. It names the
        // offer's first pack, and First needs the offer to have at least one.
        Result = new OfferWindowResult(Offers.GetOfferContents(setup.OfferId).First().ShopId, OfferWindowResultType.Cancel);
        var offerEnd = Offers.GetOfferEnd(setup.OfferId);
        // The earlier end counts: an offer with three days left in a season with two left shows
        // two.
        SetEnd(offerEnd < Pass.SeasonEndTime ? offerEnd : Pass.SeasonEndTime);
        ShowPacks(setup.OfferId);
    }

    protected override void OnBought(string packId) => CloseWith(new OfferWindowResult(packId, OfferWindowResultType.Purchase));
}
