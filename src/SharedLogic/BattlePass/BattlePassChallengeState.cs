namespace TamberLib.BattlePass;

/// <summary>A running challenge of the battle pass.</summary>
public sealed class BattlePassChallengeState
{
    public string Id = "";
    public bool RewardClaimed;
}
