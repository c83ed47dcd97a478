using TamberLib.State.Commands;
using Vantor.Devices;
using Zeph.Signals;

namespace Zeph.Analytics.Sinks;

/// <summary>The attribution analytics: where a player came from, kept once in their profile, and what they have paid.</summary>
public sealed class AppsFlyerIntegrationService() : AnalyticsSink(Name)
{
    public const string Name = "attribution";

    const string Unknown = "unknown";

    protected override void OnLoad() => SetUserId(App.Current.Device.PublicId);

    protected override void OnLogin(AnalyticsPlayer player)
    {
        var request = App.Current.Device.Attribution.RequestConversionData();
        request.Then(() =>
        {
            if (request.Error is { } error)
                Log.Warning($"Where the player came from is not known: {error.Message}");
            else if (request.Result is { } origin && !player.Account.HasConversionData)
                Save(origin);
        });

        SetUserId(player.Account.PlayerId);
        Send("ab_test_group_assigned", ("UserTestGroup_AB", player.ABGroup));
        Send("cdef_test_group_assigned", ("UserTestGroup_CDEF", player.CDEFGroup));
        Listen<AnalyticsPaymentSignal>(payment => Send(
            "af_purchase", ("af_content_id", payment.ProductId), ("af_content_type", "default"), ("af_revenue", payment.PlainPrice),
            ("af_currency", payment.IsoCode), ("inapp_source", payment.IsWebPayment ? "yookassa" : "in-game")));
    }

    static void Save(ConversionData origin)
    {
        if (origin.NonOrganic)
            SharedLogicCommand.PlayerInfoModule.SetAppsFlyerConversionData(true, origin.Campaign ?? Unknown, origin.MediaSource ?? Unknown);
        else
            SharedLogicCommand.PlayerInfoModule.SetAppsFlyerConversionData(false, campaign: null, mediaSource: null);
    }
}
