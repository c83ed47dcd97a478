using Quill.UI.Windows;
using Vantor.Interface;
using Zeph.Localization;
using Zeph.Settings;
using Zeph.UI.Windows;

namespace Zeph.Hud.Menus;

/// <summary>The settings, over the battle's menu.</summary>
[Window("BattleSettingsWindow")]
public sealed class BattleSettingsWindow : ZephWindowBase<bool, object?>
{
    protected override void Build()
    {
        var window = this.Window("", 800, CloseWindow);
        window.Title.Says(Constants.MenuStringKeys.SettingsKey);
        SettingsList.Build(window.Body);
        window.Footer.Button("", CloseWindow, ButtonKind.Primary).Says("Global/Done");
    }
}
