/*
 * Supplies the list of the port's screens to the panel service and to MenuScreens, which builds
 * its panels from it. A new screen must be added to NewStates to be known to either.
 */
using Zeph.Events.Holidays;
using Zeph.Events.Roulettes;
using Zeph.Hangar;
using Zeph.Pass;
using Zeph.Shell.Port;
using Zeph.Shell.Settings;
using Zeph.Shop;
using Zeph.Social.Chat;
using Zeph.Social.Profiles;

namespace Zeph.Shell;

/// <summary>The screens of the port.</summary>
public sealed class MenuUIService : UIPanelService
{
    /// <summary>
    /// Clearing the history at home leaves no earlier screen to go back to.
    /// </summary>
    public MenuUIService() => AddCallbackToState<PortUIState>(CallbackType.Enter, StateHistory.Clear);

    public override IReadOnlyList<UIState> States { get; } = NewStates();

    /// <summary>
    /// Each call makes new instances, so compare screens from different calls by class and not by
    /// reference.
    /// </summary>
    public static IReadOnlyList<UIState> NewStates() =>
    [
        new PortUIState(), new ShipsUIState(), new ShipChooseUIState(), new ShipManageUIState(), new ChangeSlotUIState(),
        new MergeUIState(), new ItemShopUIState(), new ShopUIState(), new SettingsUIState(), new HolidayEventUIState(),
        new BattlePassUIState(), new DropRouletteUIState(), new RookiePathUIState(), new CommunityUIState(), new MainProfileUIState(),
    ];
}
