using MessagePack;
using TamberLib.Constants;
using TamberLib.Inventory;
using TamberLib.Modules;
using VantorDI;

namespace TamberLib.BattlePass;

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

/// <summary>The season with its track of rewards. So far it only answers what conditions ask: no season ever begins.</summary>
[NotBuilt]
public sealed class BattlePassModule(ISharedLogic logic) : SharedLogicModule<BattlePassModuleState>(logic)
{
    [Dependency] readonly InventoryModule _InventoryModule = null!;

    public string? CurrentSeason => State.CurrentSeason;

    /// <summary>The end of the season, in ticks.</summary>
    public long SeasonEndTimeSpan => State.CurrentSeasonEndTimestamp;

    public bool HasPremium => _InventoryModule.GetInventoryItemCount(ItemConstants.TokenBattlePassId) > 0;
    public bool HasElite => _InventoryModule.GetInventoryItemCount(ItemConstants.TokenBattlePassEliteId) > 0;

    /// <summary>The ticks that are left of a season.</summary>
    public static long SeasonEndTimeTicks(DateTime now, long endTicks) => Math.Max(0, endTicks - now.Ticks);
}
