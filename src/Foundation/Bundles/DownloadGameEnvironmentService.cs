namespace Zeph.Bundles;

/// <summary>Fetches one missing weather in the background.</summary>
[NotBuilt]
public sealed class DownloadGameEnvironmentService;
