/*
 * Gathers the keys by which interface texts are looked up, in nested classes for the menu,
 * notifications, battle, single windows and shared texts. Fixed texts have a constant with the
 * complete key, while texts that depend on an item, a stat or an enum value get theirs from a
 * method that joins a prefix and the id. The methods just build strings: they don't check that a
 * text exists, and a null string id gives the bare prefix. Keys are therefore a contract with the
 * text tables, and a changed prefix, id or enum name must be changed there too.
 */
using TamberLib.Fleet.Equipment;
using TamberLib.Fleet.Upgrades;
using TamberLib.Progress.Battles;
using TamberLib.Progress.HolidayEvents;
using TamberLib.Remote.Chat;
using Zeph.Items;

namespace Zeph.Localization;

// The keys of texts, and how keys are made from ids.
public static partial class Constants
{
    public static class MenuStringKeys
    {
        public const string EquipmentItemFilter = "Menu/Shop/Filter";
        public const string NoNewMessagesInChat = "Menu/ChatPanel/NoNewMessage";
        public const string EquipmentItemNoFilter = "Menu/Shop/NoFilter";
        public const string LeftTodayItemCountKey = "Menu/Shop/LeftTodayItemCount";
        public const string InvalidNameKey = "Menu/Settings/InvalidName";
        public const string ChooseDifferentNameKey = "Menu/Settings/ChooseDifferentName";
        public const string SettingsKey = "Settings/Label";
        public const string MainProfileKey = "MainProfile/Label";
        public const string JustNow = "Global/ElapsedTime/JustNow";
        public const string MinutesAgo = "Global/ElapsedTime/MinutesAgo";
        public const string MoreThanDay = "Global/ElapsedTime/MoreThanDay";
        /// <summary>
        /// The keys under Menu/BaseEvent are the same for whichever holiday is running; the headers
        /// alone depend on it, through GetPreviewEventName and GetEventPanelHeader.
        /// </summary>
        public const string PreviewAvailableEventPointsKey = "Menu/BaseEvent/PortWidget/AvailableEventPoints";
        public const string EventDescriptionKey = "Menu/BaseEvent/EventPanel/EventDescription";
        public const string UseEventPointsKey = "Menu/BaseEvent/EventPanel/UseEventPoints";
        public const string GetPointsDescriptionKey = "Menu/BaseEvent/EventPanel/GetPointsDescription";
        public const string FreePointsAvailableKey = "Menu/BaseEvent/EventPanel/FreePointsAvailable";
        public const string MaxKey = "Menu/ItemInfo/Max";

        public static string GetPanelNameKey(string panel) => "Menu/UIStates/" + panel;
        /// <summary>
        /// Shares its prefix with both forms of SharedStringKeys.GetSlotNameKey, so a string "X"
        /// here and an enum member named X there lead to the same text.
        /// </summary>
        public static string GetItemTypeNameKey(string itemType) => "ItemTypeName/" + itemType;
        public static string GetItemHistoryDescriptionKey(string itemId) => "ItemHistoryDescription/" + itemId;
        public static string GetStartItemDescriptionKey(string itemId) => "StartItemDescription/" + itemId;
        /// <summary>
        /// A stat can have texts under three prefixes: ItemStatName here, and ItemInfoStatName with
        /// ItemInfoStatPostfix in the next two methods. For "Health" they give
        /// "ItemStatName/Health", "ItemInfoStatName/Health" and "ItemInfoStatPostfix/Health", so a
        /// text under one of them doesn't serve the others.
        /// </summary>
        public static string GetItemStatNameKey(string statId) => "ItemStatName/" + statId;
        public static string GetItemInfoStatNameKey(string statId) => "ItemInfoStatName/" + statId;
        public static string GetItemInfoStatPostfixKey(string statId) => "ItemInfoStatPostfix/" + statId;
        public static string GetShipTypeNameKey(string statId) => "ShipTypeName/" + statId;
        public static string GetItemPeculiarityKey(string id) => "ItemPeculiarity/" + id;
        public static string GetAbilityDescriptionKey(string abilityId) => "AbilityDescription/" + abilityId;
        public static string GetBuffDescriptionKey(string abilityId) => "BuffDescription/" + abilityId;
        /// <summary>
        /// Shares the prefix "Settings/" with SettingsKey, so a tab whose id is "Label" would get
        /// the title of the settings as its name.
        /// </summary>
        public static string GetSettingsTabKey(string tabId) => "Settings/" + tabId;
        public static string GetWeaponStatusKey(string statusId) => "Game/WeaponStatus/" + statusId;
        public static string GetRequirementTypeKey(string requirement) => "Menu/ShipShop/" + requirement;
        /// <summary>
        /// The enum value is joined by its member name, so renaming a member of BanReason changes
        /// the key. A value without a name would appear as its number.
        /// </summary>
        public static string GetCantSendMessageReason(BanReason reason) => "Menu/ChatPanel/CantSendMessageReason/" + reason;
        /// <summary>
        /// Takes a value of any enum, and just the member name enters the key, not the enum's type.
        /// Members of the same name in two enums therefore share one text, and null gives the
        /// prefix alone.
        /// </summary>
        public static string GetRewardMessageSourceTypeKey(Enum source) => "Menu/RewardChatMessageWidget/" + source;
        /// <summary>
        /// The holiday stands inside the path and is joined directly to "Event": a member named X
        /// gives "Menu/XEvent/PortWidget/Header". A new HolidayType member thus needs a text of its
        /// own here and another for GetEventPanelHeader.
        /// </summary>
        public static string GetPreviewEventName(HolidayType holiday) => $"Menu/{holiday}Event/PortWidget/Header";
        public static string GetEventPanelHeader(HolidayType holiday) => $"Menu/{holiday}Event/EventPanel/Header";
    }

    public static class Notifications
    {
        public const string ShipEquipped = "Notification/ShipEquipped";
        public const string ShipAlreadyEquipped = "Notification/ShipAlreadyEquipped";
        public const string ItemEquippedOnShipKey = "Notification/ItemEquippedOnShip";
        public const string ComingSoonKey = "Notification/ComingSoon";
        public const string CopiedToClipboardKey = "Notification/CopiedToClipboard";
        public const string MergeAdditionalItemNullKey = "Notification/MergeAdditionalItemNull";
        public const string RookiePathCantStageClaimKey = "Notification/RookiePathCantStageClaim";
        public const string ReportSendKey = "Notification/ReportSend";
        public const string ModeratorUpdatedKey = "Notification/ModeratorUpdated";
        /// <summary>
        /// The key ends in ReportAlreadyExists, unlike the name of the constant, so search the text
        /// tables for that.
        /// </summary>
        public const string ReportBlockedKey = "Notification/ReportAlreadyExists";

        /// <summary>
        /// MenuStringKeys.GetCantSendMessageReason makes a different key from the same BanReason,
        /// under "Menu/ChatPanel/". A new reason needs a text under both prefixes.
        /// </summary>
        public static string GetBanChatKey(BanReason reason) => "Notification/CantSendMessageReason/" + reason;
    }

    public static class GameStringKeys
    {
        public const string MissileAlertKey = "Game/Alert/Missile";
        public const string MainPawnDamageAlertKey = "Game/Alert/MainPawnDamage";

        public static string GetThrottleKey(string id) => "Game/Throttle/" + id;
    }

    public static class PrepareGameStatusKeys
    {
        /// <summary>
        /// These are complete keys and can be looked up directly, whereas the ids in
        /// LoadingStatusKeys first need their prefix.
        /// </summary>
        public const string ConnectingToGameServerStatusKey = "Matchmaking/ConnectingToGameServer";
        public const string InitializingPlayersSearchStatusKey = "Matchmaking/InitializingPlayersSearch";
        public const string SearchingForPlayersStatusKey = "Matchmaking/SearchingForPlayers";
        public const string ConnectingToBattleStatusKey = "Matchmaking/ConnectingToBattle";
        public const string LoadingTheBattleStatusKey = "Matchmaking/LoadingTheBattle";
    }

    public static class SharedStringKeys
    {
        public const string WarningText = "Global/Warning";
        public const string CriticalErrorText = "Global/CriticalError";
        public const string CriticalErrorDescriptionText = "Global/Backend/CriticalError/Description";
        public const string CloseAppManually = "Global/Backend/CriticalError/CloseAppManually";
        public const string ConnectionError = "Global/ConnectionError";
        public const string ReconnectTitle = "Window/LostConnection/Title";
        public const string LeaveButton = "Button/Leave";
        public const string ErrorText = "Global/Error";
        public const string OkText = "Global/Ok";
        /// <summary>
        /// The prefix doesn't follow the name: this shared text is under "Window/", while OkText,
        /// CancelText and CloseText are under "Global/". Copy the whole key instead of guessing it
        /// from a neighbour.
        /// </summary>
        public const string RetryText = "Window/Retry";
        public const string CancelText = "Global/Cancel";
        public const string CloseText = "Global/Close";
        public const string NotEnough = "Global/NotEnough";
        public const string NotEnoughMoney = "Global/NotEnoughMoney";
        /// <summary>
        /// Extends the key of NotEnoughMoney, which is a text in its own right. A slash therefore
        /// doesn't mean that the part before it is merely a folder.
        /// </summary>
        public const string GoToShop = "Global/NotEnoughMoney/Go";
        public const string PhotonConnectionProblemDescription = "Global/Photon/ConnectionProblem/Description";
        public const string YouWillReturnedToMenu = "Global/YouWillReturnedToMenu";
        public const string PurchaseFailed = "Global/PurchaseFailed";
        public const string PurchaseFailedDescription = "Global/PurchaseFailedDescription";
        public const string IAPPurchaseFatalFailedDescription = "Global/IAPPurchaseFatalFailedDescription";
        public const string NotEnoughSpace = "Window/NotEnoughSpace";
        public const string ClearSpaceAdvice = "Window/ClearSpaceAdvice";
        public const string BundleLoadingError = "Window/BundleLoadingError";
        public const string CheckInternetConnection = "Window/CheckInternetConnection";
        public const string BuyText = "Global/Buy";
        public const string UsePromoCodeFailed = "Global/UsePromoCodeFailed";
        public const string ApplyPromoCodeFailedDescription = "Global/ApplyPromoCodeFailedDescription";
        public const string PromoCodeAlreadyActivatedDescription = "Global/PromoCodeAlreadyActivatedDescription";
        public const string NoPromoCodeDescription = "Global/NoPromoCodeDescription";
        public const string PromoCodeMaxLimitDescription = "Global/PromoCodeMaxLimitDescription";
        public const string RefreshDailyChallengesTitle = "RefreshDailyChallenges/Title";
        public const string RefreshDailyChallengesDescription = "RefreshDailyChallenges/Description";
        public const string DayText = "Global/Day";

        /// <summary>
        /// There is no slash after "Default", unlike the other methods of this class: a slot named
        /// X gives "DefaultX".
        /// </summary>
        public static string GetDefaultItemForSlotKey(EquipmentSlotType slot) => "Default" + slot;
        public static string GetItemNameKey(string itemId) => "ItemName/" + itemId;
        public static string GetLabelSubtypeKey(string subtype) => "Menu/ItemGroupLabelSubtype/" + subtype;
        /// <summary>
        /// The two overloads build the key in the same way, so an EquipmentSlotType and an
        /// ItemSubtype with the same member name get the same text. To give them different texts,
        /// one overload would need its own prefix.
        /// </summary>
        public static string GetSlotNameKey(EquipmentSlotType slot) => "ItemTypeName/" + slot;
        public static string GetSlotNameKey(ItemSubtype subtype) => "ItemTypeName/" + subtype;
        public static string GetAchievementKey(AchievementType achievement) => "AchievementType/" + achievement;
    }

    public static class UpgradeItemWindow
    {
        /// <summary>
        /// A constant in spite of its name, like GetUpgradeKey; neither takes an argument.
        /// </summary>
        public const string GetAddUpgradeChanceKey = "Window/UpgradeItem/AddUpgradeChance";
        public const string GetUpgradeKey = "Window/UpgradeItem/Upgrade";

        /// <summary>
        /// The first matching arm wins, so the order matters. A failure has one text whether a
        /// level or a stat was being upgraded, hence isLevel is ignored there. Any other result R
        /// gives "Window/UpgradeItem/UpgradeLevelResult/R" when isLevel is true and
        /// "Window/UpgradeItem/UpgradeStatResult/R" otherwise. If the arm for true came first, a
        /// failed level upgrade would ask for "UpgradeLevelResult/Failure" instead of
        /// "Result/Failure".
        /// </summary>
        public static string GetUpgradeResultDescriptionKey(UpgradeResult result, bool isLevel) => (result, isLevel) switch
        {
            (UpgradeResult.Failure, _) => $"Window/UpgradeItem/Result/{result}",
            (_, true) => $"Window/UpgradeItem/UpgradeLevelResult/{result}",
            _ => $"Window/UpgradeItem/UpgradeStatResult/{result}",
        };
    }

    public static class ConfirmAccountDeletionWindowKeys
    {
        /// <summary>
        /// The prefix is ConfirmAccountDeletion here and ConfirmAccountDeleted in the next class.
        /// The two windows have separate texts for Title, Main and Description, so take care not to
        /// mix the two when copying a key.
        /// </summary>
        public const string Title = "Window/ConfirmAccountDeletion/Title";
        public const string ConfirmAccountDeletionMain = "Window/ConfirmAccountDeletion/Main";
        public const string ConfirmAccountDeletionDescription = "Window/ConfirmAccountDeletion/Description";
        public const string Delete = "Window/ConfirmAccountDeletion/Delete";
        public const string DoNotDelete = "Window/ConfirmAccountDeletion/DoNotDelete";
    }

    public static class ConfirmAccountDeletedWindow
    {
        public const string Title = "Window/ConfirmAccountDeleted/Title";
        public const string ConfirmAccountDeletedMain = "Window/ConfirmAccountDeleted/Main";
        public const string ConfirmAccountDeletedDescription = "Window/ConfirmAccountDeleted/Description";
        public const string Exit = "Window/ConfirmAccountDeleted/Exit";
    }

    public static class DailyRewardWindow
    {
        public const string FinalRewardDescription = "Window/DailyRewardWindow/FinalRewardDescription";
    }

    public static class RookiePath
    {
        public const string StageKey = "RookiePathPanel/Stage/Stage";
        public const string StageUnlockKey = "RookiePathPanel/Stage/Unlock";

        /// <summary>
        /// The stage id comes last, after "Description/", whereas StageKey and StageUnlockKey are
        /// the same for all stages.
        /// </summary>
        public static string GetStageDescriptionKey(string stageId) => "RookiePathPanel/Stage/Description/" + stageId;
    }

    public static class PushNotifications
    {
        /// <summary>
        /// These are keys and not the message itself, so they have to be turned into text before a
        /// notification is shown.
        /// </summary>
        public const string DailyRewardDescription = "PushNotification/DailyReward/Description";
        public const string DropRouletteStartSeasonDescription = "PushNotification/DropRouletteStartSeason/Description";
        public const string DropRouletteEndSeasonDescription = "PushNotification/DropRouletteEndSeason/Description";
        public const string HolidayEventStartDescription = "PushNotification/HolidayEventStart/Description";
        public const string HolidayEventEndDescription = "PushNotification/HolidayEventEnd/Description";
        public const string HolidayEventLifetimeDescription = "PushNotification/HolidayEventLifetime/Description";
    }

    public static class LoadingStatusKeys
    {
        /// <summary>
        /// A bare id and not a key: looked up without GetLoadingScreenKey, it lacks the prefix
        /// "LoadingStatus/".
        /// </summary>
        public const string DefaultLoadingStatus = "DefaultLoadingStatus";
        public const string InitLogin = "InitLogin";
        public const string InitConnectToServer = "InitConnectToServer";
        public const string GameUnloadGame = "GameUnloadGame";
        public const string MenuStartLoad = "MenuStartLoad";
        public const string MenuLoadScene = "MenuLoadScene";
        public const string MenuLoadResources = "MenuLoadResources";
        public const string MenuPrepareServices = "MenuPrepareServices";
        public const string MenuInitialize = "MenuInitialize";
        public const string MenuLoadEnding = "MenuLoadEnding";

        public static string GetLoadingScreenKey(string statusId) => "LoadingStatus/" + statusId;
    }

    public static class Profile
    {
        public const string ModeratorStatus = "Profile/Status/Moderator";

        /// <summary>
        /// Uses "Profile/Stat/", which is easily confused with the "Profile/Status/" of
        /// ModeratorStatus: the first holds names of statistics, the second the standing of a
        /// player.
        /// </summary>
        public static string GetProfileStatsKey(string statId) => "Profile/Stat/" + statId;
    }
}
