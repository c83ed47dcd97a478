using TamberLib.Tables;

namespace Zeph.Localization;

/// <summary>The ids, text keys and numbers that several features name.</summary>
public static partial class Constants
{
    public static class Currency
    {
        public const string CurrencyReal = "currency_real";
        public const string CurrencySoft = CurrencyConstants.SoftCurrencyItemId;
        public const string CurrencyHard = CurrencyConstants.HardCurrencyItemId;
        public const string CurrencyUpgrade = CurrencyConstants.UpgradeCurrencyItemId;
        public const string CurrencyUpgradeBoost = CurrencyConstants.CurrencyUpgradeBoostItemId;
        public const string CurrencyBattlePass = "currency_battlepass";
        public const string CurrencyBust = "currency_bust";
        public const string CurrencyHolidayEvent = CurrencyConstants.HolidayCurrencyItemId;
        public const string CurrencyType = ItemConstants.CurrencyType;
        public const string Experience = "Experience";
        public const string BattlePassExperience = "BattlePassExperience";
        public const string NormalRouletteKeyId = CurrencyConstants.NormalRouletteKeyId;
        public const string PremiumRouletteKey = CurrencyConstants.PremiumRouletteKey;

        public static IReadOnlyList<string> AllCurrencies { get; } =
        [
            CurrencyReal, CurrencySoft, CurrencyHard, CurrencyUpgrade, CurrencyUpgradeBoost, CurrencyBattlePass, CurrencyBust,
            BattlePassExperience, Experience,
        ];

        public static IReadOnlyList<string> AnalyticCurrencies { get; } =
        [
            CurrencyReal, CurrencySoft, CurrencyHard, CurrencyUpgrade, CurrencyUpgradeBoost, PremiumRouletteKey, NormalRouletteKeyId,
            CurrencyHolidayEvent,
        ];

        public static IReadOnlyList<string> PayCurrencies { get; } = [CurrencyReal, CurrencySoft, CurrencyHard];
        public static IReadOnlySet<string> AllCurrenciesSet { get; } = AllCurrencies.ToHashSet();
        public static IReadOnlySet<string> AnalyticCurrenciesSet { get; } = AnalyticCurrencies.ToHashSet();
    }

    public static class Experience
    {
        public const string ExperienceType = "Experience";
        public const string ExperienceId = ExperienceConstants.ExperienceItemId;
    }

    public static class Panels
    {
        public const string ShopItemFORMAT_TEMP = "{0}";
        public const string PortMenuPanelId = "Port";
        public const string ShipsMenuPanelId = "Ships";
        public const string ShipChoosePanelId = "ShipChoose";
        public const string ItemShopPanelId = "ItemShop";
        public const string RookiePathId = "RookiePath";
        public const string ShopPanelId = "Shop";
        public const string ManageMenuPanelId = "Manage";
    }

    public static class ChatSwitcher
    {
        public const string GlobalChat = "GlobalChat";
        public const string RegionChat = "RegionChat";
        public const string Klan = "Klan";
        public const string Friend = "Friend";
        public const string Group = "Group";
    }

    public static class DropRouletteSwitcher
    {
        public const string StandartDrop = "StandartDrop";
        public const string ClassifiedDrop = "ClassifiedDrop";
        public const string Shop = "Shop";
    }

    public static class Gestures
    {
        public const string HandClickHint = "HandClickHint";
        public const string CircleClickHint = "CircleClickHint";
        public const string ArmDoubleTab = "Arm_double_tap";
        public const string ArmHold = "Arm_hold";
        public const string ArmSwipeLeft = "Arm_swipe_left";
        public const string ArmSwipeRight = "Arm_swipe_right";
        public const string ArmSwipeUp = "Arm_swipe_up";
    }

    public static class Audio
    {
        public const string StartShipMusic = "StartShipMusicAudioClip";
        public const string GameAmbient = "GameOceanAmbienceAudioClip";
        public const string GameMusic = "GameMusicAudioClip";
        public const string MenuAmbient = "ocean_ambient_1";
        public const string MenuMusic = "MenuMusic";
        public const string TurretShoot = "TurretShootAudioClip";
    }
}
