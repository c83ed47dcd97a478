namespace Zeph.Shop;

/// <summary>Which store product is sold in place of which.</summary>
[NotBuilt]
public sealed class IAPMapService
{
    public void SnapshotRemapedIAPs() { }
}
