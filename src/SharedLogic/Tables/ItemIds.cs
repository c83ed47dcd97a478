/*
 * Holds the ids and type names that rules compare with the text in rows, so each value must match
 * the content exactly. The maps in Definitions use the default string comparer, which tells
 * capitals apart. As constants, the values are compiled into the code that uses them, so a change
 * needs dependent assemblies rebuilt.
 */
namespace TamberLib.Tables;

/// <summary>The currencies that rules refer to by name.</summary>
public static class CurrencyConstants
{
    public const string SoftCurrencyItemId = "currency_soft";
    public const string HardCurrencyItemId = "currency_hard";
    public const string UpgradeCurrencyItemId = "currency_upgrade";
    public const string CurrencyUpgradeBoostItemId = "currency_upgradeboost";
    /// <summary>
    /// The capitals are part of the id: a row written as currency_chesttoken would be a different
    /// key.
    /// </summary>
    public const string ChestTokenCurrencyItemId = "Currency_ChestToken";
    /// <summary>
    /// NeedGift reports a row that gives this item, whatever its count.
    /// </summary>
    public const string HolidayCurrencyItemId = "currency_holiday";
    public const string BattlePassExperienceItemId = "battle_pass_experience";
    public const string BattlePassExperienceSmallPack = "battle_pass_points_small";
    public const string BattlePassExperienceMediumPack = "battle_pass_points_medium";
    public const string BattlePassExperienceBigPack = "battle_pass_points_big";
    public const string NormalRouletteKeyId = "roulette_key_normal";
    public const string PremiumRouletteKey = "roulette_key_premium";
}

public static class ExperienceConstants
{
    public const string ExperienceItemId = "experience";
}

/// <summary>The item types and the other items that rules refer to by name.</summary>
public static class ItemConstants
{
    public const string ShipType = "Ship";
    public const string CurrencyType = "Currency";
    public const string WeaponType = "Weapon";
    public const string PawnType = "Pawn";
    public const string CamouflageType = "Camouflage";

    public const string TokenBattlePassId = "token_battle_pass";
    public const string TokenBattlePassEliteId = "token_battle_pass_elite";
    public const string BattlePassSeasonEndId = "battle_pass_season_end";
}
