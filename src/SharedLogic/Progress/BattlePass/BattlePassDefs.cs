using TamberLib.Progress.Challenges;

namespace TamberLib.Progress.BattlePass;

/// <summary>The track of the pass that a reward belongs to.</summary>
public enum BattlePassRewardType { Free, Premium, Elite }

/// <summary>The label shown on a level.</summary>
public enum BattlePassRewardTag { None, Free, Claimed, Starter, Epic, Ultimate }

/// <summary>What a player's fleet must have for a daily challenge to be drawn.</summary>
public enum BPChallengeFilterType { None, HasShipType, HasEquipmentSlot }

/// <summary>One level of the track, which all seasons share.</summary>
public sealed class BattlePassLevelDef
{
    public int Level;

    /// <summary>Counted from the start of the season.</summary>
    public int RequiredXP;

    public BattlePassRewardTag Tag;
}

/// <summary>The season of one month, in every year.</summary>
public sealed class BattlePassSeasonDef
{
    public string Id = "";
    public int MonthNumber;
}

/// <summary>The reward of one level of a season.</summary>
public sealed class BattlePassRewardDef
{
    public string Id = "";
    public int Level;
    public string ItemId = "";
    public int Count;
    public BattlePassRewardType Type;
    public string SeasonId = "";

    /// <summary>The reward is used to advertise the season.</summary>
    public bool IsFeatured;

    /// <summary>The reward is paid as soon as its level is reached, without a click.</summary>
    public bool AutoClaim;

    /// <summary>A copy that gives another item.</summary>
    public BattlePassRewardDef WithItem(string itemId, int count)
    {
        var copy = (BattlePassRewardDef)MemberwiseClone();
        copy.ItemId = itemId;
        copy.Count = count;
        return copy;
    }
}

/// <summary>One item of the reward of a daily challenge.</summary>
public sealed class BattlePassChallengeRewardDef : ChallengeRewardDef;

/// <summary>A challenge that may be active for a day. One is drawn from each group.</summary>
public sealed class BattlePassDailyChallenge : ChallengeDef
{
    /// <summary>The screen offers the pass in place of the reward, but the rules pay the reward to everybody.</summary>
    public bool IsPremium;

    public int Group;

    /// <summary>False withdraws the challenge.</summary>
    public bool AvailableInPool = true;

    public int Weight;
    public int MinPlayerLevel;
    public BPChallengeFilterType FilterType;

    /// <summary>The name of a class of ships, or of a type of slot.</summary>
    public string FilterParameter = "";
}
