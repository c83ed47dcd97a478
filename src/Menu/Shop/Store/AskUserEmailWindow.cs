using System.Text.RegularExpressions;
using Quill.UI.Windows;
using Zeph.UI.Windows;

namespace Zeph.Shop;

/// <summary>Asks where the receipt of a web payment is to go. Its result is the address, or none.</summary>
[Window("AskUserEmailWindow")]
public sealed partial class AskUserEmailWindow : ZephWindowBase<string, AskUserEmailWindow.SetupData>
{
    const int MaxAddressLength = 254;

    TextField _InputField = null!;
    Text _ErrorBlock = null!;

    [GeneratedRegex(@"^[a-zA-Z0-9._%+-]+@[a-zA-Z0-9.-]+\.[a-zA-Z]{2,}$")]
    private static partial Regex Address { get; }

    protected override void Build()
    {
        var frame = this.Window("");
        frame.Title.Says("Store/Email/Title");
        frame.Body.Paragraph("").Says("Store/Email/Text");
        _InputField = frame.Body.Field(maxLength: MaxAddressLength);
        _InputField.Submitted += _ => Confirm();
        _ErrorBlock = frame.Body.Paragraph("", color: Palette.BadText).Says("Store/Email/Invalid").Shown(false);
        frame.Footer.Button("", CloseWindow, ButtonKind.Quiet).Says(Constants.SharedStringKeys.CancelText);
        frame.Footer.Button("", Confirm, ButtonKind.Primary).Says("Store/Email/Confirm");
    }

    protected override void InitializeWindow(SetupData setupData) => _InputField.Select();

    void Confirm()
    {
        string typed = _InputField.Value.Trim();
        _InputField.HasError = !Address.IsMatch(typed);
        _ErrorBlock.Shown(_InputField.HasError);
        if (!_InputField.HasError)
            CloseWith(typed);
    }

    public sealed record SetupData;
}
