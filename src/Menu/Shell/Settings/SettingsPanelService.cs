using Quill.Services;
using Quill.Settings;
using Quill.Signals;
using Quill.UI.Windows;
using Vantor.Interface;
using VantorDI;
using Zeph.Online.Backend;
using Zeph.Settings;
using Zeph.Shell.Account;
using Zeph.Shell.ChangeLog;
using Zeph.Shop;
using Zeph.Signals;
using Zeph.Social.Chat;
using Zeph.UI;
using Zeph.UI.Windows;
using static Zeph.UI.UIPanelService;

namespace Zeph.Shell.Settings;

/// <summary>Makes the settings screen act, from the first time that it is shown. Leaving it applies the picture's settings.</summary>
public sealed class SettingsPanelService : ILoadableService, IUnloadableService
{
    [Dependency] readonly SettingsPanel _Panel = null!;
    [Dependency] readonly Container _Container = null!;
    [Dependency] readonly ISettingsService _SettingsService = null!;
    [Dependency] readonly IWindowsService _UIWindowService = null!;
    [Dependency] readonly UIPanelService _UIService = null!;
    [Dependency] readonly PromoCodeService _PromoCodeService = null!;
    [Dependency] readonly ClearPlayerStateService _ClearPlayerStateService = null!;
    [Dependency] readonly LoadPlayerProfilesService _LoadPlayerProfilesService = null!;
    [Dependency] readonly ChangeLogService _ChangeLogService = null!;
    [Dependency] readonly AccountInfoService _Account = null!;
    [Dependency] readonly SignalBus _SignalBus = null!;

    object[] _Callbacks = [];
    SettingsControllers? _Controllers;
    PromoCodeSettingsController? _PromoCode;

    /// <summary>Options that still change the battles can always be taken back.</summary>
    bool OffersBattleOptions =>
        App.Current.Options.IsDeveloper || _SettingsService.GetValue<DebugParametersSaveData>(SettingNames.BattleOptions).Value.DebugMode;

    public void Load() => _Callbacks =
    [
        _UIService.AddCallbackToState<SettingsUIState>(CallbackType.Enter, OnEnter),
        _UIService.AddCallbackToState<SettingsUIState>(CallbackType.Exit, OnExit),
    ];

    public void Unload()
    {
        Array.ForEach(_Callbacks, _UIService.RemoveCallbackToState);
        _SignalBus.UnSubscribeFromAll(this);
        _Controllers?.Dispose();
    }

    public void UpdateProfileBlock()
    {
        if (_Panel.IsShown)
            _Panel.CustomProfileBlock.Setup(_LoadPlayerProfilesService.OwnProfile);
    }

    void OnEnter()
    {
        _Controllers ??= Bind();
        _Panel.BattleOptionsButton.Shown(OffersBattleOptions);
        _Panel.ChatRow.Shown(ChatAccessController.IsUnlocked(_Account));
        UpdateProfileBlock();
    }

    void OnExit()
    {
        _PromoCode?.Reset();
        _Controllers?.Leave();
    }

    SettingsControllers Bind()
    {
        var controllers = new SettingsControllers(_Panel.Form, _Container);
        controllers.Add(new BoolSettingsController(_SettingsService, SettingNames.ChatEnabled, _Panel.ChatView));
        _PromoCode = controllers.Add(new PromoCodeSettingsController(_Panel.PromoCodeView, _PromoCodeService));
        _Panel.ClearPlayerStateButton.Clicked += _ClearPlayerStateService.ClearPlayerStates;
        _Panel.ChangeLogButton.Clicked += _ChangeLogService.ForceShowChangeLog;
        _Panel.BattleOptionsButton.Clicked += () =>
            _UIWindowService.ScheduleWindowOpening(typeof(MenuDebugSettings), WindowsParameters.Default, setupData: null);

        _SignalBus.Subscribe<ChangeNicknameSignal>(_ => UpdateProfileBlock(), this);
        _SignalBus.Subscribe<ChangeLevelExpInfoSignal>(_ => UpdateProfileBlock(), this);
        _SignalBus.Subscribe<InventoryItemChangeSignal>(_ => UpdateProfileBlock(), this);
        return controllers;
    }
}
