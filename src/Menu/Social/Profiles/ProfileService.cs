/*
 * Passes the player's own data to the profile panel. ConnectControls ties the rename button to the
 * settings, and OnEnter sets card, figures, achievements and ships anew on each visit, so changes
 * made since the last one appear. The panel fetches nothing itself.
 */
using TamberLib.Progress.Battles;
using Zeph.Online.Backend;
using Zeph.Profile.Inventory;
using Zeph.Shell;
using Zeph.Shell.Settings;

namespace Zeph.Social.Profiles;

/// <summary>Fills the player's own profile each time that it is opened.</summary>
public sealed class ProfileService : MenuScreenService<MainProfileUIState>
{
    [Dependency] readonly MainProfilePanel _Panel = null!;
    [Dependency] readonly SettingsPanel _SettingsPanel = null!;
    [Dependency] readonly LoadPlayerProfilesService _LoadPlayerProfilesService = null!;
    [Dependency] readonly PlayerStatisticsModule _PlayerStatisticsModule = null!;
    [Dependency] readonly ShipService _ShipService = null!;
    [Dependency] readonly InventoryService _InventoryService = null!;

    protected override void ConnectControls() => _Panel.RenameButton.Clicked += OpenNameSetting;

    protected override void OnEnter()
    {
        var profile = _LoadPlayerProfilesService.OwnProfile;
        _Panel.CustomProfileBlock.Setup(profile);
        _Panel.MainStats.ApplyStats(ProfileUtils.AggregateGlobalStatistics(profile), StatisticBlock.MainStats);
        _Panel.ShowAchievements(_PlayerStatisticsModule.GetAchievementsValue);

        // The order of GetShipIds is turned round, so its last ship is listed first.
        var bestFirst = _ShipService.GetShipIds().Select(_InventoryService.GetTemplateId).Reverse();
        // The ids set the order, not the profile. With C, B, A and records for A and C only, the
        // rows are C, A: a ship without a record gets no row.
        _Panel.ShowShips([.. bestFirst.SelectMany(shipId => profile.ShipsStatistics.Where(ship => ship.ShipId == shipId))]);
    }

    void OpenNameSetting()
    {
        // The settings are opened first, so that their panel is on screen when its tab and its
        // name field are selected.
        _UIPanelService.SwitchToState<SettingsUIState>(needSaveHistory: true);
        _SettingsPanel.Form.Tabs.SetSelectedTab("Account", immediate: true);
        _SettingsPanel.Form.AccountNameView.InputField.Select();
    }
}
