namespace Zeph.Bundles;

/// <summary>Knows the address of a bundle.</summary>
[NotBuilt]
public interface IBundlePathProvider;
