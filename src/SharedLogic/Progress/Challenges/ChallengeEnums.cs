namespace TamberLib.Progress.Challenges;

/// <summary>The kind of action that a challenge counts. The numbers are sent in commands.</summary>
public enum ChallengeType
{
    None = 0,
    Test = 1,
    EarnCurrency = 2,
    FinishBattle = 3,
    FinishBattleValueMore = 4,
    WinBattle = 5,
    ApplyDamage = 6,
    ApplyDamageByWeaponSlot = 7,
    ApplyDamageByPawnType = 8,
    ApplyDamageOneBattle = 9,
    ApplyDamageOneBattleByWeaponSlot = 10,
    ApplyDamageOneBattleByPawnType = 11,
    TargetDamageInBattle = 12,
    TargetDamageInBattleByWeaponSlot = 13,
    TargetDamageInBattleByPawnType = 14,
    EarnAchievement = 15,
    EarnAchievementOneBattle = 16,
    EarnAchievementInBattle = 17,
    SpendCurrency = 18,
    SuccessUpgrade = 19,
    BuyItem = 20,
    DailyShop = 21,
    HavingCurrency = 22,
    EquipItem = 23,
    CompleteBattlePassTask = 24,
    GetRewardChallengeBattlePass = 25,
    GetRewardBattlePass = 26,
    RotateRoulette = 27,
    SuccessUpgradeProjectileDamage = 28,
    BuyShip = 29,
    BuyRankShip = 30,
}

/// <summary>A qualifier that an action has and a challenge may require. No action has those from 1 to 3.</summary>
public enum ChallengeParameter
{
    None = 0,
    Param1 = 1,
    ParamPamPam = 2,
    KillStreakAmount = 3,
    ItemId = 4,
    ItemType = 5,
    ShipType = 6,
    WeaponType = 7,
    AchievementType = 8,
    SlotId = 9,
    Rank = 10,
    RouletteType = 11,
}

/// <summary>How the amounts of the actions become progress.</summary>
public enum CollectType
{
    /// <summary>The amounts add up.</summary>
    Sum,

    /// <summary>The largest amount counts.</summary>
    Max,

    /// <summary>The latest amount counts.</summary>
    Current,
}
