using Quill.Net;
using Quill.Protocol.Configs;
using Quill.Services;
using Zeph.Bundles;
using Zeph.Items;
using Zeph.Items.Records;

namespace Zeph.Presentation;

/// <summary>Fetches and builds the models of the match's ships, and of all that they carry, while the map loads.</summary>
public sealed class GameBundleLoadingObserverService : ILoadableService
{
    [Dependency] readonly ShipConfigs _ShipConfigs = null!;
    [Dependency] readonly AssetBundleResourcesService _AssetBundleResourcesService = null!;

    public void Load()
    {
        var ships = _ShipConfigs.Ships.Select(ship => ship.ShipItemId).Distinct();
        foreach (var ship in ships.Select(ItemCatalogue.Shipped.Find).OfType<ShipItem>())
        {
            _AssetBundleResourcesService.GetAssetBundle(
                BundleBuilder.ModelOf(ship.Id), CachingPriority.Medium, () => ItemModels.PrepareInBackground(ship));
        }
    }
}
