namespace Zeph.Shop;

/// <summary>Promo code entry.</summary>
[NotBuilt]
public sealed class PromoCodeService
{
    public void UsePromoCode(string code) { }
}
