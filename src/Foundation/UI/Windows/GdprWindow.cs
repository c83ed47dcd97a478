using Quill.UI.Windows;
using Vantor.Interface;
using Zeph.Localization;
using Zeph.UI.Helpers;

namespace Zeph.UI.Windows;

/// <summary>The pages that the operator of the game's servers provides. If an address is empty, there is no button for it.</summary>
[ContentKind]
public sealed class LegalPages : DataAsset
{
    public string PrivacyPolicy { get; init; } = "";
    public string TermsOfUse { get; init; } = "";
}

/// <summary>Asks for consent to send data. Its result is true once the player has accepted.</summary>
[Window("GdprWindow")]
public sealed class GdprWindow : ZephWindowBase<bool, object?>
{
    public Button ConfirmButton { get; private set; } = null!;

    protected override bool CloseWhenSwitchUIPanel => false;
    protected override Button EnterButton => ConfirmButton;

    protected override void Build()
    {
        // The question is asked while the game starts.
        this.Add(new Canvas { Order = ScreenOrder.Message });
        var window = this.Window("", 800);
        window.Title.Says("Consent/Title");
        window.Body.Paragraph("", new TextStyle(20), Palette.TextHi).Says("Consent/Text");

        var pages = Resources.Require<LegalPages>("Config/LegalPages");
        AddLink(window.Footer, "Consent/Privacy", pages.PrivacyPolicy);
        AddLink(window.Footer, "Consent/Terms", pages.TermsOfUse);
        ConfirmButton = window.Footer.Button("", () => CloseWith(true), ButtonKind.Primary).Says("Consent/Accept");
    }

    static void AddLink(IElement footer, string key, string address)
    {
        if (address.Length > 0)
            footer.Button("", kind: ButtonKind.Quiet, icon: "link").Says(key).Add(new UrlButton { Url = address });
    }
}
