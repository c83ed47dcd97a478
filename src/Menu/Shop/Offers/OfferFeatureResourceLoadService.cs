using Quill.Net;
using Zeph.Bundles;
using Zeph.Items;
using Zeph.Items.Records;

namespace Zeph.Shop;

/// <summary>
/// Downloads updated models of an offer's ships and aircraft in the background, so that its window need not wait for them.
/// </summary>
public sealed class OfferFeatureResourceLoadService
{
    [Dependency] readonly BundlePrioritizerService _BundlePrioritizerService = null!;
    [Dependency] readonly AssetBundleService _AssetBundleService = null!;
    [Dependency] readonly OffersService _OffersService = null!;
    [Dependency] readonly ShopService _ShopService = null!;

    public void StartCachingOfferContent(string offerId)
    {
        var goods = _OffersService.GetOfferContents(offerId)
            .SelectMany(content => _ShopService.GetPurchaseDef(content.ShopId)?.PackDefs ?? []);
        var looks = goods.SelectMany(line => WithWhatItCarries(line.ItemId)).Select(pawn => BundleBuilder.ModelOf(pawn.MainItemId));
        foreach (string bundle in looks.Where(name => _AssetBundleService.GetSize(name) > 0))
            _BundlePrioritizerService.AddBundleForCache(bundle, CachingPriority.LowMedium);
    }

    /// <summary>The item and the units that it carries. Empty for an item without a model to update, such as a gun.</summary>
    static IEnumerable<PawnItem> WithWhatItCarries(string itemId) => ItemCatalogue.Shipped.Find(itemId) switch
    {
        ShipItem ship => ship.Slots.Select(slot => ItemCatalogue.Shipped.Find(slot.DefaultItem ?? "")).Prepend(ship).OfType<PawnItem>(),
        UnitItem unit => [unit],
        _ => [],
    };
}
