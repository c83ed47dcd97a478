namespace TamberLib.BattlePass;

/// <summary>The track of the pass that a reward lies on.</summary>
public enum BattlePassRewardType { Free, Premium, Elite }

/// <summary>The reward of one level of a season.</summary>
public sealed class BattlePassRewardDef
{
    public string Id = "";
    public int Level;
    public string ItemId = "";
    public int Count;
    public BattlePassRewardType Type;
    public string SeasonId = "";
    public bool IsFeatured;
    public bool AutoClaim;
}
