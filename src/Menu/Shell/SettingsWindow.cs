using Quill.UI.Windows;
using Vantor.Interface;
using Zeph.Localization;
using Zeph.Settings;
using Zeph.UI.Windows;

namespace Zeph.Shell;

/// <summary>The settings, as the port shows them.</summary>
[Window("SettingsWindow")]
public sealed class SettingsWindow : ZephWindowBase<bool, object?>
{
    protected override void Build()
    {
        var window = this.Window("", 800, CloseWindow);
        window.Title.Says(Constants.MenuStringKeys.SettingsKey);
        SettingsList.Build(window.Body);
        window.Footer.Button("", CloseWindow, ButtonKind.Primary).Says("Global/Done");
    }
}
