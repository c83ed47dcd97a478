namespace Zeph.Shop;

/// <summary>Pays through the web payment service.</summary>
[NotBuilt]
public sealed class UKassaService;
