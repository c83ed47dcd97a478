namespace Zeph.Shop;

/// <summary>The offer that a window shows, and where it was opened from.</summary>
public sealed record OfferWindowSetupData(string OfferId, OfferSourceType OfferSource);

public enum OfferWindowResultType { Cancel, Purchase }

/// <summary>How the window of an offer was closed.</summary>
/// <param name="IapId">The pack that the window sells.</param>
public readonly record struct OfferWindowResult(string IapId, OfferWindowResultType ResultType);
