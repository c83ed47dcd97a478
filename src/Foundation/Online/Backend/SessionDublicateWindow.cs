using Quill.UI.Windows;
using Vantor.Interface;
using Zeph.Localization;
using Zeph.UI.Windows;

namespace Zeph.Online.Backend;

/// <summary>Says that the account is in use elsewhere. It stays for the rest of the run.</summary>
[Window("SessionDublicateWindow")]
public sealed class SessionDublicateWindow : ZephWindowBase<bool, object?>
{
    protected override bool CloseWhenSwitchUIPanel => false;

    protected override void Build()
    {
        var frame = this.Window("", 640);
        frame.Title.Says(Constants.SharedStringKeys.CriticalErrorText);
        var row = frame.Body.Row(16, across: Align.Start);
        row.Icon("warning", 32, Palette.Warn);
        var texts = row.Column(8).Grow();
        texts.Paragraph("", new TextStyle(20), Palette.TextHi).Says("Global/Backend/WrongSession/Main");
        texts.Paragraph("").Says(Constants.SharedStringKeys.CriticalErrorDescriptionText);

        // A full-screen game has no other control to close it.
        frame.Footer.Button("", () => App.Quit(), ButtonKind.Primary).Says(Constants.SharedStringKeys.CloseText);
    }

    protected override void InitializeWindow(object? setup) { }
}
