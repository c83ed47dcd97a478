namespace Zeph.Bundles;

/// <summary>Bundle loading during the battle.</summary>
[NotBuilt]
public sealed class GameBundleLoadingObserverService;
