namespace Zeph.Bundles;

/// <summary>How soon a bundle is needed, the most urgent first.</summary>
public enum CachingPriority { High, HighMedium, Medium, LowMedium, Low }
