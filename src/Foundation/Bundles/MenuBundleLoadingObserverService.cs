namespace Zeph.Bundles;

/// <summary>Bundle loading around port and ship shop.</summary>
[NotBuilt]
public sealed class MenuBundleLoadingObserverService;
