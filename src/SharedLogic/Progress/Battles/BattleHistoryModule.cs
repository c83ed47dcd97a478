using TamberLib.State.Commands;

namespace TamberLib.Progress.Battles;

[MessagePackObject]
public sealed class BattleHistoryModuleState
{
    /// <summary>Newest first.</summary>
    [Key(0)] public List<BattleResult> BattleHistory = [];

    [Key(1)] public long LastBattleTimestamp;
}

/// <summary>Remembers the last battles and derives the player's skill from them, for matchmaking and the bots.</summary>
public sealed class BattleHistoryModule(ISharedLogic logic) : SharedLogicModule<BattleHistoryModuleState>(logic)
{
    public const int TrackedBattlesCount = 20;

    /// <summary>Up to the first value a player meets no human rivals; each further step of the second allows one more.</summary>
    const float SkillWithoutRivals = 0.3f, SkillPerRival = 0.1f;

    const float SkillOfHardestBots = 0.4f;

    [Dependency] readonly PlayerStatisticsModule _PlayerStatisticsModule = null!;

    public DateTime LastBattleTime => new(State.LastBattleTimestamp, DateTimeKind.Utc);

    /// <summary>
    /// The share of kills in kills and deaths. Each battle not yet played counts as a death, so that newcomers start low.
    /// </summary>
    public float SkillLevel
    {
        get
        {
            var battles = State.BattleHistory.Take(TrackedBattlesCount).ToList();
            long kills = battles.Sum(battle => (long)battle.Kills);
            long deaths = battles.Sum(battle => (long)battle.Death) + TrackedBattlesCount - battles.Count;
            return kills == 0 ? 0 : (float)kills / (kills + deaths);
        }
    }

    public static int CalculateMaxRivalPlayer(float skillLevel)
    {
        float rivals = (skillLevel - SkillWithoutRivals) / SkillPerRival;
        return float.IsFinite(rivals) ? (int)rivals : 0;
    }

    public static float GetBotDifficulty(float skillLevel) => Math.Min(skillLevel / SkillOfHardestBots, 1);

    public static float GetSkillLevelByBotDifficulty(float botDifficulty) => botDifficulty * SkillOfHardestBots;

    public int GetMaxRivalPlayer(int teamSize, float skillLevel) => Math.Max(0, Math.Min(teamSize, CalculateMaxRivalPlayer(skillLevel)));

    [SharedCommand]
    public void AddBattleHistory(BattleResultFullInfo info)
    {
        var history = State.BattleHistory;
        history.Insert(0, new BattleResult { Kills = info.Kills, Death = info.Death });
        while (history.Count > TrackedBattlesCount)
            history.RemoveAt(history.Count - 1);

        State.LastBattleTimestamp = CommandTimestamp.Ticks;
        _PlayerStatisticsModule.AddBattleStatistics(info);
    }
}
