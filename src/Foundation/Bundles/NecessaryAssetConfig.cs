namespace Zeph.Bundles;

/// <summary>The bundles that each context needs.</summary>
[ContentKind]
public sealed class NecessaryAssetConfig : DataAsset
{
    public List<string> Core { get; init; } = [];
    public List<string> ShipSelect { get; init; } = [];
    public List<string> FirstBattle { get; init; } = [];
    public List<string> Menu { get; init; } = [];

    public IEnumerable<string> NecessaryAssets => [.. Core, .. ShipSelect, .. FirstBattle, .. Menu];
}
