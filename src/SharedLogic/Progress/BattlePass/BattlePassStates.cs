namespace TamberLib.Progress.BattlePass;

/// <summary>The player's running season.</summary>
[MessagePackObject]
public sealed class BattlePassModuleState
{
    /// <summary>Older profiles stored here what the token in the inventory stores now.</summary>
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

    /// <summary>The last few closed seasons. A changed clock may lead back into one.</summary>
    [Key(13)] public List<PastSeasonState>? PastSeasons;
}

/// <summary>The player's progress in a season when it was closed.</summary>
[MessagePackObject]
public sealed class PastSeasonState
{
    [Key(0)] public string SeasonId = "";
    [Key(1)] public long EndTimestamp;
    [Key(2)] public int Experience;
    [Key(3)] public List<string> CollectedRewards = [];
    [Key(4)] public bool StartWindowShowed;
    [Key(5)] public int Passes;
    [Key(6)] public int ElitePasses;
}

/// <summary>A running challenge of the battle pass.</summary>
[MessagePackObject]
public sealed class BattlePassChallengeState
{
    [Key(0)] public string Id = "";
    [Key(1)] public bool RewardClaimed;
}
