namespace Quill.Shop;

/// <summary>Knows the symbols of real currencies.</summary>
public interface ICurrencyCodesProvider
{
    /// <summary>Empty for a currency that it does not know.</summary>
    string GetCurrencyCode(string isoCode);
}
