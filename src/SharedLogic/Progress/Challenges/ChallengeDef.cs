using TamberLib.Fleet.Inventory;

namespace TamberLib.Progress.Challenges;

/// <summary>A goal: do something a number of times, or reach a value. Ids are unique across all pages of challenges.</summary>
public abstract class ChallengeDef
{
    public string Id = "";
    public ChallengeType ChallengeType;

    /// <summary>The target.</summary>
    public int CollectAmount;

    public CollectType CollectType;

    /// <summary>The qualifier that an action must have to count; with None every action of the type counts.</summary>
    public ChallengeParameter ParameterType;

    public string ParameterValue = "";

    /// <summary>
    /// What one battle must reach to count, for the types that count such battles. The game checks it before it reports the battle.
    /// </summary>
    public int ExceedTarget;

    /// <summary>The id of its rows on the owner's page of rewards.</summary>
    public string RewardId = "";

    /// <summary>The key of a text, in which {0} is the target, {1} the qualifier and {2} the threshold.</summary>
    public string DescriptionLocalizationId = "";
}

/// <summary>One item of a reward; all rows of one id are paid together.</summary>
public abstract class ChallengeRewardDef
{
    public string RewardId = "";
    public string RewardItemId = "";
    public int RewardCount;

    public AddItemRequest ToRequest() => new(RewardItemId, RewardCount);
}
