namespace Quill.Shop;

/// <summary>Knows the sign of a real currency.</summary>
public interface ICurrencyCodesProvider
{
    /// <summary>Empty for a currency that it does not know.</summary>
    string GetCurrencyCode(string isoCode);
}
