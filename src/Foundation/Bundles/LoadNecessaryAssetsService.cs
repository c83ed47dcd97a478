namespace Zeph.Bundles;

/// <summary>Fetches the bundles that the next contexts need.</summary>
[NotBuilt]
public sealed class LoadNecessaryAssetsService;
