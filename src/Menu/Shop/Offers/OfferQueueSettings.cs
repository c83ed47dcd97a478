namespace Zeph.Shop;

/// <summary>How often the featured offers open their windows automatically.</summary>
[ContentKind]
public sealed class OfferQueueSettings : DataAsset
{
    /// <summary>The turns that an offer waits before it may open its window.</summary>
    public int CommonForceShowCount { get; init; } = 1;

    public int MaxOfferShowAtOneTime { get; init; } = 1;

    /// <summary>The returns to the port that make a turn.</summary>
    public int EnterMenuToTriggerCount { get; init; } = 4;
}
