namespace Zeph.Bundles;

/// <summary>The size of every asset bundle.</summary>
[NotBuilt, ContentKind]
public sealed class BundleSizesInfoContainer : DataAsset
{
    /// <summary>0 for what comes with the game, which so far is everything.</summary>
    public long GetSize(string name) => 0;
}
