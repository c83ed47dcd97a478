using Quill.Services;
using Quill.Signals;
using Quill.Toolbox;
using TamberLib;
using Zeph.Online.Backend;
using Zeph.Online.Chat;
using Zeph.Social.Profiles;

namespace Zeph.Shell.Port;

/// <summary>Fills the player's card on the home screen, and opens the profile from it.</summary>
public sealed class MenuPlayerInfoService : ILoadableService, IUnloadableService
{
    [Dependency] readonly MainPanel _MainPanel = null!;
    [Dependency] readonly AccountInfoService _Account = null!;
    [Dependency] readonly ChatModeratorService _Moderator = null!;
    [Dependency] readonly SignalBus _SignalBus = null!;
    [Dependency] readonly ILocalization _Localization = null!;
    [Dependency] readonly UIPanelService _UIService = null!;

    PlayerInfoWidget Widget => _MainPanel.PlayerInfoWidget;

    public void Load()
    {
        _SignalBus.Subscribe<ChangeLevelExpInfoSignal>(_ => RefreshLevelInfo(), this);
        _SignalBus.Subscribe<ChangeNicknameSignal>(_ => RefreshNickname(), this);
        _SignalBus.Subscribe<ModeratorStateUpdatedNotificationSignal>(signal => Widget.RefreshModerator(signal.moderatorActive), this);
        _Localization.OnChangeLocale += RefreshLevelInfo;
        Widget.ProfileButton.Clicked += ProfileClick;
        RefreshLevelInfo();
        RefreshNickname();
        Widget.RefreshModerator(_Moderator.Moderator);
    }

    public void Unload()
    {
        _Localization.OnChangeLocale -= RefreshLevelInfo;
        Widget.ProfileButton.Clicked -= ProfileClick;
    }

    void RefreshNickname() => Widget.RefreshNick(_Account.Nickname);

    void RefreshLevelInfo()
    {
        if (_Account.IsMaxLevel)
        {
            Widget.RefreshLevel(_Account.Level, _Localization.Get(Constants.MenuStringKeys.MaxKey), progress: 1);
            return;
        }

        string experience = $"{_Account.Experience.ToSpacedString()} / {_Account.NextLevelExperience.ToSpacedString()}";
        Widget.RefreshLevel(_Account.Level, experience, (float)_Account.Experience / _Account.NextLevelExperience);
    }

    void ProfileClick() => _UIService.SwitchToState<MainProfileUIState>(needSaveHistory: true);
}
