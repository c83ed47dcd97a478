/*
 * Keeps the player's card in step with the account. Load subscribes to the signals for level,
 * nickname and moderator state and then fills all three once, because a signal tells only of a
 * later change. The level line holds localized words, so a change of language redraws it as well.
 */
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
    [Dependency] readonly AccountInfoService _AccountInfoService = null!;
    [Dependency] readonly ChatModeratorService _Moderator = null!;
    [Dependency] readonly SignalBus _SignalBus = null!;
    [Dependency] readonly ILocalization _Localization = null!;
    [Dependency] readonly UIPanelService _UIPanelService = null!;

    /// <summary>
    /// Null until the panel's Build has run, so Load must come after that.
    /// </summary>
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

    void RefreshNickname() => Widget.RefreshNick(_AccountInfoService.Nickname);

    void RefreshLevelInfo()
    {
        // The last level has no next one to count towards, so the bar is full and a word takes the
        // place of the figures.
        if (_AccountInfoService.IsMaxLevel)
        {
            Widget.RefreshLevel(_AccountInfoService.Level, _Localization.Get(Constants.MenuStringKeys.MaxKey), progress: 1);
            return;
        }

        int experience = _AccountInfoService.Experience, needed = _AccountInfoService.NextLevelExperience;
        string text = $"{experience.ToSpacedString()} / {needed.ToSpacedString()}";
        // With 250 of 1000 the bar stands at 0.25. Without the cast the division would be between
        // integers and give 0 until the level is full.
        Widget.RefreshLevel(_AccountInfoService.Level, text, (float)experience / needed);
    }

    void ProfileClick() => _UIPanelService.SwitchToState<MainProfileUIState>(needSaveHistory: true);
}
