namespace Zeph.Bundles;

/// <summary>When a slow content server is given up for another. Speeds are averages in megabytes a second.</summary>
[ContentKind]
public sealed class DynamicAssetBundleServersSettings : DataAsset
{
    /// <summary>Below it the download goes on, but the next one asks another server.</summary>
    public float UnaccepableDownloadSpeed { get; set; } = 1;

    /// <summary>Below it the download is broken off.</summary>
    public float CriticalDownloadSpeed { get; set; } = 0.1f;

    /// <summary>Seconds before the speed is judged.</summary>
    public float MinDownloadTime { get; set; } = 5;
}
