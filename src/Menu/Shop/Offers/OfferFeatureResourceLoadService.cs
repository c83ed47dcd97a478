using VantorDI;
using Zeph.Bundles;
using Zeph.Profile.Inventory;
using static TamberLib.Inventory.InventoryItemSubtype;

namespace Zeph.Shop;

/// <summary>Has the models of an offer's items downloaded in the background, so that its window need not wait for them.</summary>
public sealed class OfferFeatureResourceLoadService
{
    static readonly string[] _UnitAndLaunchers = ["", "pawn-launcher_", "landing-launcher_str_", "landing-launcher_hel_"];

    [Dependency] readonly ShipSlotsEquipmentService _Equipment = null!;
    [Dependency] readonly InventoryService _InventoryService = null!;
    [Dependency] readonly BundlePrioritizerService _Downloads = null!;
    [Dependency] readonly AssetBundleService _Bundles = null!;
    [Dependency] readonly OffersService _OffersService = null!;
    [Dependency] readonly ShopService _ShopService = null!;

    public void StartCachingOfferContent(string offerId)
    {
        var missing = BundlesOfOffer(offerId).Where(name => _Bundles.GetSize(name) > 0);
        foreach (string bundle in missing)
            _Downloads.AddBundleForCache(bundle, CachingPriority.LowMedium);
    }

    static string ModelOf(string templateId) => templateId + "_model";

    IEnumerable<string> BundlesOfOffer(string offerId) => _OffersService.GetOfferContents(offerId)
        .SelectMany(content => _ShopService.GetPurchaseDef(content.ShopId)?.PackDefs ?? [])
        .SelectMany(line => BundlesOfItem(line.ItemId));

    IEnumerable<string> BundlesOfItem(string id) => _InventoryService.GetItemSubtype(id) switch
    {
        >= Turret and <= AutoCannon or UnguidedTorpedo => [ModelOf(id)],
        >= Helicopter and <= Bomber or Landing or Vtol => _UnitAndLaunchers.Select(prefix => ModelOf(prefix + id)),
        Ship => _Equipment.GetPawnStateByModelId(id, tryGetState: false)
            .Select(place => place.Slot.DefaultItem).Prepend(id).Select(ModelOf),
        Camouflage => [id],
        _ => [],
    };
}
