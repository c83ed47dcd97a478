/*
 * Turns a ship's definition into a finished SelectShipWidget, looking up a shop price only for a
 * ship that has a premium pack.
 */
using TamberLib.Fleet.Ships;
using Zeph.Shop;

namespace Zeph.FirstShip;

/// <summary>Makes the cards of the ships that a new player chooses from.</summary>
public sealed class SelectShipCardViewService
{
    [Dependency] readonly UIIconsProviderService _UIIconsProviderService = null!;
    [Dependency] readonly ShopService _ShopService = null!;

    public SelectShipWidget PopView(StartShipDef ship, IElement parent, Action clicked)
    {
        // An empty pack id marks a free ship, for which the shop is not asked.
        string? price = ship.PremiumPackId == "" ? null : _ShopService.GetDescriptor(ship.PremiumPackId).PriceDescriptor.PriceText;
        var card = new SelectShipWidget(parent, _UIIconsProviderService).Named(ship.Id);
        card.Setup(ship.Id, price, clicked);
        return card;
    }
}
