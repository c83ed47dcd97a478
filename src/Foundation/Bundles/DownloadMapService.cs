namespace Zeph.Bundles;

/// <summary>Fetches one missing map in the background.</summary>
[NotBuilt]
public sealed class DownloadMapService;
