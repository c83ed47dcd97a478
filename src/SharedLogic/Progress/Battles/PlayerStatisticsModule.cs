/*
 * Adds each finished battle to running totals, from which the averages are derived, so no single
 * battle needs to be kept here. BattleHistoryModule passes every battle it records to
 * AddBattleStatistics, which updates the achievement totals first and then the entry of the ship.
 * Entries are created when first needed.
 */
namespace TamberLib.Progress.Battles;

/// <summary>Both lists are in the order of first occurrence.</summary>
[MessagePackObject]
public sealed class PlayerStatisticsState
{
    [Key(0)] public List<ShipStatistics> ShipsStatistics = [];
    [Key(1)] public List<BattleAchievement> AchievementStatistics = [];
}

/// <summary>The sums of all battles in ships of one template.</summary>
[MessagePackObject]
public sealed class ShipStatistics
{
    /// <summary>
    /// Null is a key like any other: battles reported without a ship share one entry.
    /// </summary>
    [Key(0)] public string? ShipId;
    [Key(1)] public int Battles;
    [Key(2)] public int Wins;
    [Key(3)] public int Kills;
    [Key(4)] public int Deaths;

    /// <summary>Always 0: assists are counted among the achievements.</summary>
    [Key(5)] public int Assists;

    [Key(6)] public decimal Damage;
    [Key(7)] public decimal DamageAvg;
    [Key(8)] public decimal DamageMax;
    [Key(9)] public decimal QualityAvg;
}

/// <summary>The player's record, per ship and per kind of achievement.</summary>
public sealed class PlayerStatisticsModule(ISharedLogic logic) : SharedLogicModule<PlayerStatisticsState>(logic)
{
    public IReadOnlyList<ShipStatistics> GetStatistics() => State.ShipsStatistics;

    /// <summary>
    /// An achievement that was never reported has no entry and counts as 0.
    /// </summary>
    public int GetAchievementsValue(AchievementType type) => TotalOf(type)?.Count ?? 0;

    public void AddBattleStatistics(BattleResultFullInfo info)
    {
        // If a report lists a type twice, both counts go into the same total.
        foreach (var achievement in info.Achievements)
        {
            if (TotalOf(achievement.Type) is not { } total)
            {
                total = new BattleAchievement { Type = achievement.Type };
                State.AchievementStatistics.Add(total);
            }

            total.Count = Sum(total.Count, achievement.Count);
        }

        if (State.ShipsStatistics.Find(entry => entry.ShipId == info.ShipId) is not { } ship)
        {
            ship = new ShipStatistics { ShipId = info.ShipId };
            State.ShipsStatistics.Add(ship);
        }

        ship.Kills = Sum(ship.Kills, info.Kills);
        ship.Wins = Sum(ship.Wins, info.HasWin);
        ship.Deaths = Sum(ship.Deaths, info.Death);
        ship.Damage += Math.Max(info.Damage, 0);
        // The maximum starts at 0, so a negative damage never replaces it.
        if (info.Damage > ship.DamageMax)
            ship.DamageMax = info.Damage;

        // The old average times the old number of battles restores the sum, so this must come
        // before Battles is raised. An average of 0.5 over 3 battles and a new quality of 0.9 give
        // 2.4, and 2.4 / 4 = 0.6.
        decimal qualitySum = ship.QualityAvg * ship.Battles + info.Quality;
        ship.Battles++;
        // Damage has its own running sum, so its average needs no such step.
        ship.DamageAvg = ship.Damage / ship.Battles;
        ship.QualityAvg = qualitySum / ship.Battles;
    }

    /// <summary>Whatever a battle reports, a total neither decreases nor overflows.</summary>
    static int Sum(int total, int more) => int.CreateSaturating((long)total + Math.Max(more, 0));

    BattleAchievement? TotalOf(AchievementType type) => State.AchievementStatistics.Find(entry => entry.Type == type);
}
