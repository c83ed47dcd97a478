using Quill.Net;
using Zeph.Items;
using Zeph.Items.Records;
using Zeph.Profile.Inventory;

namespace Zeph.Bundles;

/// <summary>Ensures that the models of the player's ship and of the units on board are ready before she is shown.</summary>
public sealed class LocalPlayerEquipService
{
    [Dependency] readonly LoadNecessaryAssetsService _Loader = null!;
    [Dependency] readonly GenerateEquipService _GenerateEquipService = null!;
    [Dependency] readonly ShipService _ShipService = null!;

    /// <summary>
    /// Fetches the models of which the server has newer versions. The loader shows the progress, and asks whether to retry.
    /// </summary>
    public void StartLoadPlayerEquip()
    {
        if (_ShipService.CurrentShipId is not { } shipId
            || ItemCatalogue.Shipped.Find(_ShipService.CurrentShipTemplateId) is not ShipItem ship)
            return;

        var aboard = _GenerateEquipService.GenerateInventoryEquip(shipId, fillEmptySlots: true).EquipmentItems
            .Select(item => item.ItemData.ItemId).Append(ship.Stats.HelicopterLandingItemId)
            .Select(id => ItemCatalogue.Shipped.FindAnyTier(id ?? "")).OfType<UnitItem>();
        _Loader.LoadAssets(aboard.Select(unit => unit.MainItemId).Prepend(ship.Id).Distinct().Select(BundleBuilder.ModelOf));
        ItemModels.PrepareInBackground(ship);
    }
}
