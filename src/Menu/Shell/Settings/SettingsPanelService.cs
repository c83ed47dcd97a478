using Quill.Settings;
using Quill.UI.Windows;
using Zeph.Online;
using Zeph.Online.Backend;
using Zeph.Settings;
using Zeph.Shell.Account;
using Zeph.Shell.ChangeLog;
using Zeph.Shop;
using Zeph.Social.Chat;
using Zeph.UI.Windows;

namespace Zeph.Shell.Settings;

/// <summary>Connects the settings screen when it is first shown. Leaving it applies the graphics settings.</summary>
public sealed class SettingsPanelService : MenuScreenService<SettingsUIState>
{
    [Dependency] readonly SettingsPanel _Panel = null!;
    [Dependency] readonly ISettingsService _SettingsService = null!;
    [Dependency] readonly IWindowsService _UIWindowService = null!;
    [Dependency] readonly PromoCodeService _PromoCodeService = null!;
    [Dependency] readonly ClearPlayerStateService _ClearPlayerStateService = null!;
    [Dependency] readonly LoadPlayerProfilesService _LoadPlayerProfilesService = null!;
    [Dependency] readonly ChangeLogService _ChangeLogService = null!;
    [Dependency] readonly AccountInfoService _AccountInfoService = null!;
    [Dependency] readonly OnlineSession _Session = null!;

    SettingsControllers? _Controllers;
    PromoCodeSettingsController? _PromoCode;

    /// <summary>Options that still affect the battles can always be switched off again. Online they have no effect.</summary>
    bool OffersBattleOptions => _Session.Server is null && (App.Current.Options.IsDeveloper
        || _SettingsService.GetValue<DebugParametersSaveData>(SettingNames.BattleOptions).Value.DebugMode);

    public override void Unload()
    {
        base.Unload();
        _Controllers?.Dispose();
    }

    public void UpdateProfileBlock()
    {
        if (_Panel.IsShown)
            _Panel.CustomProfileBlock.Setup(_LoadPlayerProfilesService.OwnProfile);
    }

    protected override void ConnectControls()
    {
        _Controllers = new SettingsControllers(_Panel.Form);
        _Controllers.Add(new BoolSettingsController(_SettingsService, SettingNames.ChatEnabled, _Panel.ChatView));
        _PromoCode = _Controllers.Add(new PromoCodeSettingsController(_Panel.PromoCodeView, _PromoCodeService));
        _Panel.ClearPlayerStateButton.Clicked += _ClearPlayerStateService.ClearPlayerStates;
        _Panel.ChangeLogButton.Clicked += _ChangeLogService.ForceShowChangeLog;
        _Panel.BattleOptionsButton.Clicked += () =>
            _UIWindowService.ScheduleWindowOpening(typeof(MenuDebugSettings), WindowsParameters.Default, setupData: null);

        Listen<ChangeNicknameSignal>(_ => UpdateProfileBlock());
        Listen<ChangeLevelExpInfoSignal>(_ => UpdateProfileBlock());
        Listen<InventoryItemChangeSignal>(_ => UpdateProfileBlock());
    }

    protected override void OnEnter()
    {
        _Panel.BattleOptionsButton.Shown(OffersBattleOptions);
        _Panel.ChatRow.Shown(_Session.Server is not null && ChatAccessController.IsUnlocked(_AccountInfoService));
        _Panel.PromoCodeRow.Shown(_Session.Server is not null);
        UpdateProfileBlock();
    }

    protected override void OnExit()
    {
        _PromoCode!.Reset();
        _Controllers!.Leave();
    }
}
