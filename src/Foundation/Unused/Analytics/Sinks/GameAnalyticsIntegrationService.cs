/*
 * Turns game events into colon-separated design events, resource flows and revenue records, and
 * passes them to the base sink. Payments are listened for only from login on.
 */
using Zeph.Signals;

namespace Zeph.Analytics.Sinks;

/// <summary>The design analytics, whose events are named by paths such as "Test:AnalyticsLoaded". It is not in any start-up list.</summary>
[UnusedByGame]
public sealed class GameAnalyticsIntegrationService() : AnalyticsSink(Name)
{
    public const string Name = "design";

    const char Separator = ':';
    const int CentsInUnit = 100;

    public enum Root { FirstFunnel, Account, Test }

    public void SendDesignEvent(Root root, params object[] children) => Send(string.Join(Separator, [root, .. children]));

    /// <summary>
    /// The sign of the change becomes the flow: -30 is sent as a Sink of 30, and zero counts as a
    /// Source.
    /// </summary>
    public void SendResourcesEvent(string resourceId, int delta, string itemType, string itemId) => Send(
        "resource", ("flow", delta < 0 ? "Sink" : "Source"), ("currency", resourceId), ("amount", Math.Abs(delta)),
        ("itemType", itemType), ("itemId", itemId));

    protected override void OnLoad() => SendDesignEvent(Root.Test, "AnalyticsLoaded");

    protected override void OnLogin(AnalyticsPlayer player)
    {
        SetUserProperty("dimension01", player.ABGroup);
        SetUserProperty("dimension02", player.CDEFGroup);
        // The amount is in whole cents: a price of 2.5 becomes 250, and the cast drops any
        // remaining fraction.
        Listen<AnalyticsPaymentSignal>(payment => SendRevenue(
            payment.ProductId, ("currency", payment.IsoCode), ("amount", (int)(payment.Price * CentsInUnit))));
    }
}
