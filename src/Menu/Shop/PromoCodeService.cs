/*
 * Sends a typed promo code and turns the answers into events and signals. UsePromoCode passes the
 * code to _PromoService, and OnPromoReceived takes the reply and explains a refusal. Success
 * arrives by another way: _PromoModule reports the activation to OnActivatePromo, and
 * _PromoItemsModule reports the items to OnAddItems, which shows them. Load connects both handlers
 * and Unload disconnects them.
 */
using Quill.Services;
using Quill.Signals;
using TamberLib;
using TamberLib.Remote.Backend;
using TamberLib.Trade.Promo;
using Zeph.Events;

namespace Zeph.Shop;

/// <summary>Redeems the promo codes that the player types, and shows what each has brought or why it was refused.</summary>
public sealed class PromoCodeService : ILoadableService, IUnloadableService
{
    [Dependency] readonly RewardWindowService _RewardWindowService = null!;
    [Dependency] readonly PromoModuleCommands _PromoModule = null!;
    [Dependency] readonly PromoItemsModule _PromoItemsModule = null!;
    [Dependency] readonly PromoService _PromoService = null!;
    [Dependency] readonly BackendConnectionSettings _ConnectionSettings = null!;
    /// <summary>
    /// May be null; then only the connection settings decide whether a code can be sent.
    /// </summary>
    [Dependency] readonly INetworkState? _NetworkState;
    [Dependency] readonly ILocalization _Localization = null!;
    [Dependency] readonly SignalBus _SignalBus = null!;

    /// <summary>A code has been redeemed.</summary>
    public event Action? Redeemed;

    /// <summary>
    /// Raised for refusals as well as for successes, unlike Redeemed.
    /// </summary>
    public event Action? Answered;

    /// <summary>Whether a code was sent and not answered yet. Until then no other is sent: the same one would count as used.</summary>
    public bool IsAwaitingAnswer { get; private set; }

    public void Load()
    {
        _PromoModule.OnActivatePromo.Subscribe(OnActivatePromo);
        _PromoItemsModule.OnAddItems.Subscribe(OnAddItems);
    }

    public void Unload()
    {
        _PromoModule.OnActivatePromo.Unsubscribe(OnActivatePromo);
        _PromoItemsModule.OnAddItems.Unsubscribe(OnAddItems);
    }

    public void UsePromoCode(string code)
    {
        if (string.IsNullOrWhiteSpace(code))
            return;

        // Local state and offline mode are turned away before IsAwaitingAnswer is set, since
        // nothing is sent whose answer could clear it.
        if (_ConnectionSettings.UseLocalState || _NetworkState is { IsOfflineMode: true })
        {
            Explain("Global/PromoCodeNeedsConnection");
        }
        else if (!IsAwaitingAnswer)
        {
            // Set before sending, so that an answer during the call is not overwritten and the
            // service does not stay blocked.
            IsAwaitingAnswer = true;
            _PromoService.UsePromocode(code.Trim(), OnPromoReceived);
        }
    }

    void OnPromoReceived(PromoCodeResponseCode answer)
    {
        // Cleared before the event, so a listener to Answered can send the next code at once.
        IsAwaitingAnswer = false;
        Answered?.Invoke();
        switch (answer)
        {
            case PromoCodeResponseCode.ACTIVATED:
                // Nothing to explain here; OnActivatePromo and OnAddItems handle a success.
                break;
            case PromoCodeResponseCode.LIMIT_MAX:
                Explain(Constants.SharedStringKeys.PromoCodeMaxLimitDescription);
                break;
            case PromoCodeResponseCode.ALREADY:
                Explain(Constants.SharedStringKeys.PromoCodeAlreadyActivatedDescription);
                break;
            case PromoCodeResponseCode.NO_PROMO:
                Explain(Constants.SharedStringKeys.NoPromoCodeDescription);
                break;
            default:
                Log.Info("Nothing");
                break;
        }
    }

    void OnActivatePromo(string function, bool succeeded)
    {
        if (succeeded)
            Redeemed?.Invoke();
        else
            Explain(Constants.SharedStringKeys.ApplyPromoCodeFailedDescription);
    }

    void OnAddItems(List<(string ItemId, int Count)> items) => _RewardWindowService.ShowRewardItems(items);

    void Explain(string key) => _SignalBus.FireSignal(new ErrorPromoCodeSignal(_Localization.Get(key)));
}
