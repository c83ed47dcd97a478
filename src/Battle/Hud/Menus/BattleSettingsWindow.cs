/*
 * Build creates the settings form, and InitializeWindow then attaches the controllers that work on
 * it, so the form has to exist first. While the window is open, each frame passes the interface's
 * step input to the tabs. Closing ends the controllers along with the window.
 */
using Quill.UI.Windows;
using Vantor.Devices;
using Zeph.Core;
using Zeph.Devices;
using Zeph.Localization;
using Zeph.Settings;
using Zeph.Settings.Views;
using Zeph.UI.Windows;

namespace Zeph.Hud.Menus;

/// <summary>The settings, over the battle's menu.</summary>
[Window("BattleSettingsWindow")]
public sealed class BattleSettingsWindow : ZephWindowBase<bool, object?>
{
    [Dependency] readonly InputService _InputService = null!;
    [Dependency] readonly IPlayerGameState _PlayerGameStatesService = null!;

    SettingsControllers _Controllers = null!;

    public SettingsPanelSettings Form { get; private set; } = null!;

    /// <summary>The settings give way to a unit that needs its captain, like the menu below them.</summary>
    protected override bool CloseWhenSwitchUIPanel => _PlayerGameStatesService.LocalCanPlay;

    protected override void Build()
    {
        var window = this.Window("", 1040, CloseWindow);
        window.Title.Says(Constants.MenuStringKeys.SettingsKey);
        Form = new SettingsPanelSettings(window.Body);
        window.Footer.Label("", TextStyle.Body, Palette.TextLow).Says("Loading/Version", Device.AppVersion).Grow();
        window.Footer.Button("", CloseWindow, ButtonKind.Primary).Says("Global/Done").Sized(200, 56);
    }

    protected override void InitializeWindow(object? setupData) => _Controllers = new SettingsControllers(Form);

    protected override void OnFrame()
    {
        // With another window in front, the same input must not turn the tabs underneath.
        if (IsInFront)
            Form.Tabs.Step(_InputService.Interface.Step);
    }

    protected override void OnWindowClose()
    {
        // The controllers are told to leave while they are still usable, so this call must come
        // before Dispose.
        _Controllers.Leave();
        _Controllers.Dispose();
    }
}
