using Quill.UI.Windows;
using Vantor.Interface;
using VantorDI;
using Zeph.Localization;
using Zeph.Settings;
using Zeph.Shell.Account;
using Zeph.UI.Windows;

namespace Zeph.Shell;

/// <summary>The settings, as the port shows them.</summary>
[Window("SettingsWindow")]
public sealed class SettingsWindow : ZephWindowBase<bool, object?>
{
    [Dependency] readonly ClearPlayerStateService _ClearPlayerStateService = null!;

    protected override void Build()
    {
        var window = this.Window("", 800, CloseWindow);
        window.Title.Says(Constants.MenuStringKeys.SettingsKey);
        SettingsList.Build(window.Body);
        window.Body.Divider();
        var account = window.Body.Row(16);
        account.Icon("profile", 24, Palette.TextMid);
        account.Label("", TextStyle.Row).Says("Account/PlayerId").Grow();
        CopyPlayerIdButton.Build(account);

        window.Footer.Button("", DeleteAccount, ButtonKind.Quiet).Says("Account/Delete");
        window.Footer.Button("", CloseWindow, ButtonKind.Primary).Says("Global/Done");
    }

    void DeleteAccount()
    {
        CloseWindow();
        _ClearPlayerStateService.ClearPlayerStates();
    }
}
