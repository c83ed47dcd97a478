using Quill.Shop;
using TamberLib.Trade.Shop;

namespace Zeph.Shop;

/// <summary>Takes the symbols of real currencies from the definitions.</summary>
public sealed class DefsCurrencyCodeProvider : ICurrencyCodesProvider
{
    [Dependency] readonly ShopModule _ShopModule = null!;

    public string GetCurrencyCode(string isoCode) => _ShopModule.GetCurrencySymbol(isoCode);
}
