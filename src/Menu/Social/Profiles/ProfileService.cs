using Quill.Services;
using TamberLib.Battles;
using VantorDI;
using Zeph.Online.Backend;
using Zeph.Profile.Inventory;
using Zeph.Shell;
using Zeph.Shell.Settings;
using Zeph.UI;

namespace Zeph.Social.Profiles;

/// <summary>Fills the player's own profile each time that it is opened.</summary>
public sealed class ProfileService : ILoadableService, IUnloadableService
{
    [Dependency] readonly MainProfilePanel _Panel = null!;
    [Dependency] readonly SettingsPanel _SettingsPanel = null!;
    [Dependency] readonly UIPanelService _UIPanelService = null!;
    [Dependency] readonly LoadPlayerProfilesService _LoadPlayerProfilesService = null!;
    [Dependency] readonly PlayerStatisticsModule _PlayerStatisticsModule = null!;
    [Dependency] readonly ShipService _ShipService = null!;
    [Dependency] readonly InventoryService _InventoryService = null!;

    object _EnterCallBackKey = null!;
    bool _IsBound;

    public void Load() =>
        _EnterCallBackKey = _UIPanelService.AddCallbackToState<MainProfileUIState>(UIPanelService.CallbackType.Enter, UpdateProfile);

    public void Unload() => _UIPanelService.RemoveCallbackToState(_EnterCallBackKey);

    void UpdateProfile()
    {
        if (!_IsBound)
            _Panel.RenameButton.Clicked += Rename;
        _IsBound = true;

        var profile = _LoadPlayerProfilesService.OwnProfile;
        _Panel.CustomProfileBlock.Setup(profile);
        _Panel.MainStats.ApplyStats(ProfileUtils.AggregateGlobalStatistics(profile), StatisticBlock.MainStats);
        _Panel.ShowAchievements(_PlayerStatisticsModule.GetAchievementsValue);

        var newestFirst = _ShipService.GetShips().Select(_InventoryService.GetTemplateId).Reverse();
        _Panel.ShowShips([.. newestFirst.SelectMany(shipId => profile.ShipsStatistics.Where(ship => ship.ShipId == shipId))]);
    }

    void Rename()
    {
        _UIPanelService.SwitchToState<SettingsUIState>(needSaveHistory: true);
        _SettingsPanel.Form.Tabs.SetSelectedTab("Account", immediate: true);
        _SettingsPanel.Form.AccountNameView.InputField.Select();
    }
}
