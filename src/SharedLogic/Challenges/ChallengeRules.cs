/*
 * Checks the challenges of the battle pass and the rookie path in one pass, then the rewards of
 * both. Each challenge is tested for its own fields and for its qualifier, the parameter that
 * narrows which deeds count. QualifiersOf says which qualifiers a type of deed can have, and
 * Exists whether the value names something real; a new challenge type or qualifier has to be
 * entered there, or rows that use it are refused. The small public helpers serve the rules of
 * other features, such as those of the daily challenges.
 */
using System.Globalization;
using TamberLib.Battles;
using TamberLib.Defs;
using TamberLib.Equipment;
using TamberLib.Inventory;
using TamberLib.Roulettes;
using static TamberLib.Challenges.ChallengeType;
using Qualifier = TamberLib.Challenges.ChallengeParameter;

namespace TamberLib.Challenges;

/// <summary>What all challenges must keep to, whoever owns them. After most slips a challenge would just never end.</summary>
sealed class ChallengeRules : IDefinitionRules
{
    public void Check(Definitions defs, DefinitionsCheck check)
    {
        // Both owners share one list, so an id must be unique across them, and the comparison of
        // thresholds further down spans them too.
        List<ChallengeDef> challenges = [.. defs.BattlePassDailyChallenges, .. defs.RookiePathChallengeDefs];
        HashSet<string> ids = [];
        foreach (var row in challenges)
        {
            check.Need(ids.Add(row.Id), row, "another challenge has this id");
            // IsDefined also refuses a number that has no name in the enum.
            check.Need(row.ChallengeType is not (None or Test) && Enum.IsDefined(row.ChallengeType), row, "no deed is of this type");
            check.Need(Enum.IsDefined(row.CollectType), row, "there is no such collectType");
            check.Need(row.CollectAmount >= 1, row, "collectAmount must be at least 1");
            check.Need(row.DescriptionLocalizationId != "", row, "it has no description");
            CheckQualifier(row, defs, check);
        }

        // The game tests a battle against one threshold for each type, and its report does not say which.
        foreach (var ofType in challenges.Where(row => HasThreshold(row.ChallengeType)).GroupBy(row => row.ChallengeType))
        {
            // The first row of a type sets the measure: with targets 500, 500 and 700, only the
            // third is at fault.
            foreach (var row in ofType)
                check.Need(row.ExceedTarget == ofType.First().ExceedTarget, row, $"exceedTarget must be that of '{ofType.First().Id}'");
        }

        foreach (var reward in defs.BattlePassChallengeRewardDefs.Concat<ChallengeRewardDef>(defs.RookiePathRewardDefs))
            check.NeedGift(defs, reward, reward.RewardItemId, reward.RewardCount);
    }

    /// <summary>For the owner of a page of rewards.</summary>
    public static void NeedReward(DefinitionsCheck check, object row, string rewardId, IEnumerable<ChallengeRewardDef> page) =>
        check.Need(page.Any(reward => reward.RewardId == rewardId),
            row, $"the reward '{rewardId}' has no rows, so it could never be claimed");

    public static bool IsClassOfShips(Definitions defs, string name) => defs.PawnTypeDefs.Exists(type => type.PawnSubtype == name);

    /// <summary>
    /// The name must match exactly, case included. A number in text form fails too, though
    /// Enum.TryParse would take it.
    /// </summary>
    public static bool IsNameOf<T>(string name) where T : struct, Enum => Enum.GetNames<T>().Contains(name);

    static void CheckQualifier(ChallengeDef row, Definitions defs, DefinitionsCheck check)
    {
        // A challenge without a qualifier counts every deed of its type, which is fine for all but
        // FinishBattleValueMore. Its parameterValue is not looked at.
        if (row.ParameterType == Qualifier.None)
        {
            check.Need(row.ChallengeType != FinishBattleValueMore, row, "it needs the parameterType Rank");
            return;
        }

        // The value is only looked up once the qualifier suits the type, so a row gets one fault
        // here at most. FinishBattle with ItemId fails at the first test; with Rank and the value
        // 'abc' it passes that and fails at the second.
        bool isReported = QualifiersOf(row.ChallengeType).Contains(row.ParameterType);
        if (check.Need(isReported, row, $"no {row.ChallengeType} tells its {row.ParameterType}"))
            check.Need(Exists(row.ParameterType, row.ParameterValue, defs), row, $"'{row.ParameterValue}' is no {row.ParameterType}");
    }

    /// <summary>
    /// A type listed here must have the same exceedTarget in all its challenges.
    /// </summary>
    static bool HasThreshold(ChallengeType type) =>
        type is TargetDamageInBattle or TargetDamageInBattleByWeaponSlot or TargetDamageInBattleByPawnType or EarnAchievementInBattle;

    /// <summary>What the game's report of such a deed carries.</summary>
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

    /// <summary>
    /// A Rank may hold digits only, as NumberStyles.None allows neither sign nor spaces: '3'
    /// passes, '-3' and ' 3' do not.
    /// </summary>
    static bool Exists(Qualifier qualifier, string value, Definitions defs) => qualifier switch
    {
        Qualifier.ItemId => defs.InventoryItemDefDict.ContainsKey(value),
        Qualifier.ItemType => IsNameOf<InventoryItemSubtype>(value),
        Qualifier.ShipType => IsClassOfShips(defs, value),
        Qualifier.WeaponType => IsNameOf<EquipmentSlotType>(value),
        Qualifier.AchievementType => IsNameOf<AchievementType>(value),
        Qualifier.SlotId => defs.RotatableShopSlotDefDict.ContainsKey(value),
        Qualifier.Rank => int.TryParse(value, NumberStyles.None, CultureInfo.InvariantCulture, out _),
        Qualifier.RouletteType => IsNameOf<RouletteType>(value),
        _ => false,
    };
}
