namespace Zeph.Shop;

/// <summary>The icons of the currencies.</summary>
[NotBuilt, ContentKind]
public sealed class CurrenciesIconsConfig : DataAsset;
