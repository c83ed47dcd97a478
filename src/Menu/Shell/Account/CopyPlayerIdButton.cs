using Quill.Signals;
using Zeph.Online.Backend;

namespace Zeph.Shell.Account;

/// <summary>Shows the player's id, with a button that copies it.</summary>
public sealed class CopyPlayerIdButton : ScreenWidget
{
    [Dependency] readonly AccountInfoService? _AccountInfoService;
    [Dependency] readonly SignalBus _SignalBus = null!;

    readonly Text _Text;

    public CopyPlayerIdButton(IElement parent)
    {
        parent.Row(8).Named("Player id").Add(this);
        _Text = this.Label("", TextStyle.Small, Palette.TextMid);
        Button = this.IconButton("copy", CopyToClipboard, size: 40).WithHint("Account/CopyId");
    }

    public Button Button { get; }

    protected override void OnFirstFrame() => Connect();

    protected override void OnConnected() => _Text.Value = _AccountInfoService?.PlayerId ?? "";

    void CopyToClipboard()
    {
        App.Input.Clipboard = _Text.Value;
        _SignalBus.FireSignal(new CopyToClipboardSignal());
    }
}
