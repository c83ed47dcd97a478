using MessagePack;

namespace TamberLib.BattlePass;

/// <summary>A running challenge of the battle pass.</summary>
[MessagePackObject]
public sealed class BattlePassChallengeState
{
    [Key(0)] public string Id = "";
    [Key(1)] public bool RewardClaimed;
}
