namespace Zeph.Events;

/// <summary>How a roulette spins.</summary>
[NotBuilt, ContentKind]
public sealed class DropRouletteAnimationSettings : DataAsset;
