namespace Zeph.Shop;

/// <summary>How often the featured offers open their windows by themselves.</summary>
[ContentKind]
public sealed class OfferQueueSettings : DataAsset
{
    /// <summary>An offer may open once it has waited so many turns.</summary>
    public int CommonForceShowCount { get; init; } = 1;

    public int MaxOfferShowAtOneTime { get; init; } = 1;

    /// <summary>So many returns to the port make a turn.</summary>
    public int EnterMenuToTriggerCount { get; init; } = 4;
}
