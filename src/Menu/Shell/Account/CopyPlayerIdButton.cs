using Quill.Signals;
using Zeph.Online.Backend;

namespace Zeph.Shell.Account;

/// <summary>Shows the player's id, with a button that copies it.</summary>
public sealed class CopyPlayerIdButton : ScreenWidget
{
    [Dependency] readonly AccountInfoService? _AccountInfoService;
    [Dependency] readonly SignalBus _SignalBus = null!;

    Text _Text = null!;

    public Button Button { get; private set; } = null!;

    public static CopyPlayerIdButton Build(IElement parent)
    {
        var row = parent.Row(8).Named("Player id").Add(new CopyPlayerIdButton());
        row._Text = row.Label("", TextStyle.Small, Palette.TextMid);
        row.Button = row.IconButton("copy", row.CopyToClipboard, size: 40).WithHint("Account/CopyId");
        return row;
    }

    protected override void OnFirstFrame() => Connect();

    protected override void OnConnected() => _Text.Value = _AccountInfoService?.PlayerId ?? "";

    void CopyToClipboard()
    {
        App.Input.Clipboard = _Text.Value;
        _SignalBus.FireSignal(new CopyToClipboardSignal());
    }
}
