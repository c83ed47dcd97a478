using Zeph.Settings.Views;
using Zeph.Shop;

namespace Zeph.Shell.Settings;

/// <summary>Passes a typed code to the service, which itself shows the player the result.</summary>
public sealed class PromoCodeSettingsController : IDisposable
{
    readonly PromoCodeView _PromoCodeView;
    readonly PromoCodeService _PromoCodeService;

    public PromoCodeSettingsController(PromoCodeView view, PromoCodeService service)
    {
        _PromoCodeView = view;
        _PromoCodeService = service;
        view.OnButtonClick += OnApply;
        view.OnValueChanged += OnTyped;
        service.Redeemed += Reset;
        service.Answered += RefreshButton;
        Reset();
    }

    public void Reset() => _PromoCodeView.Reset("");

    public void Dispose()
    {
        _PromoCodeView.OnButtonClick -= OnApply;
        _PromoCodeView.OnValueChanged -= OnTyped;
        _PromoCodeService.Redeemed -= Reset;
        _PromoCodeService.Answered -= RefreshButton;
    }

    void OnTyped(string code) => _PromoCodeView.AppplyButton.Shown(!string.IsNullOrWhiteSpace(code));

    void OnApply(string code)
    {
        _PromoCodeService.UsePromoCode(code);
        RefreshButton();
    }

    void RefreshButton() => _PromoCodeView.AppplyButton.Interactable = !_PromoCodeService.IsAwaitingAnswer;
}
