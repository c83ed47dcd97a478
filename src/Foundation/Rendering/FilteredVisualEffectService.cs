namespace Zeph.Rendering;

/// <summary>Plays only the effects that are worth seeing.</summary>
[NotBuilt]
public sealed class FilteredVisualEffectService;
