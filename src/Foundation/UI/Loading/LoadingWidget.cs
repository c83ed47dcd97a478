/*
 * Puts a version label and a player id button at the bottom of the given screen. The id is not
 * known when the constructor runs, so the button starts hidden and OnFrame polls the global
 * container for AccountInfoService. Once found, the service is kept in a field, which ends the
 * polling, fills in the button and lets a click copy the id.
 */
using Quill.Composition;
using Quill.Signals;
using Vantor.Devices;
using Vantor.Interface;
using Zeph.Localization;
using Zeph.Online.Backend;
using Zeph.Signals;

namespace Zeph.UI.Loading;

/// <summary>The foot of the loading screen: the version and, after the login, the player's id, which a click copies.</summary>
public sealed class LoadingWidget : Widget
{
    AccountInfoService? _AccountInfoService;

    public LoadingWidget(IElement screen)
    {
        screen.Box("foot").Along(Anchor.Bottom, 24, inwards: 20, margin: 40).Add(this);
        this.Label("", TextStyle.Small, Palette.TextLow).Says("Loading/Version", Device.AppVersion).At(Anchor.Right);
        var id = this.Label("", TextStyle.Small, Palette.TextLow).At(Anchor.Left).Shown(false);
        PlayerIdButton = id.Add(new Button { Caption = id, Navigable = false });
        PlayerIdButton.Look = state => id.Color = Color.Lerp(Palette.TextLow, Palette.TextHi, state.Hover);
        PlayerIdButton.Clicked += CopyToClipboard;
    }

    public Button PlayerIdButton { get; }

    public void CopyToClipboard()
    {
        // Without the service there is no id yet, so neither the clipboard nor the signal bus is
        // touched.
        if (_AccountInfoService is null)
            return;
        App.Input.Clipboard = _AccountInfoService.PlayerId;
        ContainerHolder.Container.Require<SignalBus>().FireSignal(new CopyToClipboardSignal());
    }

    protected override void OnFrame()
    {
        if (_AccountInfoService is not null || !CompositionRoot.GlobalContainer.IsRegistred<AccountInfoService>())
            return;
        _AccountInfoService = CompositionRoot.GlobalContainer.Require<AccountInfoService>();
        PlayerIdButton.Shown(true).Says("Loading/PlayerID", _AccountInfoService.PlayerId).WithHint("Account/CopyId");
    }
}
