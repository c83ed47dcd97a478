namespace Zeph.Events.Roulettes;

/// <summary>How a roulette spins.</summary>
[NotBuilt, ContentKind]
public sealed class DropRouletteAnimationSettings : DataAsset;
