/*
 * Blocks play on an outdated version by offering two ways on: quitting the game or opening the new
 * version's page. Build creates the controls and their fixed texts, while InitializeWindow
 * supplies the address and the main button's caption, so Build has to run first.
 */
using Quill.UI.Windows;
using Vantor.Devices;
using Vantor.Interface;
using Zeph.Localization;

namespace Zeph.UI.Windows;

/// <summary>
/// Says that this version cannot play on the server. Its button opens the page of the new version, each time it is pressed.
/// </summary>
[Window("NewVersionGameWindow")]
public sealed class NewVersionGameWindow : ZephWindowBase<NewVersionGameWindow.WindowResult, NewVersionGameWindow.SetupData>
{
    Button _Button = null!;
    string _PlatformMarketUri = "";

    public enum WindowResult { Cancel, Ok }

    protected override bool CloseWhenSwitchUIPanel => false;
    protected override Button EnterButton => _Button;

    protected override void Build()
    {
        this.Add(new Canvas { Order = ScreenOrder.Message });
        var window = this.Window("", 640);
        window.Title.Says("Window/NewVersion/Title");
        window.Body.Paragraph("", new TextStyle(20), Palette.TextHi).Says("Global/Backend/WrongVersion/Main");
        window.Footer.Button("", () => App.Quit(), ButtonKind.Quiet).Says("Window/NewVersion/Quit");
        // The caption is empty until InitializeWindow sets it, and OpenStore reads the address
        // only when pressed, so it uses the latest setup.
        _Button = window.Footer.Button("", OpenStore, ButtonKind.Primary, "download");
    }

    protected override void InitializeWindow(SetupData setup)
    {
        _PlatformMarketUri = setup.PlatformMarketUri;
        _Button.Caption!.Value = setup.ButtonText;
    }

    void OpenStore()
    {
        // Only records the result and does not call CloseWith, so the window stays open and the
        // button can be pressed again.
        Result = WindowResult.Ok;
        Device.OpenAddress(_PlatformMarketUri);
    }

    public sealed record SetupData(string ButtonText, string PlatformMarketUri);
}
