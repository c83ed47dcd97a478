namespace Zeph.Bundles;

/// <summary>When a slow content server is replaced by another. Speeds are averages in megabytes per second.</summary>
[ContentKind]
public sealed class DynamicAssetBundleServersSettings : DataAsset
{
    /// <summary>Below this speed the download continues, but the next one uses another server.</summary>
    public float UnaccepableDownloadSpeed { get; set; } = 1;

    /// <summary>Below this speed the download is aborted.</summary>
    public float CriticalDownloadSpeed { get; set; } = 0.1f;

    /// <summary>Seconds before the speed is judged.</summary>
    public float MinDownloadTime { get; set; } = 5;
}
