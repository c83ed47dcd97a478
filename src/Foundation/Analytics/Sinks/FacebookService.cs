using Zeph.Signals;

namespace Zeph.Analytics.Sinks;

/// <summary>The advertising analytics: the start of the game, and each purchase with its value in dollars.</summary>
public sealed class FacebookService() : AnalyticsSink(Name)
{
    public const string Name = "advertising";

    protected override void OnLoad() => Send("ActivateApp");

    protected override void OnLogin(AnalyticsPlayer player) => Listen<AnalyticsPaymentSignal>(payment =>
    {
        if (player.RealPointsOf(payment.ProductId) is { } dollars)
            SendRevenue("LogPurchase", ("value", dollars), ("currency", "USD"));
        else
            Log.Info("LogPurchase not found iap");
    });
}
