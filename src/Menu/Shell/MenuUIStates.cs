using Zeph.Events.Holidays;
using Zeph.Events.Roulettes;
using Zeph.Hangar;
using Zeph.Pass;
using Zeph.Shell.Header;
using Zeph.Shell.Port;
using Zeph.Shell.Settings;
using Zeph.Shop;
using Zeph.Social.Chat;
using Zeph.Social.Profiles;
using Zeph.UI;

namespace Zeph.Shell;

/// <summary>Marks a screen whose backdrop hides the harbour, which is still heard.</summary>
public interface IShadedUIState;

/// <summary>Marks a screen that covers the harbour: a backdrop hides it, and its engines fall silent.</summary>
public interface ICoveringUIState : IShadedUIState;

/// <summary>Home: every way back ends here.</summary>
public sealed class PortUIState() : UIState(typeof(MainPanel), typeof(HeaderPanel), typeof(MenuSwitcherPanel));

/// <summary>The ship shop.</summary>
public sealed class ShipsUIState() : UIState(
    typeof(ShipShopPanel), typeof(ShipInfoPanel), typeof(ItemInfoPanel), typeof(HeaderPanel), typeof(MenuSwitcherPanel));

/// <summary>The player's fleet.</summary>
public sealed class ShipChooseUIState() : UIState(
    typeof(ShipChoosePanel), typeof(ShipInfoPanel), typeof(ItemInfoPanel), typeof(HeaderPanel), typeof(MenuSwitcherPanel));

/// <summary>One ship with its slots and upgrades.</summary>
public sealed class ShipManageUIState() : UIState(
    typeof(ShipManagePanel), typeof(ShipInfoPanel), typeof(HeaderPanel), typeof(MenuSwitcherPanel));

/// <summary>What could stand in one slot.</summary>
public sealed class ChangeSlotUIState() : UIState(typeof(ChangeSlotPanel), typeof(HeaderPanel), typeof(MenuSwitcherPanel));

public sealed class MergeUIState() : UIState(typeof(MergePanel), typeof(HeaderPanel), typeof(MenuSwitcherPanel)), ICoveringUIState;

/// <summary>The armoury: weapons, aircraft and camouflages for sale.</summary>
public sealed class ItemShopUIState() : UIState(typeof(ItemShopPanel), typeof(HeaderPanel), typeof(MenuSwitcherPanel)), ICoveringUIState;

/// <summary>Currencies, the daily shop and offers.</summary>
public sealed class ShopUIState() : UIState(typeof(HeaderPanel), typeof(MenuSwitcherPanel), typeof(ShopPanel)), ICoveringUIState;

public sealed class SettingsUIState() : UIState(typeof(SettingsPanel)), ICoveringUIState;

public sealed class HolidayEventUIState() : UIState(typeof(HolidayEventPanel)), ICoveringUIState;

public sealed class BattlePassUIState() : UIState(typeof(BattlePassPanel)), ICoveringUIState;

public sealed class DropRouletteUIState() : UIState(typeof(HeaderPanel), typeof(DropRoulettePanel)), ICoveringUIState;

public sealed class RookiePathUIState()
    : UIState(typeof(HeaderPanel), typeof(RookiePathPanel), typeof(MenuSwitcherPanel)), ICoveringUIState;

/// <summary>The chat.</summary>
public sealed class CommunityUIState() : UIState(typeof(CommunityPanel)), IShadedUIState;

public sealed class MainProfileUIState() : UIState(typeof(HeaderPanel), typeof(MainProfilePanel)), IShadedUIState;
