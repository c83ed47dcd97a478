using MessagePack;

namespace TamberLib.Progress.BattlePass;

/// <summary>The player's running season.</summary>
[MessagePackObject]
public sealed class BattlePassModuleState
{
    /// <summary>Older profiles said here what the token in the inventory says now.</summary>
    [Key(0)] public bool LegacyHasPremium;

    [Key(1)] public int AccumulatedBPExperience;
    [Key(2)] public List<string> CollectedRewards = [];
    [Key(3)] public string? CurrentSeason;
    [Key(4)] public long CurrentSeasonEndTimestamp;
    [Key(5)] public List<BattlePassChallengeState> ActiveDailyChallenges = [];
    [Key(6)] public List<BattlePassChallengeState> ActiveEpicChallenges = [];
    [Key(7)] public long NextDailyChallengesRefreshTicks;
    [Key(8)] public bool SeasonSwitchInProgress;
    [Key(9)] public bool StartBPWindowShowed;
    [Key(10)] public int StartBPBattleCount;
    [Key(11)] public bool LegacyHasElite;
    [Key(12)] public bool RookieBPFinished;
}

/// <summary>A running challenge of the battle pass.</summary>
[MessagePackObject]
public sealed class BattlePassChallengeState
{
    [Key(0)] public string Id = "";
    [Key(1)] public bool RewardClaimed;
}
