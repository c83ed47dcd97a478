using TamberLib.Tables;
using TamberLib.Trade.Offers;

namespace Zeph.Shop;

/// <summary>All that a screen shows of an offer.</summary>
/// <param name="Pack">The first of its packs, which is the one that is sold.</param>
public sealed record Offer(OfferDef Def, OfferType Type, IAPPurchaseDescriptor Pack, DateTime End)
{
    const decimal Percent = 100;

    public string Id => Def.Id;

    public IAPPriceDescriptor Price => Pack.PriceDescriptor;

    /// <summary>Null without a discount.</summary>
    public IAPPriceDescriptor? OldPrice =>
        Def.LastPriceMultiplier > 0 ? IAPShopDataService.GenerateFakePrice(Price, (decimal)Def.LastPriceMultiplier / Percent) : null;

    /// <summary>What is in the pack, less the tokens of a holiday, which have a ribbon of their own.</summary>
    public List<(string ItemId, int Count)> Goods =>
    [
        .. Pack.Def.PackDefs.Where(line => line.ItemId != CurrencyConstants.HolidayCurrencyItemId)
            .Select(line => (line.ItemId, line.Count)),
    ];
}
