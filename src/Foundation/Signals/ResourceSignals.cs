namespace Zeph.Signals;

/// <summary>The manifest of the asset bundles is there.</summary>
public readonly record struct ManifestDownloadedSignal;

/// <summary>Asset bundles come from another content server from now on.</summary>
public readonly record struct ChangeBundleServerSignal;
