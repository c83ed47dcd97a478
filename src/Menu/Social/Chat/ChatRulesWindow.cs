using Quill.UI.Windows;
using Zeph.UI.Windows;

namespace Zeph.Social.Chat;

/// <summary>The rules for writing in the chat. However the window is closed, its result is true.</summary>
[Window("ChatRulesWindow")]
public sealed class ChatRulesWindow : ZephWindowBase<bool, ChatRulesWindow.SetupData>
{
    static readonly (string Icon, string Name)[] _Rules =
        [("team", "Respect"), ("link", "Links"), ("timer", "Flood"), ("report", "Reports")];

    Button _OkButton = null!;

    protected override bool CloseWhenSwitchUIPanel => false;
    protected override Button EnterButton => _OkButton;

    protected override void Build()
    {
        var window = this.Window("", 800, CloseWindow);
        window.Title.Says("Chat/Rules/Title");
        foreach (var (icon, name) in _Rules)
        {
            var row = window.Body.Row(16, across: Align.Start);
            row.Icon(icon, 28, Palette.Info);
            row.Paragraph("", new TextStyle(18), Palette.TextHi).Says("Chat/Rules/" + name).Grow();
        }
        _OkButton = window.Footer.Button("", CloseWindow, ButtonKind.Primary).Says(Constants.SharedStringKeys.CloseText);
    }

    protected override void InitializeWindow(SetupData setup) => Result = true;

    public sealed record SetupData;
}
