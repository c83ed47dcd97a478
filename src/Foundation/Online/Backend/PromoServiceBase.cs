using MessagePack;
using Quill.Serialization;
using TamberLib.Online.Backend;
using TamberLib.Remote.Backend;

namespace Quill.Online.Backend;

/// <summary>Redeems promo codes at the backend; subclasses handle the command of an activated code.</summary>
public abstract class PromoServiceBase
{
    [Dependency] readonly RequestQueue _RequestQueue = null!;

    /// <summary>The callback is not called when the backend does not respond, as in offline play.</summary>
    public void UsePromocode(string? code, Action<PromoCodeResponseCode>? callback = null)
    {
        if (string.IsNullOrEmpty(code))
        {
            callback?.Invoke(PromoCodeResponseCode.NO_PROMO);
            return;
        }

        // Logged without the code, because anybody who reads it could redeem it.
        Log.Info("use promocode");
        _RequestQueue.SendRequest("Promo", new Request { UsePromo = new UsePromo { Promo = code } }, (_, answer) =>
        {
            var outcome = MessagePackSerializer.Deserialize<UsePromoResponse>(answer.Data, MessagePackFormat.Untrusted);
            if (outcome.PromoResponseCode == PromoCodeResponseCode.ACTIVATED)
                ProcessPromocodeCommand(outcome.Function, outcome.Parameter, outcome.PromoCode);
            callback?.Invoke(outcome.PromoResponseCode);
        });
    }

    protected abstract void ProcessPromocodeCommand(string? function, string? parameter, string? promocode);
}
