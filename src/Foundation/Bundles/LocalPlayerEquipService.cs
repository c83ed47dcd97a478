using Quill.Net;
using VantorDI;
using Zeph.Items;
using Zeph.Items.Records;
using Zeph.Profile.Inventory;

namespace Zeph.Bundles;

/// <summary>Has the models of the player's ship and of the units aboard her ready before she is seen.</summary>
public sealed class LocalPlayerEquipService
{
    [Dependency] readonly LoadNecessaryAssetsService _Loader = null!;
    [Dependency] readonly GenerateEquipService _GenerateEquipService = null!;
    [Dependency] readonly ShipService _ShipService = null!;

    /// <summary>Fetches those of which the server has newer ones. The loader shows how far that is, and asks to retry.</summary>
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
