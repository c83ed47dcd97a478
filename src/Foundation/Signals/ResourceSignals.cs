namespace Zeph.Signals;

/// <summary>The manifest of the asset bundles has arrived.</summary>
public readonly record struct ManifestDownloadedSignal;

/// <summary>From now on, asset bundles come from another content server.</summary>
public readonly record struct ChangeBundleServerSignal;
