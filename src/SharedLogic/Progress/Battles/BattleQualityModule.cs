/*
 * Turns the result of a battle into a quality from 0 to 1, and a quality into a grade. Load groups
 * the definition rows into two dictionaries that the other methods only read, so it must run
 * before a quality or a grade is asked for. KnowsBattleType reads the definitions directly, which
 * lets a caller skip the exception that CalculateBattleQuality throws for an unknown type.
 */
namespace TamberLib.Progress.Battles;

[MessagePackObject]
public sealed class BattleQualityModuleState;

/// <summary>Rates how well a battle was fought: as a number from 0 to 1 and as a grade.</summary>
public sealed class BattleQualityModule(ISharedLogic logic) : SharedLogicModule<BattleQualityModuleState>(logic), ILoadableModule
{
    const decimal Percent = 100.0m;

    [Dependency] readonly List<BattleQualityDef> _BattleQualitiesDefs = null!;
    [Dependency] readonly List<BattleAchievementDef> _BattleAchievementDefs = null!;
    [Dependency] readonly List<BattleQualityTypeDef> _BattleQualityTypeDefs = null!;

    Dictionary<string, Dictionary<AchievementType, int>> _Scores = [];
    Dictionary<(string BattleType, int Rank), List<BattleQualityTypeDef>> _Grades = [];

    public void Load()
    {
        _Scores = _BattleAchievementDefs
            .GroupBy(row => row.BattleType)
            .ToDictionary(rows => rows.Key, rows => rows.ToDictionary(row => row.AchievementType, row => row.Score));
        // The ascending order matters, because GetBattleQualityType takes the last grade that the
        // quality reaches.
        _Grades = _BattleQualityTypeDefs
            .GroupBy(row => (row.BattleType, row.BattleRank))
            .ToDictionary(rows => rows.Key, rows => rows.OrderBy(row => row.BattleQuality).ToList());
    }

    public bool KnowsBattleType(string battleType) => _BattleQualitiesDefs.Exists(row => row.BattleType == battleType);

    /// <summary>
    /// With shares of 40 for the win, 30 for achievements and 30 for damage, a win with half the
    /// points and half the damage gives 0.4 + 0.15 + 0.15 = 0.7.
    /// </summary>
    public decimal CalculateBattleQuality(BattleResultDescriptor battle)
    {
        var shares = _BattleQualitiesDefs.Find(row => row.BattleType == battle.BattleType)
            ?? throw new KeyNotFoundException($"There is no battle type '{battle.BattleType}'.");
        var scores = _Scores[battle.BattleType];
        // An achievement without a score adds nothing.
        decimal points = battle.Achievements.Sum(deed => (decimal)scores.GetValueOrDefault(deed.Type) * deed.Count);
        // Points above the maximum earn no more: of 200, 50 points give 0.25 and 300 give 1. The
        // maximum is a divisor, so BattleRules demands that it be above 0.
        decimal achieved = Math.Clamp(points, 0, shares.AchievementMaxScore) / shares.AchievementMaxScore;

        decimal quality = battle.HasWin ? shares.WinQuality / Percent : 0.0m;
        quality += battle.EnemyDamageClamp01 * (shares.DamageQuality / Percent);
        quality += achieved * (shares.AchievementQuality / Percent);
        return Math.Clamp(quality, 0, 1);
    }

    public BattleQualityType GetBattleQualityType(string battleType, decimal quality, int battleRank)
    {
        var grades = GetBattleQualityTypes(battleType, battleRank)
            ?? throw new KeyNotFoundException($"The battle type '{battleType}' has no grades for rank {battleRank}.");
        decimal reached = Math.Clamp(quality, 0, 1);
        // A threshold is inclusive. With grades from 0.3 and 0.6, a quality of 0.6 earns the
        // second, and 0.2 falls back to Inferior.
        return grades.LastOrDefault(grade => grade.BattleQuality <= reached)?.BattleQualityType ?? BattleQualityType.Inferior;
    }

    /// <summary>From the lowest to the highest.</summary>
    public IReadOnlyList<BattleQualityTypeDef>? GetBattleQualityTypes(string battleType, int battleRank) =>
        _Grades.GetValueOrDefault((battleType, battleRank)) ?? _Grades.GetValueOrDefault((battleType, BattleQualityTypeDef.AnyRank));
}
