namespace Zeph.Signals;

// The names of these members are sent as they are written, so their spelling is fixed.

/// <summary>Where a currency came from or went.</summary>
public enum CurrencyCategory
{
    Upgrade = 0,
    Buy = 1,
    Daily = 2,
    ItemShop = 3,
    Ship = 4,
    WeaponReplace = 5,
    BattleResult = 6,
    Offer = 7,
    HolidayEvent = 8,
    BattlePass = 9,
    RefreshBattlePassChallenges = 10,
    SkipBattlePassChallenge = 11,
    RefreshDaily = 12,
    DailyRewards = 13,
}

/// <summary>The shop in which something happened.</summary>
public enum AnalyticsShopType { MainShop, Inventory, ItemShop, RouletteShop }

/// <summary>The kind of goods.</summary>
public enum AnalyticsShopCategory
{
    Offers = 0,
    Gold = 1,
    Daily = 2,
    Banknotes = 3,
    Ship = 4,
    Weapon = 5,
    UpgradeTokens = 6,
    UpgradeBoostTokens = 7,
    NormalKeys = 8,
    PremiumKeys = 9,
}

/// <summary>What the player did with the goods.</summary>
public enum AnalyticsAction { Tap, Buy }

/// <summary>What the player did with an item in the hangar.</summary>
public enum InventoryActionType { View, Equip, Upgrade }

/// <summary>The progress of the preparation of a battle.</summary>
public enum PotentialErrorStatus
{
    None = 0,
    PreparingGameContext = 1,
    ConnectingToMasterServer = 2,
    ConnectingToMatchmaking = 3,
    ReceiveMatchmakingResult = 4,
    ConnectingToGameBattle = 5,
    LoadingTheScene = 6,
}

/// <summary>The result of the search for a match.</summary>
public enum MatchmakingResultType { Success, Fail }

/// <summary>The buttons of the result screen.</summary>
public enum BattleResultPanelAction { to_battle, to_port, team_score }

/// <summary>What happened to the battle pass.</summary>
public enum BattlePassAction { Activate, New_Level }

/// <summary>What a challenge belongs to.</summary>
public enum QuestType { Other, Battle_Pass, Rookie_Path }

/// <summary>What happened to a challenge.</summary>
public enum QuestActionType { Complete, Claim, Skip }

/// <summary>What happened to an offer's window.</summary>
public enum OfferActionType { show, close, purchase }

/// <summary>The place where an offer was opened.</summary>
public enum OfferSourceType { popup, shop, menu_widget }

/// <summary>How an offer is paid for.</summary>
public enum OfferPurchaseType { offer_inapp, offer_hard_currency, offer_soft_currency }

/// <summary>One daily challenge in a report.</summary>
public readonly record struct BpDailyChallengesData(string Id, bool Premium, bool Claimed);
