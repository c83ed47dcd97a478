/*
 * Checks the daily challenges and those of the rookie path together, and then the rewards of both.
 * Check tests each row by itself and leaves its qualifier to CheckQualifier, which asks in turn
 * whether the action reports the qualifier, whether the value exists and whether the player can
 * obtain the item. The switches below are the tables behind these questions, so a new challenge
 * type or qualifier needs its entry there as well.
 */
using System.Globalization;
using TamberLib.Fleet.Equipment;
using TamberLib.Fleet.Inventory;
using TamberLib.Progress.Battles;
using TamberLib.Tables.Defs;
using TamberLib.Trade.Roulettes;
using static TamberLib.Progress.Challenges.ChallengeType;
using Qualifier = TamberLib.Progress.Challenges.ChallengeParameter;

namespace TamberLib.Progress.Challenges;

/// <summary>The rules for all challenges, whoever owns them. Most mistakes would just make a challenge impossible to finish.</summary>
sealed class ChallengeRules : DefinitionRules
{
    protected override void Check()
    {
        // Both pages are joined because ChallengeProcessor puts them into one dictionary by id,
        // where a repeated id would throw.
        List<ChallengeDef> challenges = [.. Defs.BattlePassDailyChallenges, .. Defs.RookiePathChallengeDefs];
        HashSet<string> ids = [];
        foreach (var row in challenges)
        {
            Need(ids.Add(row.Id), row, "another challenge has this id");
            // IsDefined also rejects a number that has no name in the enum.
            Need(row.ChallengeType is not (None or Test) && Enum.IsDefined(row.ChallengeType), row, "no deed is of this type");
            // An unknown value would make ChallengeProcessor throw as soon as a matching action is
            // reported.
            Need(Enum.IsDefined(row.CollectType), row, "there is no such collectType");
            // A target of 0 would be completed by the first matching action, even one with an
            // amount of 0.
            Need(row.CollectAmount >= 1, row, "collectAmount must be at least 1");
            Need(row.DescriptionLocalizationId != "", row, "it has no description");
            CheckQualifier(row);
        }

        // The game checks a battle against one threshold for each type, and its report does not say which.
        foreach (var ofType in challenges.Where(row => HasThreshold(row.ChallengeType)).GroupBy(row => row.ChallengeType))
        {
            // The first row of each type sets the threshold for the rest: of 5, 5 and 7, only the
            // third row breaks the rule.
            foreach (var row in ofType)
                Need(row.ExceedTarget == ofType.First().ExceedTarget, row, $"exceedTarget must be that of '{ofType.First().Id}'");
        }

        foreach (var reward in Defs.BattlePassChallengeRewardDefs.Concat<ChallengeRewardDef>(Defs.RookiePathRewardDefs))
            NeedGift(reward, reward.RewardItemId, reward.RewardCount);
    }

    /// <summary>The possible values of a qualifier, if it is one of a few names.</summary>
    public static string[] NamesOf(Definitions defs, Qualifier qualifier) => qualifier switch
    {
        Qualifier.ItemType => Enum.GetNames<InventoryItemSubtype>(),
        Qualifier.ShipType => [.. defs.PawnTypeDefs.Select(type => type.PawnSubtype).Distinct()],
        Qualifier.WeaponType => Enum.GetNames<EquipmentSlotType>(),
        Qualifier.AchievementType => Enum.GetNames<AchievementType>(),
        Qualifier.RouletteType => Enum.GetNames<RouletteType>(),
        _ => [],
    };

    /// <summary>
    /// Each check relies on the one before it, so a row gets no follow-up message about a qualifier
    /// that has already failed.
    /// </summary>
    void CheckQualifier(ChallengeDef row)
    {
        // Without a qualifier there is nothing more to check. Only FinishBattleValueMore cannot do
        // without one.
        if (row.ParameterType == Qualifier.None)
        {
            Need(row.ChallengeType != FinishBattleValueMore, row, "it needs the parameterType Rank");
            return;
        }

        // When a report has parameters but lacks this one, ChallengeProcessor compares null with
        // the wanted value, and the action does not count.
        bool isReported = QualifiersOf(row.ChallengeType).Contains(row.ParameterType);
        if (!Need(isReported, row, $"{row.ChallengeType} does not report its {row.ParameterType}"))
            return;
        // This stays empty for item ids, shop slots and ranks, and the message then offers no
        // choices.
        string names = string.Join(", ", NamesOf(Defs, row.ParameterType));
        bool exists = Need(Exists(row.ParameterType, row.ParameterValue), row,
            $"'{row.ParameterValue}' is not a valid {row.ParameterType}{(names.Length > 0 ? $"; choose from {names}" : "")}");
        // For an unknown item the question of a price would only repeat the mistake.
        if (exists && row.ParameterType == Qualifier.ItemId)
        {
            Need(CanGet(row.ChallengeType, row.ParameterValue), row,
                $"'{row.ParameterValue}' has no price, so players who lack it could never do this");
        }
    }

    /// <summary>
    /// For these types Check demands the same ExceedTarget in all rows of one type.
    /// </summary>
    static bool HasThreshold(ChallengeType type) =>
        type is TargetDamageInBattle or TargetDamageInBattleByWeaponSlot or TargetDamageInBattleByPawnType or EarnAchievementInBattle;

    /// <summary>The qualifiers in the game's report of such an action.</summary>
    static Qualifier[] QualifiersOf(ChallengeType type) => type switch
    {
        EarnCurrency or SpendCurrency or HavingCurrency or EquipItem or SuccessUpgradeProjectileDamage => [Qualifier.ItemId],
        FinishBattle => [Qualifier.ShipType, Qualifier.Rank],
        FinishBattleValueMore => [Qualifier.Rank],
        WinBattle or ApplyDamageByPawnType or ApplyDamageOneBattleByPawnType or TargetDamageInBattleByPawnType => [Qualifier.ShipType],
        ApplyDamageByWeaponSlot or ApplyDamageOneBattleByWeaponSlot or TargetDamageInBattleByWeaponSlot => [Qualifier.WeaponType],
        EarnAchievement or EarnAchievementOneBattle or EarnAchievementInBattle => [Qualifier.AchievementType],
        SuccessUpgrade => [Qualifier.ItemType],
        BuyItem => [Qualifier.ItemId, Qualifier.ItemType, Qualifier.Rank],
        DailyShop => [Qualifier.ItemId, Qualifier.SlotId],
        RotateRoulette => [Qualifier.RouletteType],
        BuyShip or BuyRankShip => [Qualifier.ItemId, Qualifier.Rank],
        _ => [],
    };

    /// <summary>Whether a player who lacks the item can get it in the way that the challenge asks for.</summary>
    bool CanGet(ChallengeType type, string itemId) => type switch
    {
        BuyItem or BuyShip or BuyRankShip => IsSold(itemId),
        EquipItem or SuccessUpgradeProjectileDamage => IsSold(itemId) || IsMerged(type, itemId),
        _ => true,
    };

    /// <summary>
    /// Follows the merges backwards through CanGet: if C is merged from B and B from A, C can be
    /// had when A is sold. One obtainable source is enough. Only the types for equipping an item or
    /// upgrading its projectile damage come here, since a purchase must find the item itself in the
    /// shop.
    /// </summary>
    bool IsMerged(ChallengeType type, string itemId) =>
        Defs.MergeMapDefs.Exists(merge => merge.Result == itemId && CanGet(type, merge.Source));

    /// <summary>
    /// An item counts as sold if the shop has an entry under its own id.
    /// </summary>
    bool IsSold(string itemId) => Defs.ShopItemDefDict.ContainsKey(itemId);

    /// <summary>
    /// A rank must consist of digits alone: "3" passes, while "-1", "+3" and " 3" fail. The names
    /// must match exactly, including upper and lower case, as they must when ChallengeProcessor
    /// compares them with a report.
    /// </summary>
    bool Exists(Qualifier qualifier, string value) => qualifier switch
    {
        Qualifier.ItemId => Defs.InventoryItemDefDict.ContainsKey(value),
        Qualifier.SlotId => Defs.RotatableShopSlotDefDict.ContainsKey(value),
        Qualifier.Rank => int.TryParse(value, NumberStyles.None, CultureInfo.InvariantCulture, out _),
        _ => NamesOf(Defs, qualifier).Contains(value),
    };
}
