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

    public required Button PlayerIdButton { get; init; }

    public static LoadingWidget Build(IElement screen)
    {
        var foot = screen.Box("foot").Along(Anchor.Bottom, 24, inwards: 20, margin: 40);
        foot.Label("", TextStyle.Small, Palette.TextLow).Says("Loading/Version", Device.AppVersion).At(Anchor.Right);
        var id = foot.Label("", TextStyle.Small, Palette.TextLow).At(Anchor.Left).Shown(false);
        var button = id.Add(new Button { Caption = id, Navigable = false });
        button.Look = state => id.Color = Color.Lerp(Palette.TextLow, Palette.TextHi, state.Hover);
        var widget = foot.Add(new LoadingWidget { PlayerIdButton = button });
        button.Clicked += widget.CopyToClipboard;
        return widget;
    }

    public void CopyToClipboard()
    {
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
