using Zeph.Signals;

namespace Zeph.Shop;

/// <summary>Which offer a window is to show, and from where it was asked for.</summary>
public sealed record OfferWindowSetupData(string OfferId, OfferSourceType OfferSource);

public enum OfferWindowResultType { Cancel, Purchase }

/// <summary>How the window of an offer was closed.</summary>
/// <param name="IapId">The pack that the window sells.</param>
public readonly record struct OfferWindowResult(string IapId, OfferWindowResultType ResultType);
