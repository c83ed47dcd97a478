namespace Zeph.Shop;

/// <summary>Where the web payment service is.</summary>
[NotBuilt]
public sealed class UKassaSettings;
