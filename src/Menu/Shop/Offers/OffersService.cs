namespace Zeph.Shop;

/// <summary>Offers and their timers.</summary>
[NotBuilt]
public sealed class OffersService
{
    public void RefreshOffers(bool force) { }
}
